namespace Dwellory.Tables;

/// <summary>What a step of a world guide points at: the values of <see cref="WorldGuideStep.ActionType"/>.</summary>
public static class WorldGuideStartActionType
{
    /// <summary>Words only.</summary>
    public const int NONE = 0;

    /// <summary>A control of an open window.</summary>
    public const int UI_CONTROL = 1;

    /// <summary>A widget that hovers over a building point.</summary>
    public const int WORLD_UI = 2;

    public const int BUILDING_POINT = 3;
    public const int SPIN_ITEM_GUIDE = 4;
    public const int SPIN_BET = 5;
    public const int UPGRADE_COOKER_ITEM = 6;

    /// <summary>Opens a window and needs no tap.</summary>
    public const int OPEN_TARGET_UI = 7;
}

/// <summary>What the end of a chain does. No row chooses: every chain that ends is stored.</summary>
public static class WorldGuideFinishActionType
{
    public const int NONE = 0;
    public const int STORAGE = 1;
}
