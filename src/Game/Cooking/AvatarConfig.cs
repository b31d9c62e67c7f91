namespace Dwellory;

/// <summary>How the guests and neighbours move.</summary>
public static class AvatarConfig
{
    /// <summary>Prepares the figures of the character tables.</summary>
    public static void Init() { }
}
