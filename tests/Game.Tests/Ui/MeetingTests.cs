/*
 * Plays pairs of things that can come up at home against each other, and fails if one stays unseen
 * or doesn't report its end exactly once. The two arrays describe a thing as a delegate that opens
 * it and calls back at its end; the helpers Window, Notice, Due and When build such delegates from
 * different signs of an end. The constructor prepares one game, and the theory runs its pairs one
 * after another in it, so a pair starts from what the one before has left. Meet opens both, plays
 * the player who closes them, and returns a fault text or null, so one run reports the faulty
 * pairs together.
 */
using Dwellory.Tools;
using Game.Tests.App;
using Game.Tests.Samples;

namespace Game.Tests.Ui;

/// <summary>
/// Things that come up by themselves meet: at the same moment, or one while the other opens, stands or closes. Each pair meets
/// at one of these distances in time; with MEETINGS=all it meets at each.
/// </summary>
public sealed class MeetingTests : HomeGame
{
    const int Area = 101, Story = 900, Guide = 900;
    /// <summary>
    /// A look plays one second of game time, so a meeting that isn't over after 40 seconds counts
    /// as stuck.
    /// </summary>
    const int LongestMeeting = 40; // looks at the screen
    /// <summary>
    /// Sets the length of a frame in the theory and turns seconds into frames in Rest. Both must
    /// use the same number, or a look would no longer last a second.
    /// </summary>
    const float FramesPerSecond = 20;
    /// <summary>
    /// The choice of pairs finds the curtains by this name, so that they come second at all three
    /// distances.
    /// </summary>
    const string Curtains = "curtains";

    static readonly Proceeds[] present = [new(ConstDefine.RESOURCE_GEM_ID, 5)];

    /// <param name="Open">Brings it up, and calls back when it is over.</param>
    /// <param name="Window">What the player must have seen of it.</param>
    sealed record Thing(string Name, Action<Action> Open, Type? Window = null);

    /// <summary>What may come at any moment: from the server, the disk and the store, after a build, or because it is due.</summary>
    static readonly Thing[] things =
    [
        Notice("full disk", static () => EventManager.Instance.Trigger<DownloadFileEvent>().Data("map", "DiskFullException", 0).Trigger()),
        Notice("quit question", QuitQuestion.Ask),
        new("question", static ended => Flow.Run(async () =>
        {
            await Questions.Ask(new() { DescString = "Well?", HasCancelButton = true });
            ended();
        }), typeof(NoticeController)),
        new("visitor", static ended =>
        {
            var push = GameMain.App.ModuleMgr.FindModule<ServerPushModule>();
            push.PushNotice(new PVisited { AddFriendToken = 4, VisitorInfo = new() { PlayerInfo = new() { FacebookName = "Ida" } } });
            // The notice may still wait in the module before its window opens, so a missing window
            // alone doesn't mean that it is over.
            When(() => !push.HasNotice && Windows.GetOpenWindow<CommonNoticeController>() is null, ended);
        }, typeof(CommonNoticeController)),
        new("rewards", static ended => CommonGetRewardController.Open(present, ended), typeof(CommonGetRewardController)),
        new("reward of a video", static ended =>
            AdShowModel.Instance.ClaimAdReward(RewardedVideoPositionEnum.E_MainScene, ended, canOneMore: false),
            typeof(Notice4Controller)),
        Window<LevelRushGetRewardController>(static window => window.ShowRewards([.. present], null)),
        Window<UILevelPassGuideRewardController>(static window => window.SetData(LevelPassGuideModel.Track.RewardIdList[0], 0, null)),
        Window<NewRestaurantController>(static window => window.SetData(Config.Worlds.GetWorldMapConfig(2)!, null)),
        Window<NoticeDownloadAreaController>(static window => window.SetData(Area, null, null, hasCloseButton: true)),
        Window<CouponController>(static window => window.SetData(new("FIREFLY", "For you", "Here!", new() { [0] = 1 }))),
        Window<UIExitPreviewActivityStateController>(static window => window.SetData(EActivityType.OPS_EVENT_TYPE_COLLECTION, "", null)),
        new("grown tree", static ended =>
        {
            UIFriendTreeLevelUpController.Announce(FriendTreeModule.Instance.GetBuildingLevelConfig(2));
            // The window may not be there right after the announcement, so the callback is
            // attached once it is open.
            When(static () => Windows.GetOpenWindow<UIFriendTreeLevelUpController>() is not null, () =>
                Windows.GetUIWindow<UIFriendTreeLevelUpController>()!.WhenClosed(ended));
        }, typeof(UIFriendTreeLevelUpController)),
        Due(new AreaFinishedDue(Area), typeof(NoticeOldAreaFinishedController)),
        Due(new RewardDue(present, ItemChangeReason.Debug, Text: "&key.UI_egg_left"), typeof(CommonGetRewardController)),
        Due(new NamingDue(), typeof(UiRenameController)),
        new("story", static ended =>
        {
            Stories.KeepForResume(Story);
            // A story can be due without running yet, so both must be false before it counts as
            // over.
            When(static () => !Stories.HasDue && !Stories.IsRunning, ended);
        }, typeof(UIStoryController)),
        new("story that begins at once", static ended =>
        {
            // If the story can't start now, it is kept for later. It still has to come and end
            // once, just not at once.
            if (!Stories.StartStory(Config.Stories.GetStoryConfig(Story), null))
                Stories.KeepForResume(Story);
            When(static () => !Stories.HasDue && !Stories.IsRunning, ended);
        }, typeof(UIStoryController)),
        new("guide", static ended =>
        {
            // The same guide takes part in many pairs of one game, so it has to start again
            // although it has been finished before.
            Guides.StartGuide(Guide, repeat: true);
            When(static () => !Guides.HasDue && !Guides.IsRunning, ended);
        }),
        new("video", static ended =>
        {
            // Right after another one the next isn't loaded yet.
            if (!SDK.GetInstance().m_AdsManager!.PlayInterstitial(ended, "home"))
                ended();
        }),
        new(Curtains, static ended =>
        {
            // Curtains can meet curtains. If they are closed already, this one has nothing to show
            // and ends at once, so its end is still counted.
            if (UIRoot.Instance.IsShowingCookingLoading())
                ended();
            else
                UIRoot.Instance.ShowCookingLoading(
                    new() { m_NextSceneType = SceneType.World, m_IsNextSceneResPreloaded = true },
                    static () => SceneFsm.mInstance.ChangeScene(SceneType.World), ended);
        }),
    ];

    /// <summary>What greets the player at home. One comes at a time, so they don't meet each other.</summary>
    static readonly Thing[] greetings =
    [
        Window<DailyBonusController>(static _ => Day7BonusModel.Instance.CheckGenerateDay7Bonus()),
        Window<FirstShopRechargeMainController>(static _ => Begin(JobType.FirstPay)),
        Window<UIStoreGetXBuyXMainController>(static _ => Begin(JobType.StoreActivity_BUY_GET_FREE)),
        Window<UISroreSaleDiscountMainController>(static _ => Begin(JobType.StoreActivity_SECOND_DISCOUNT)),
        Window<NewEventController>(),
        Window<FBLikeController>(),
        Window<RateUsController>(),
        Window<UISpringChallengeMainController>(),
        Window<UIEasterChallengeMainUIController>(),
        Window<UIOpenTreasureBoxActivityMainController>(),
        Window<UILanternFestivalNoticeController>(),
        Window<PiggyBankMainUIController>(),
        Window<WinStreakNoticeController>(path: "WinStreak/WinStreakNotice"),
        Window<LevelRushMainUIController>(),
        Window<UIBeachPartyActivityBuildingSaleController>(),
        Window<UIBeachPartyActivityMainUIController>(),
        Window<UIActivityRestaurantNoticeController>(),
        Window<UIPropsRushNoticeController>(),
        Window<UIStarterPackController>(static _ => Save.StarterPackBeginTime = default),
        // The starter pack would keep it away.
        Window<UILevelPropRushController>(static _ => Save.StarterPackBeginTime = new(1)),
        Window<PromoController>(),
        Window<UIHomeNewsListController>(),
        Window<UIMysteryGiftController>(),
    ];

    /// <summary>
    /// Brings the game to a home where the listed things can open and no other story or guide comes
    /// in between. The order matters: the server's answers are changed before the player comes back
    /// and receives them, and the sample guide and story are added after the existing ones have
    /// been finished.
    /// </summary>
    public MeetingTests()
    {
        // All events run at once.
        Server.Change<SGetResActivities>(static list =>
        {
            // The span starts yesterday and ends far ahead, so the activities run now and stay
            // open however long the pairs play.
            foreach (var activity in list.Activities)
                (activity.StartTime, activity.EndTime, activity.RewardEndTime) = (InDays(-1), InDays(600), InDays(700));
        });
        LevelEventSamples.Qualify();
        PlaySeconds(1.2f); // the save
        ComeBack();
        PlayUntil(static () => WinStreakActivityModel.Instance.IsActivityOpened());
        StarterPackModel.Instance.config!.OpenType.Clear();

        Tutorial.IsSkipped = false;
        // With the tutorial no longer skipped, the guides of the game could come up by themselves
        // and disturb the pairs, so they are marked as finished.
        foreach (var step in Config.Tables.WorldGuides.GuideSteps.Keys)
            Guides.FinishGuide(step);
        // Added after the loop above, which would otherwise have finished this guide too.
        Config.Tables.WorldGuides.GuideSteps[Guide] = new()
        { Id = Guide, NextId = -1, CanResume = 1, WaitsForQuiet = true, HasMask = true, DialogKey = "UI_button_yes", DialogPos = [0, 0] };
        // Finishes the stories that wait for a trigger. The sample story is added below and so
        // isn't among them.
        Stories.GetWaitingTriggerList().ForEach(static row => Stories.SaveStoryToFinished(row.Id));
        Config.Stories.StoryConfigDict[Story] =
            new() { Id = Story, NextId = -1, AreaId = 100, Npc = "Tansy", NpcEmotion = 1, Content = "Well!" };
    }

    static StoryManager Stories => GameMain.App.StoryMgr;
    static WorldGuideManager Guides => GameMain.App.WorldGuideMgr;
    static StorageCook Save => UserDataMoudule.Instance.StorageCook;

    /// <summary>
    /// Milliseconds since the epoch, shifted by whole days: -1 gives now minus 86,400,000. The
    /// constant is a long, so 700 days don't overflow an int.
    /// </summary>
    static ulong InDays(int days) => (ulong)(Time.UtcMilliseconds + days * TimeSpan.MillisecondsPerDay);

    static void Begin(JobType job) => JobModule.Instance.UpdateJob(job, (ulong)TimeSpan.FromDays(2).TotalMilliseconds);

    /// <summary>
    /// Makes a thing of a window that is opened directly. The preparation runs after the opening,
    /// since it may need the window to fill it with data, and the end is the window's own closing.
    /// The path is needed where the one found for the type isn't wanted.
    /// </summary>
    static Thing Window<T>(Action<T>? prepare = null, string? path = null) where T : UIWindow => new(typeof(T).Name, ended =>
    {
        var window = Windows.OpenWindow<T>(path ?? UIManager.PathOf(typeof(T))!)!;
        prepare?.Invoke(window);
        window.WhenClosed(ended);
    }, typeof(T));

    /// <summary>
    /// Makes a thing of a question that may open later than it is asked. It waits for a notice to
    /// open and then for none to be open; without the first wait, a question that is still queued
    /// would count as over at once. The window is known by its type and not by its text, so when
    /// two notices meet, either one satisfies the wait.
    /// </summary>
    static Thing Notice(string name, Action ask) => new(name, ended =>
    {
        ask();
        When(static () => Windows.GetOpenWindow<NoticeController>() is not null, () =>
            When(static () => Windows.GetOpenWindow<NoticeController>() is null, ended));
    }, typeof(NoticeController));

    /// <summary>
    /// Makes a thing of something that is put among the dues. It ends when no due is left, not when
    /// its own is gone, so of two dues that meet the first may report its end together with the
    /// second.
    /// </summary>
    static Thing Due(Due due, Type window) => new(due.GetType().Name, ended =>
    {
        Dues.Add(due);
        When(static () => !Dues.Any, ended);
    }, window);

    /// <summary>
    /// Starts the wait and returns at once, so opening a thing doesn't hold up the caller. The
    /// action runs once, as the frames played later make the condition true.
    /// </summary>
    static void When(Func<bool> isSo, Action then) => Flow.Run(async () =>
    {
        await Wait.Until(isSo);
        then();
    });

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 0.4f)]
    [InlineData(2, 1.3f)]
    public void Whatever_meets_each_is_seen_and_ends_exactly_once(int distance, float secondsBetween)
    {
        // Without the variable a pair meets at the one distance that its indexes give: 0 and 4 add
        // up to 4, which leaves 1 when divided by 3, so they meet 0.4 seconds apart. Three
        // neighbouring partners thus cover the three distances. Pairs of two greetings are left
        // out, while a thing may well meet itself.
        var meetsAll = Environment.GetEnvironmentVariable("MEETINGS") == "all";
        Thing[] all = [.. things, .. greetings];
        (Thing First, Thing Second)[] pairs =
        [
            .. from first in all.Index()
            from second in all.Index()
            where first.Index < things.Length || second.Index < things.Length
            where meetsAll || second.Item.Name == Curtains || (first.Index + second.Index) % 3 == distance
            select (first.Item, second.Item),
        ];
        new TapWatch().Start();
        GameRun.FrameSeconds = 1 / FramesPerSecond;
        // The spread plays the pairs here and now. Left as a lazy query, they would run after the
        // frame length has been set back.
        string[] faults = [.. pairs.Select(pair => Meet(pair.First, pair.Second, secondsBetween)).OfType<string>()];
        GameRun.FrameSeconds = 1 / 60f;
        Assert.True(faults.Length == 0, $"{faults.Length} of {pairs.Length} pairs:\n" + string.Join('\n', faults));
    }

    /// <summary>Tells what has gone wrong, if anything has.</summary>
    static string? Meet(Thing first, Thing second, float secondsBetween)
    {
        var (firstEnds, secondEnds, looks) = (0, 0, 0);
        HashSet<Type> seen = [];
        var player = new Habits(isCurious: false);
        first.Open(() => firstEnds++);
        // With a distance of 0 no frame is played, so the second opens in the same moment as the
        // first.
        Rest(secondsBetween);
        second.Open(() => secondEnds++);
        for (; looks < LongestMeeting && (firstEnds == 0 || secondEnds == 0 || !UIRoot.Instance.IsHomeQuiet); looks++)
        {
            Rest(1);
            // The player closes what can be closed: the main button of a greeting may lead into a kitchen.
            var isOverHome = Habits.TopWindow is not UIWorldMainController;
            // Over home the player first tries to close the top window, and does something else if
            // that fails. A sheet or a busy tutorial goes straight to the player's next act, and
            // at a plain home nothing is done but wait.
            if (isOverHome || Tutorial.IsBusy || Sheet.Shown is not null)
                _ = isOverHome && Sheet.Shown is null && Habits.Close(Habits.TopWindow!.Node) || player.Act();
        }
        return (firstEnds, secondEnds) == (1, 1) && IsSeen(first) && IsSeen(second) && looks < LongestMeeting
            ? null
            : $"{Tell(first, firstEnds)}, then {Tell(second, secondEnds)}; {Habits.TopWindow?.WindowName} is on top after {looks} looks";

        // A thing without a window, such as the guide or the curtains, passes unseen. Two things
        // that share a window type are both satisfied by one sight of it.
        bool IsSeen(Thing thing) => thing.Window is null || seen.Contains(thing.Window);
        string Tell(Thing thing, int ends) => $"{thing.Name} (ended {ends} times{(IsSeen(thing) ? "" : ", unseen")})";

        void Rest(float seconds)
        {
            for (var frames = seconds * FramesPerSecond; frames > 0; frames--)
            {
                // Frames are played one by one, so that a window that is open for a moment between
                // two looks is noticed too.
                GameRun.Play(1);
                // Questions lie above the curtains.
                seen.UnionWith(Habits.OpenWindows
                    .Where(static window => window is NoticeController || !UIRoot.Instance.IsShowingCookingLoading())
                    .Select(static window => window.GetType()));
            }
        }
    }
}
