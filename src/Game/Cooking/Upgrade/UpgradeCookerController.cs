/*
 * Fills the kitchen shop with one display per item of a restaurant and leads home when it is
 * closed. InitWindow must follow the opening, because it sets the MapId that the close button
 * later hands to SceneFsmUpgradeShop.Leave. The displays sit in numbered slots of the window, and
 * ItemsList keeps them until OnRecycle destroys them.
 */
namespace Dwellory;

/// <summary>The kitchen shop: all things of a restaurant that can be improved, each in its place.</summary>
public sealed class UpgradeCookerController : UIWindow
{
    public int MapId { get; private set; }
    public List<UpgradeCookerItemController> ItemsList { get; } = [];

    protected override void PrivateAwake()
    {
        var close = this.Bind("close", OnCloseClick);
        if (DeviceHelper.IsTablet)
            close.Node.SetScale(0.8f);
    }

    protected override void OnRecycle()
    {
        foreach (var item in ItemsList)
            if (item.Alive())
                item.Node.Destroy();
        ItemsList.Clear();
    }

    public void InitWindow(int mapId)
    {
        MapId = mapId;
        if (UpgradeSigns.FindMap(mapId) is not { } map)
            return;
        var template = ResourcesManager.Instance.LoadResource<Template>($"{CookGameUIPath.MapFolderPrefix}{mapId}/UpgradeCookerItem");
        var place = 0;
        // The table has a row for each level of an item, so the ids repeat. The first distinct id
        // goes into the node "1", the second into "2"; a missing slot still uses up its number.
        foreach (var item in map.UpgradeConfigs.Select(static row => row.Id).Distinct())
        {
            place++;
            if (Node.Find(place.ToString()) is not { } slot)
                DebugUtil.LogError("Parent transform {0} of upgrade shop item not found !", place);
            else if (template?.Create(slot) is { } node)
            {
                var display = node.Add<UpgradeCookerItemController>();
                display.InitWindow(mapId, item);
                ItemsList.Add(display);
            }
        }
    }

    void OnCloseClick()
    {
        StopTakingTaps();
        GameMain.App.WorldMgr.IsBackFromUpgrade = true;
        SceneFsmUpgradeShop.Leave(MapId, () =>
        {
            Close();
            GameMain.App.WorldGuideMgr.OnGuideEnded();
        });
    }
}
