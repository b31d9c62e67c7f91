namespace Dwellory;

/// <summary>
/// Things that look different at each upgrade level have a child for each, "Level0" to "Level2", and machines have a
/// second look, "Ultra", for a super cook.
/// </summary>
static class LevelNodes
{
    static readonly string[] names = [.. Enumerable.Range(0, GameCommonConst.C_MaxUpgradeLevel + 1).Select(level => "Level" + level)];

    /// <summary>Shows the child of a level and hides those of the others.</summary>
    public static void Show(Node? root, int level)
    {
        if (root is null)
            return;
        for (var n = 0; n < names.Length; n++)
            root.Find(names[n])?.Active = n == level;
    }

    /// <summary>The same for what must show something: without a child for the level the last one stands in.</summary>
    public static Node Choose(Node root, int level)
    {
        Show(root, level);
        var chosen = Of(root, level) ?? names.Select(root.Find).LastOrDefault(child => child is not null) ?? root;
        chosen.Active = true;
        return chosen;
    }

    public static Node? Of(Node root, int level) => level >= 0 && level < names.Length ? root.Find(names[level]) : null;

    public static bool IsAnyShown(Node root) => names.Any(name => root.Find(name) is { Active: true });

    /// <summary>Chooses between the usual look and that of a super cook.</summary>
    public static Node ChooseLook(Node root, bool isSuperCook)
    {
        if (root.Find("Normal") is not { } normal)
            return root;
        var look = isSuperCook ? root.Find("Ultra") ?? normal : normal;
        root.Find("Ultra")?.Active = look != normal;
        normal.Active = look == normal;
        return look;
    }
}
