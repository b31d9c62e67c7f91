/*
 * Puts buildings into the bag, unlocks and builds on the decoration map, and starts or ends its
 * previews. Each property makes a new Comand whose action runs later with the typed inputs, so
 * Map, Player and World are looked up at the click and not when the list is made. World and
 * BuildingOf pass their lookups through Found, and StoryCommands uses both as well. Point ids come
 * from the first input, building ids from the second.
 */
using static Dwellory.CommandInput;

namespace Dwellory;

static class MapCommands
{
    static DecorationManager Map => GameMain.App.DecorationMgr;
    static UserDataMoudule Player => UserDataMoudule.Instance;

    internal static DecorationWorld World => Found(Map.CurrentWorld);

    public static Comand RewardBuilding => new("Put a building into the bag (building)", Needs.First, Closes: true, input =>
    {
        var row = Found(Config.Decoration.GetBuildingConfig(input.X));
        // A row with an OpenResource of 0 or less adds no currency. Any other row adds its full
        // Price in that resource, and the building itself goes into the bag below.
        if (row.OpenResource > 0)
            Player.AddResource(row.OpenResource, row.Price, PlayerCommands.Reason, true);
        Require(!Player.BuildingInBagList.Contains(row.BuildingId));
        Player.BuildingInBagList.Add(row.BuildingId);
    });

    public static Comand FillFragments => new("Fill all fragments", Needs.Nothing, Closes: true, _ =>
    {
        // Only resources with ids above HighestCurrency are touched, so the usual currencies keep
        // their amounts. Set overwrites and does not add: if two rows share a resource, the Price
        // of the later row stays.
        foreach (var row in Config.Decoration.BuildingList.Where(row => row.OpenResource > DecorationManager.HighestCurrency))
            PlayerCommands.Set(row.OpenResource, row.Price);
    });

    public static Comand UnlockAll => new("Unlock all buildings", Needs.World, Closes: true, _ =>
    {
        // The unlock comes first because World is read anew in the next statement and must be the
        // world that is current after it.
        Map.UnlockToBestWorld(Player.StorageCook.WorldMap);
        // Entering the world shows the map as it was left.
        Map.RefreshWorld(World.Id, World.Storage, fromLogin: false);
        foreach (var area in Map.Areas.Values)
            area.RefreshMask(forceRefresh: true);
        SceneFsm.mInstance.ChangeScene(SceneType.World);
    });

    /// <summary>
    /// Inputs 12 and 3 look up point 12, then building 3 on it, and call Build(3) on that
    /// building's own point.
    /// </summary>
    public static Comand Build => new("Build\n(point, building)", Needs.World, Closes: true,
        input => BuildingOf(input).BuildingPoint.Build(input.Y, unlockBuilding: true, null));

    public static Comand PreviewActivity => new("Preview activity buildings (type)", Needs.World, Closes: true,
        input => Map.EnterPreviewActivityState((EActivityType)input.X, 0));

    public static Comand EndActivityPreview => new("End the activity preview", Needs.World, Closes: true,
        _ => Map.ExitPreviewActivityState());

    public static Comand Focus => new("Focus a point\n(point)", Needs.World, Closes: true,
        input => World.FocusBuildingPoint(input.X, null));

    public static Comand PreviewBuilding => new("Preview a building\n(point, building)", Needs.World, Closes: true,
        input => Map.EnterPreviewSingleBuilding(input.X, input.Y));

    public static Comand EndBuildingPreview => new("End the building preview", Needs.World, Closes: false,
        _ => Map.ExitPreviewSingleBuilding());

    public static Comand ShowAreaFinished => new("Area finished notice\n(area)", Needs.World, Closes: true, input =>
    {
        // Without a typed area, or without a config row for it, no window opens.
        if (input.MaybeX is { } areaId && Config.Decoration.GetMapAreaConfig(areaId) is { } row)
            UIManager.Instance.OpenWindow<NoticeOldAreaFinishedController>()?.SetData(row, null);
    });

    public static Comand Hide => new("Hide the map", Needs.World, Closes: true, _ =>
    {
        // A node that is not found is skipped. No command in this class sets the two nodes active
        // again.
        World.Content?.Find("Surface")?.Active = false;
        World.Content?.Find("Areas")?.Active = false;
    });

    /// <summary>The building that the inputs name by point and id.</summary>
    internal static DecorationBuilding BuildingOf(CommandInput input) => Found(Map.FindBuildingPoint(input.X)?.FindBuilding(input.Y));
}
