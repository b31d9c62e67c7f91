/*
 * Checks what the map does when a template, a connection or a download fails, and what stays when
 * an area's art is replaced. The download tests go through the game's own windows: they provoke a
 * refusal or a failure, press retry and wait for the area's ResourceLoaded. Their steps build on
 * one another, since each tap needs the window or sign that the step before left open. Real
 * fetches are awaited with RealTime.PlayUntil, the rest in played time.
 */
using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Map;

/// <summary>Art that is missing, comes later or comes again.</summary>
public sealed class MapLoadingTests : MapGame
{
    /// <summary>
    /// Ids of the areas whose loading sign is visible and has an active download button; a sign
    /// without such a node would throw.
    /// </summary>
    static IEnumerable<int> Offered => UIRoot.Instance.mWorldUIRoot.GetAllInTree<UIAreaLoadingComponent>(hidden: false)
        .Where(static sign => sign.Node.Find("DownloadButton")!.Active).Select(static sign => sign.areaId);

    [Fact]
    public void A_missing_template_is_logged_and_the_rest_of_the_map_is_made()
    {
        var row = Config.Decoration.GetBuildingConfig(Gate * 10)!;
        var paths = row.PrefabPathList;
        // The row is shared by whatever reads Config.Decoration, so the finally block must put its
        // paths back even if the load times out. The new manager has to be made while the change
        // is in force.
        row.PrefabPathList = ["Nowhere"];
        TestLog.Expect("Nowhere");
        var map = new DecorationManager();
        try
        {
            UIRoot.Instance.Run(() => map.LoadDecorationWorld(static _ => { }));
            PlayUntil(() => map.InitFinished);
        }
        finally
        {
            row.PrefabPathList = paths;
        }
        Assert.NotNull(map.FindBuilding(GardenPath * 10)!.SceneObject);
        Assert.NotNull(map.FindBuilding(TerraceLantern * 10)!.SceneObject);
    }

    [Fact]
    public void New_art_keeps_the_bubbles_and_the_arrow_that_its_points_have()
    {
        HomeMap.BuildUpTo(3101670);
        var widgets = UIRoot.Instance.mWorldUIRoot;
        // Counts taken before the art is replaced must match those after it, so a widget that is
        // lost and one that is made twice both fail the test.
        var before = (widgets.GetAllInTree<ProducerBubble>().Count, widgets.GetAllInTree<GuideArrow>().Count);
        Map.FindArea(100)!.ReplaceSceneObject();
        HomeMap.AimAt(ConstDefine.BUILDING_POINT_FRIEND_TREE);
        Assert.Equal(before, (widgets.GetAllInTree<ProducerBubble>().Count, widgets.GetAllInTree<GuideArrow>().Count));
        var tree = HomeMap.Point(ConstDefine.BUILDING_POINT_FRIEND_TREE);
        // The notice must hang where the point's tip is now, which shows that it follows the new
        // art and not the place of the old.
        Assert.Equal(tree.ConvertTipUIPosition().X, tree.FriendTreeNotice!.Node.WorldPosition.X, 0.01f);
    }

    [Fact]
    public void On_cellular_data_an_open_area_is_fetched_only_when_the_player_agrees()
    {
        DeviceHelper.Connection = DeviceHelper.NetworkStatus.Cellular;
        Play(1);
        Assert.Empty(Offered);
        HomeMap.OpenUp(TerraceLantern);
        Player.SetResourceAmount(Coins, 20_000, true);
        // Buying this lantern is what makes area 102 be offered; before it, nothing was.
        Buy(TerraceLantern, card: 1);
        PlayUntil(static () => Windows.GetOpenWindow<NoticeOldAreaFinishedController>() is not null);
        Tap("ComfirmButton");
        PlaySeconds(1.5f);
        SavePicture("MapDownloadSign");
        Assert.Equal([102], Offered);

        // Without a network the tap ends in a notice, and retrying changes nothing: the offer must
        // survive both, so that the player can try again later.
        DeviceHelper.Connection = DeviceHelper.NetworkStatus.NoNetwork;
        Tap("DownloadButton");
        PlaySeconds(1);
        Assert.Equal(
            LocalizationManager.Instance.GetLocalizedString("&key.UI_no_internet_tips"),
            Windows.GetOpenWindow<NoticeController>()?.DescText.GetText());
        Tap("RetryButton");
        PlaySeconds(1);
        Assert.Equal([102], Offered);
        DeviceHelper.Connection = DeviceHelper.NetworkStatus.Cellular;

        Tap("DownloadButton");
        Shoot("MapCellular");
        Tap("MapButton");
        PlaySeconds(1);
        Assert.Equal([102], Offered);
        Tap("DownloadButton");
        // FailToDownload puts the real server addresses back before it returns, which is why the
        // next tap on the same button can succeed.
        FailToDownload("RetryButton");
        Assert.Equal([102], Offered);
        Tap("RetryButton");
        RealTime.PlayUntil(static () => Map.FindArea(102)!.ResourceLoaded);
        Assert.Empty(Offered);
    }

    [Fact]
    public void The_way_to_a_point_without_art_leads_through_its_download()
    {
        const int Paving = 3102010;
        var arrivals = 0;
        HomeMap.World.FocusBuildingPoint(Paving, () => arrivals++);
        // Closing the window gives up the way: its callback must stay silent, so that the later
        // wait for a count of 1 speaks for the second call alone.
        Tap("TopGroup/CloseButton");
        PlaySeconds(2);
        Assert.Equal(0, arrivals);

        HomeMap.World.FocusBuildingPoint(Paving, () => arrivals++);
        FailToDownload("BottomGroup/DownloadButton");
        Tap("RetryButton");
        RealTime.PlayUntil(static () => Map.FindArea(102)!.ResourceLoaded);
        Shoot("MapDownloaded");
        Tap("BottomGroup/ConfirmButton");
        PlayUntil(() => arrivals == 1);
        Assert.NotNull(HomeMap.FindOnScreen(HomeMap.Point(Paving)));

        // The list of files is here by now: what fails is the art itself.
        const int Quay = 3103010;
        TestLog.Expect("download group failed");
        // No callback is needed here, as this part ends with the area's art being loaded.
        HomeMap.World.FocusBuildingPoint(Quay, null);
        FailToDownload("BottomGroup/DownloadButton");
        Tap("RetryButton");
        RealTime.PlayUntil(static () => Map.FindArea(103)!.ResourceLoaded);
    }
}
