namespace Dwellory;

/// <summary>How a customer feels: the names of the figures' moods.</summary>
public static class EmotionConst
{
    public const string C_Angry = "angry";
    public const string C_Upset = "upset";
    public const string C_Normal = "normal";
    public const string C_Happy = "happy";
}
