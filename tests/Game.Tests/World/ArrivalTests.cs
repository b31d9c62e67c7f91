/*
 * Tests what meets the player in the home world: the chain of popups, rewards still owed, the
 * guided wheel, a level's result and the home news. A test first brings the player's data into the
 * state it needs, then enters the world and looks at which windows open or what was paid. There
 * are two ways in: Arrive changes the scene within the running session, while ComeBack starts from
 * the save, if wished after some days. Changes therefore need a second or two of play before
 * ComeBack, so that the save holds them.
 */
using Dwellory.Tools;
using Game.Tests.App;
using Game.Tests.Samples;
using Game.Tests.Ui;

namespace Game.Tests.World;

/// <summary>What meets the player who comes into the world.</summary>
public sealed class ArrivalTests : HomeGame
{
    static WorldManager World => GameMain.App.WorldMgr;
    static UserDataMoudule Player => UserDataMoudule.Instance;

    static bool IsOpen<T>() where T : UIWindow => Windows.GetOpenWindow<T>() is not null;

    /// <summary>
    /// Enters the world again without a new login and hands the parameters to the scene as they
    /// are. Three steps are enough for the chain of popups to begin.
    /// </summary>
    static void Arrive(params object[] parameters)
    {
        SceneFsm.mInstance.ChangeScene(SceneType.World, parameters);
        Play(3);
    }

    [Fact]
    public void Nothing_flickers_from_the_start_to_the_home_and_on_into_a_kitchen()
    {
        HomeMap.BuildUpTo(Config.Common.GlobalConfig.CookingUnlockCondition);
        PlaySeconds(1.2f); // the save
        // Starts the game again from the store just saved, so that the watch covers the way from
        // the start screen on.
        Server.StartGame(Stage.Store);
        using var flickers = new Flickers();
        // Clicks once and then plays a second, over and over, until the world's scene is reached;
        // the start screen may need more than one click.
        for (; Scene != SceneType.World; PlaySeconds(1))
            Click("PlayButton");
        PlaySeconds(4);
        GameRun.Enter(LevelIds.First);
        PlaySeconds(4);
        flickers.AssertNone();
    }

    [Fact]
    public void The_popup_chain_asks_in_order_until_a_window_opens_or_the_world_is_left()
    {
        List<string> asked = [];
        var answer = new Signal();
        World.PopupSteps.Clear();
        // Replaces the game's own steps by four. "quiet" lets the chain go on, "waiting" holds it
        // until the signal and then lets it go on, "opening" ends it, and so "late" is never
        // asked.
        World.PopupSteps.AddRange([Step("quiet", false), new("waiting", Waits), Step("opening", true), Step("late", true)]);

        Arrive();
        Assert.Equal(["quiet"], asked);
        answer.Finish();
        Play(2);
        Assert.Equal(["quiet", "opening"], asked);

        (asked, answer) = ([], new());
        Arrive();
        // Leaves the world while the chain still waits. The answer arrives afterwards and must not
        // wake the chain, so "opening" stays unasked.
        GameRun.Enter(LevelIds.First);
        answer.Finish();
        Play(2);
        Assert.Equal(["quiet"], asked);

        // After the kitchen shop the next level's start window comes in its place.
        asked = [];
        (World.AutoOpenCookingStart, World.StartMapId) = (true, 1);
        Arrive();
        Assert.Empty(asked);
        // The start map is used up with the window it opened: it goes from 1 back to 0.
        Assert.Equal((true, 0), (World.IsLevelStartUIOpened(), World.StartMapId));

        // A step reads the variable asked when the chain calls it, not when the step is made. So
        // the fresh list given out for each round is the one that gets filled.
        WorldManager.PopupStep Step(string name, bool opens) => new(name, () =>
        {
            asked.Add(name);
            return opens;
        });

        async Task<bool> Waits()
        {
            await answer;
            return false;
        }
    }

    [Fact]
    public void Each_homecoming_brings_one_greeting_until_the_player_has_met_them_all()
    {
        Server.Change<SGetResActivities>(static list =>
        {
            // All events run at once.
            foreach (var activity in list.Activities)
                (activity.StartTime, activity.EndTime, activity.RewardEndTime) = (InDays(-1), InDays(600), InDays(700));
        });
        LevelEventSamples.Qualify();
        PlaySeconds(1.2f); // the save
        ComeBack(TimeSpan.FromDays(5));
        // The announcement's picture and the win streak's windows come some time after the login;
        // a check before that would pass over their greetings.
        PlayUntil(static () => GameMain.App.AnnouncementMgr.GetAnnouncementBgImage() is not null && WinStreakActivityModel.Instance.IsActivityOpened());

        // These lines make further greetings due, such as the daily bonus through the building,
        // and the news through an item and a last showing that lies far back.
        SocialSamples.Connect();
        HomeMap.BuildUpTo(Config.Common.GlobalConfig.Day7BonusUnlockCondition);
        HomeMap.TakeRewards();
        Player.PassLevel(1, LevelIds.Of(1, 60));
        World.IsLastLevelSuccess = true;
        StarterPackModel.Instance.config!.OpenType.Clear();
        JobModule.Instance.UpdateJob(JobType.StoreActivity_BUY_GET_FREE, 86_400_000);
        GameMain.App.ModuleMgr.FindModule<WorldMoudule>().StorageHomeNews(new SNewsList { NewsList = { new SNewsList.Types.NewsListItem() } });
        (Player.StorageCook.LastPopHomeNewsTime, Player.StorageCook.StarterPackBeginTime) = (default, default);

        List<UIWindow> greetings = [];
        var player = new Habits(isCurious: false);
        // Each turn plays until home is quiet and then lets the world check for the next greeting.
        // A turn that adds nothing ends the loop; -1 lets the first turn run although the list is
        // still empty.
        for (var last = -1; last < greetings.Count; UIRoot.Instance.Run(World.Check))
        {
            last = greetings.Count;
            // Gives the check time to bring up its window, so that home isn't taken for quiet too
            // early.
            PlaySeconds(0.3f);
            PlayUntil(HasAnswered);
            if (greetings.Exists(static greeting => greeting is UIStarterPackController))
                Player.StorageCook.StarterPackBeginTime = new(1); // it is over, and others needn't wait for it any longer
        }
        // The order is part of the rule. Distinct keeps the first appearance of each class, since
        // a window may come a second time as another object.
        Assert.Equal(
            [
                nameof(UISpringChallengeMainController), // alone was due at the login
                nameof(DailyBonusController), nameof(UIStoreGetXBuyXMainController), nameof(NewEventController), nameof(FBLikeController),
                nameof(RewardNWInfinityEnergyController), nameof(RateUsController), nameof(UIEasterChallengeMainUIController),
                nameof(UIOpenTreasureBoxActivityMainController), nameof(UILanternFestivalNoticeController), nameof(PiggyBankLeadController),
                nameof(PiggyBankMainUIController), nameof(WinStreakNoticeController), nameof(LevelRushMainUIController),
                nameof(UIBeachPartyActivityBuildingSaleController), nameof(UIBeachPartyActivityMainUIController),
                nameof(UIActivityRestaurantNoticeController), nameof(UIPropsRushNoticeController), nameof(UIStarterPackController),
                nameof(UILevelPropRushController), nameof(SpecialOffer1Controller), nameof(UIMysteryGiftController),
                nameof(UIHomeNewsListController), nameof(PromoController),
            ], greetings.Select(static greeting => greeting.GetType().Name).Distinct());

        // Closes what can be closed, and says yes to the rest.
        bool HasAnswered()
        {
            // A sheet is dealt with before any window. The main UI and the waiting cover count as
            // no greeting, and a window seen on several steps is listed once.
            if (Sheet.Shown is not null)
                player.Act();
            else if (Habits.TopWindow is { } window and not (UIWorldMainController or UIWaitingController))
            {
                if (!greetings.Contains(window))
                    greetings.Add(window);
                // Closing is tried first; only if that fails does the player act within the
                // window.
                _ = Habits.Close(window.Node) || player.Act();
            }
            return UIRoot.Instance.IsHomeQuiet;
        }

        // The constant is a long, so the product is one too: 700 days are 60,480,000,000 ms, far
        // more than an int can hold.
        static ulong InDays(int days) => (ulong)(Time.UtcMilliseconds + days * TimeSpan.MillisecondsPerDay);
    }

    [Fact]
    public void What_is_due_is_told_until_it_is_confirmed_and_handed_over_once()
    {
        // The same resource stands here twice, so that it must be shown as one item and paid as 7
        // + 5 = 12.
        Dues.Add(new RewardDue([new(ConstDefine.RESOURCE_GEM_ID, 7), new(ConstDefine.RESOURCE_GEM_ID, 5)], ItemChangeReason.EventChest));
        Dues.Add(new RewardDue(
            [new(ConstDefine.RESOURCE_BUILDING_COIN_ID, 300)], ItemChangeReason.EventChest, Text: "&key.UI_beachparty_left"));
        PlaySeconds(2);
        var (gems, coins) = (Player.Gem, Player.BuildCoin);

        // Cut off by the end of the program, and by a scene that follows.
        ComeBack();
        PlayUntil(IsOpen<CommonGetRewardController>);
        PlaySeconds(2);
        ComeBack(TimeSpan.FromDays(1));
        PlayUntil(IsOpen<CommonGetRewardController>);
        Arrive();
        // The window has now come up three times without a tap, and nothing may have been paid for
        // that.
        Assert.Equal(gems, Player.Gem);
        Assert.Single(Windows.GetUIWindow<CommonGetRewardController>()!.Node.GetAllInTree<CommonRewardItemController>(hidden: false));

        // This tap confirms the first due alone. The second has a text, which a notice tells
        // before its reward window comes.
        Tap("CommonGetReward/Button");
        Assert.Equal((gems + 12, coins), (Player.Gem, Player.BuildCoin));
        PlayUntil(IsOpen<NoticeController>);
        // Breaks off the second due at its notice. It has to begin again with that notice, so two
        // taps follow: one for the notice and one for the reward.
        Arrive();
        Tap("RetryButton");
        Tap("CommonGetReward/Button");
        PlaySeconds(2);
        // A last return shows that neither due comes back: 12 gems and 300 coins have been paid
        // once.
        ComeBack();
        PlaySeconds(2);
        Assert.Equal((gems + 12, coins + 300), (Player.Gem, Player.BuildCoin));
        Assert.False(IsOpen<CommonGetRewardController>());
    }

    [Fact]
    public void The_seven_day_bonus_greets_once_it_is_unlocked()
    {
        Arrive();
        Assert.False(Windows.IsExistWindowExceptMainUI());
        // The bonus needs the building as well as a new login, so the progress is played into the
        // save before the return.
        HomeMap.BuildUpTo(Config.Common.GlobalConfig.Day7BonusUnlockCondition);
        HomeMap.TakeRewards();
        PlaySeconds(2);
        ComeBack();
        PlayUntil(static () => Windows.IsWindowOpened<UIWindow>("UIDailyBonus/DailyBonus"));
    }

    [Fact]
    public void Who_quits_at_the_guided_wheel_is_met_by_it_after_the_login_but_not_after_a_level()
    {
        HomeMap.BuildUpTo(Config.Common.GlobalConfig.FakeSpin1UnlockCondition);
        PlaySeconds(2);
        // A change of scene, as after a level, must leave the wheel shut; the login that follows
        // opens it.
        Arrive();
        PlaySeconds(1);
        Assert.False(IsOpen<UISpinController>());
        ComeBack();
        PlaySeconds(1);
        Assert.True(IsOpen<UISpinController>());
        Assert.Equal((true, 1), (SpinModule.Instance.IsGuided, SpinModule.Instance.GuideSpinIndex));
    }

    [Fact]
    public void A_levels_result_is_announced_once_its_spin_energy_has_landed()
    {
        HomeMap.BuildUpTo(Config.Common.GlobalConfig.CookingUnlockCondition);
        HomeMap.TakeRewards();
        List<int> announced = [];
        UIRoot.Instance.Listen<LevelResultEvent>(_ => announced.Add(announced.Count));
        PlayUntil(static () => !UIRoot.Instance.IsShowingCookingLoading());
        GameStaticMemberManager.Instance.LastLevelSpinReward = 40;
        // Arrives as from a won level that has earned 40 spin energy, which is still on its way
        // when the button is tapped.
        Arrive(new SceneWorldPara { LastLevelId = LevelIds.First, LastLevelSuccess = true });

        // The tap comes too early: as long as the energy has not landed, neither the next level's
        // start window nor the result may appear.
        Tap("NextLevelButton/NextLevelButton");
        Assert.False(World.IsLevelStartUIOpened());
        Assert.Empty(announced);
        PlaySeconds(2);
        // An arrival without a result adds no second announcement to the one made when the energy
        // landed.
        Arrive();
        Assert.Single(announced);
    }

    [Fact]
    public void Home_news_show_themselves_at_most_every_twelve_hours()
    {
        var news = GameMain.App.ModuleMgr.FindModule<WorldMoudule>();
        // An empty list never calls for the window, whatever the time of the last showing.
        news.StorageHomeNews(new SNewsList());
        Assert.False(news.ShouldPopHomeNewsUI());
        news.StorageHomeNews(new SNewsList { NewsList = { new SNewsList.Types.NewsListItem() } });
        Assert.True(news.ShouldPopHomeNewsUI());
        // Twelve hours are 43,200,000 ms. At 43,200,999 the news still wait and at 43,201,000 they
        // show, so a full second beyond the twelve hours must have passed.
        foreach (var (ago, pops) in ((long, bool)[])[(0, false), (43_200_999, false), (43_201_000, true)])
        {
            UserDataMoudule.Instance.StorageCook.LastPopHomeNewsTime = new(Time.UtcMilliseconds - ago);
            Assert.Equal(pops, news.ShouldPopHomeNewsUI());
        }
    }
}
