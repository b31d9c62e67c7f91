namespace Dwellory;

/// <summary>How the guests and neighbours move.</summary>
public static class AvatarConfig
{
    /// <summary>Prepares the figures of the character tables.</summary>
    public static void Init() { }

    /// <summary>The figures that guests can have.</summary>
    public static readonly IReadOnlyList<string> Names = ["aunt", "blackstudent", "coolgirl", "fatguy", "gramma", "grandma", "mailman", "oldman", "worker"];
}
