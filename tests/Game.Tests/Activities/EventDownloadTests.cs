/*
 * Takes away, renames or withholds the files of events and checks that only the event concerned
 * closes, and that it works again once its files can be fetched. The tests swap the shared
 * ConfigurationController: CloseFileDoor puts in a copy whose file addresses lead nowhere, and
 * assigning openDoor brings the real ones back. The order matters throughout: files and settings
 * are changed first, and ComeBackOn then makes the game look at them.
 */
using Dwellory.Tools;
using static Dwellory.Tools.CollectionRun;
using static Game.Tests.Samples.LevelEventSamples;

namespace Game.Tests.Activities;

/// <summary>The files of events, over the real server's file door.</summary>
public sealed class EventDownloadTests : LevelEventGame
{
    const string StreakBundle = "ui/winstreak.ab";

    readonly ConfigurationController openDoor;

    /// <summary>
    /// Waits until the streak's files have arrived, since the tests delete or copy them and a late
    /// download could undo that.
    /// </summary>
    public EventDownloadTests()
    {
        openDoor = ConfigurationController.Instance;
        PlayUntil(static () => ActivityModel.Instance.IsActivityResourcesDownloaded(Streak.ActivityId));
    }

    [Fact]
    public void A_failed_download_closes_that_one_event_until_the_next_homecoming_fetches_it()
    {
        // Lines may be logged from other threads while the wait below goes through them, which a
        // plain list would not survive.
        System.Collections.Concurrent.ConcurrentQueue<string> log = [];
        DebugUtil.Sink = log.Enqueue;
        File.Delete(FilePathTools.GetBundleLoadPath(StreakBundle));
        // Closed before the homecoming, or the deleted bundle would simply be fetched again.
        CloseFileDoor();
        ComeBackOn(StreakDay + 0.5);
        // Waits for the failure itself; until then a closed streak might only mean that the
        // download is still running.
        PlayUntil(() => log.Any(static line => line.Contains("can not download") && line.Contains("ui_winstreak")));
        // The piggy bank runs on the same day and has its files, so it must stay open.
        Assert.Equal((false, true), (Streak.IsActivityOpened(), Piggy.IsActivityOpened()));
        OpenNextLevel();
        var level = StartLevel();

        // The door opens in the middle of a level, so coming home from the win is what sets off
        // the new download.
        ConfigurationController.Instance = openDoor;
        Win(level);
        PlayUntil(static () => Streak.IsActivityOpened());
        OpenNextLevel();
        Assert.True(Shows<WinStreakStartUiScheduleController>());
    }

    [Theory]
    [InlineData(PetalWeek, "SubBackground/ShowButton")]
    [InlineData(EggHunt, "Content/BuildingCommodityCell")]
    [InlineData(CloverChests, "Root/FindButton")]
    [InlineData(SummerDay, "PreviewButton")]
    public void A_building_whose_art_is_missing_shows_once_that_is_fetched(int day, string button)
    {
        var art = ResourcesManager.Instance.GetNormalSpriteAtlasPath("HomeAtlas_300_tp_1")!;
        File.Delete(FilePathTools.GetBundleLoadPath(art));
        CloseFileDoor(); // or the start would fetch it unasked
        ComeBackOn(day + 0.6);
        ClosePopups();
        ConfigurationController.Instance = openDoor;
        var window = Windows.OpenWindow(day switch
        {
            PetalWeek => UISpringChallengeMainController.Path,
            EggHunt => UIEasterChallengeMainUIController.Path,
            CloverChests => UIOpenTreasureBoxActivityMainController.Path,
            _ => UIBeachPartyActivityMainUIController.Path,
        });
        // Other windows may open on top of the event's own, and Tap is meant for this one.
        while (Habits.TopWindow != window)
            Habits.TopWindow!.Close(); // its sale

        Tap(button);
        // The first tap may only ask; nothing is fetched before the player has confirmed.
        Assert.False(FilePathTools.IsFileExists(art));
        Confirm("UI_activity_building_download_txt", "Fetch_" + day);
        // The file may be there before the game has loaded it, so this waits for the loaded state
        // before the button is tried again.
        PlayUntil(static () => HomeMap.Point(3300110).Area.ActivityResourceLoaded);
        Assert.True(FilePathTools.IsFileExists(art));
        Tap(button);
        PlaySeconds(1.5f);
        Shoot("Fetched_" + day);
        // The events show their buildings in different ways, so any of these three windows will
        // do.
        Assert.True(Habits.TopWindow is CollectionPreviewWindow or UIEasterChallengeBuildPanelController
            or UIExitPreviewActivityStateController);
    }

    [Fact]
    public void A_streak_of_a_sub_type_takes_all_its_art_from_that_folder()
    {
        const string FrostBundle = "ui/winstreakfrost.ab";
        // Both bundles now exist with the same content, so a fallback to the usual folder would go
        // unnoticed but for the last check of this test.
        File.Copy(FilePathTools.GetBundleLoadPath(StreakBundle), FilePathTools.GetBundleLoadPath(FrostBundle));
        var usualAtlases = AtlasConfigController.Instance;
        // Renames the atlas in a copy of the settings, so the usual name can no longer be found.
        AtlasConfigController.Instance = usualAtlases with
        {
            AtlasPathNodeList =
            [
                .. usualAtlases.AtlasPathNodeList.Select(static atlas =>
                    atlas.AtlasName == "WinStreakAtlas" ? atlas with { AtlasName = "WinStreakFrostAtlas" } : atlas),
            ],
        };
        ChangeList("winstreak", static activity => activity.ActivitySubType = "Frost");
        ComeBackOn(StreakDay + 0.5);
        Streak.SetWinLevelContinuousAmount(3);
        OpenNextLevel();
        Tap("WinStreakStartUiSchedule/Root");
        Assert.NotNull(Windows.GetUIWindow<WinStreakNoticeController>("WinStreakFrost/WinStreakNotice"));
        Tap("PlayerButton");
        var level = StartLevel(static () =>
        {
            PlayUntil(Shows<WinStreakGameUIController>);
            Assert.NotNull(UIRoot.Instance.mRoot.GetInTree<WinStreakGameUIController>()!.Part<Image>("Root/Flier/Buff").Sprite);
        });
        Assert.True(level.GameUICtr.TryWaringBeforeFailing(null, static () => { }));
        Assert.NotNull(Windows.GetUIWindow<WinStreakWarningController>("WinStreakFrost/WinStreakWarning"));
        // The usual bundle must not have been loaded at all, which shows that every window before
        // came from the Frost folder.
        Assert.Null(ResourcesManager.Instance.AssetBundleCache.GetAssetBundle(StreakBundle));
    }

    /// <summary>
    /// "Frost" is a proper name without files here, while the other is a path and no folder name.
    /// They fail at different steps, hence the two messages. In both cases only the streak closes
    /// and the piggy bank stays open.
    /// </summary>
    [Theory]
    [InlineData("Frost", "no windows")]
    [InlineData("/../UIStore", "can't be set up")]
    public void A_sub_type_without_art_closes_the_streak(string subType, string error)
    {
        TestLog.Expect(error);
        ChangeList("winstreak", activity => activity.ActivitySubType = subType);
        ComeBackOn(StreakDay + 0.5);
        Assert.Equal((false, true), (Streak.IsActivityOpened(), Piggy.IsActivityOpened()));
    }

    /// <summary>Requests are still answered, but nobody listens where the files are.</summary>
    void CloseFileDoor()
    {
        const string Nobody = "http://127.0.0.1:1/";
        // Only the two file addresses change, so all other requests still reach the server.
        // openDoor itself is left as it was.
        ConfigurationController.Instance = openDoor with { Res_Server_URL_Beta = Nobody, Res_Server_URL_Release = Nobody };
    }
}
