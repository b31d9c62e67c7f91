namespace Dwellory;

/// <summary>What a customer's figure can do: the names of its clips.</summary>
public static class AvatarActionConst
{
    public const string C_Stand = "stand";
    public const string C_Angry = "angry";
    public const string C_Upset = "upset";
    public const string C_Happy = "happy";
    public const string C_Walk = "walk";
    public const string C_HappyWalk = "walk_happy";
    public const string C_AngryWalk = "walk_angry";
}
