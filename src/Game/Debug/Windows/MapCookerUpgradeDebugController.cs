namespace Dwellory;

/// <summary>Sets an item of the upgrade shop to any of its levels, for free.</summary>
public sealed class MapCookerUpgradeDebugController : UIWindow
{
    public const string Path = "UICooking/MapCookerUpgradeDebug";

    const int Levels = 3;

    public int MapId { get; private set; }
    public int ItemId { get; private set; }

    protected override void PrivateAwake()
    {
        this.Bind("MapCookerUpgradeDebug/CloseButton", Close);
        foreach (var level in Enumerable.Range(0, Levels))
            this.Bind(ButtonOf(level), () => SetLevel(level));
    }

    public void SetUpgradeItemData(int mapId, int itemId)
    {
        (MapId, ItemId) = (mapId, itemId);
        // The kitchen can't show a level that has no row.
        var rows = Config.Maps.MapConfigDict[mapId].UpgradeConfigs.Count(row => row.Id == itemId);
        for (var level = 0; level < Levels; level++)
            this.Part<Button>(ButtonOf(level)).Interactable = level < rows;
    }

    static string ButtonOf(int level) => "MapCookerUpgradeDebug/DebugGroup/DebugButton" + level;

    void SetLevel(int level)
    {
        UpgradeShopModel.Instance.SetItemLevel(MapId, ItemId, level);
        Close();
    }
}
