/*
 * Drives level events and collection events past their end, through lost server answers and
 * through a broken configuration, and checks what the player keeps. ComeBackOn restarts the game
 * on a day, while SkipTo lets the same day arrive with the game running, and many tests depend on
 * which of the two they use. Days are counted from the start of the calendar, so an end is crossed
 * by a small step such as 3.9 to 4.1. Progress is mostly written straight into the models, and the
 * windows are then worked by taps. The table of earnings feeds the tests on rewards that were
 * earned but not taken.
 */
using Dwellory.Tools;
using static Game.Tests.Samples.LevelEventSamples;

namespace Game.Tests.Activities;

/// <summary>An event that ends, breaks or doesn't arrive takes nothing that was earned and leaves no button.</summary>
public sealed class LevelEventEndTests : LevelEventGame
{
    /// <summary>
    /// The level starts while the party runs and is won in the next round, at day 42.1. The kitchen
    /// still stands by then, but the party's button is gone.
    /// </summary>
    [Fact]
    public void A_summer_that_ends_in_mid_level_pays_shells_prize_and_hut_and_begins_no_more_levels()
    {
        ComeBackOn(SummerDay + 6.5);
        ClosePopups();
        Kitchen.SaveCurrencyNum(35);
        Kitchen.OpenStartUI();
        PlaySeconds(0.8f);
        Tap("Boost1");
        // The stock is read after StartLevel, when Boost1 is already spent, so the +2 below is the
        // reward alone.
        var (level, boosts) = (StartLevel(), Player.GetResourceAmount((int)BoostTypeEnum.E_SupperCook));
        SkipTo(Round + 0.1);
        Win(level);
        Tap("CommonGetReward/Button");
        // 35 shells and the 5 of this level make 40, although the party ended before the win.
        Assert.Equal((40, boosts + 2), (Kitchen.GetTotalCurrencyNum(), Player.GetResourceAmount((int)BoostTypeEnum.E_SupperCook)));
        Assert.False(Shows<UIBeachPartyActivityButtonController>());

        ClosePopups();
        // Both ways into a level must end in a notice, which RetryButton puts away. The window is
        // opened anew for each.
        foreach (var button in new[] { "PlayAdButton", "PlayButton" })
        {
            Kitchen.OpenStartUI();
            PlaySeconds(0.8f);
            Assert.False(Shows<UIActivityRestaurantMultipleTagController>());
            Windows.GetOpenWindow<UIActivityRestaurantStartUIController>()!.Node.FindDeep(button)!.Get<Button>()!.Click();
            Tap("RetryButton");
            PlaySeconds(1);
            Assert.Null(Sheet.Shown); // no video is watched for nothing
        }
        // The player is still at home and no start window of the normal levels has opened instead.
        Assert.Equal((SceneType.World, false), (Scene, GameMain.App.WorldMgr.IsLevelStartUIOpened()));
        SkipTo(Round + 1.1);
        Assert.False(Shows<UIActivityRestaurantButtonController>());

        ComeBackOn(Round + 3);
        Assert.False(HomeMap.Map.IsBuildingLock(33001106));
        // The 40 shells have turned into the first hut. The count starts again at 0, and the party
        // has moved on to its second section.
        Assert.Equal((0, 2), (Kitchen.GetTotalCurrencyNum(), Beach.GetSectionId()));
    }

    /// <summary>
    /// The shells of the first party are settled only when the second one is already running.
    /// Granting its huts then must not push the second party past section 2.
    /// </summary>
    [Fact]
    public void Huts_that_are_given_during_the_next_party_leave_it_its_own_section()
    {
        ComeBackOn(SummerDay + 1);
        // Enough for the first two huts, both of which are checked below.
        Kitchen.SaveCurrencyNum(130);
        ComeBackOn(Round + SummerDay + 1);
        Assert.Equal([false, false], new[] { 33001106, 33001206 }.Select(HomeMap.Map.IsBuildingLock));
        ClosePopups();
        // The result is dropped: the storage is looked up once more so that the section is read
        // after that.
        Beach.GetActivityStorageData();
        Assert.Equal((2, true), (Beach.GetSectionId(), Beach.IsActivityOpened()));
    }

    /// <summary>
    /// The hut is given outside the shells, after the party's time. The next party must begin with
    /// section 2 as if the hut had been claimed in the usual way.
    /// </summary>
    [Fact]
    public void A_hut_that_was_paid_for_comes_after_its_party_and_is_not_offered_by_the_next()
    {
        ComeBackOn(SummerDay + 10);
        HomeMap.Map.RewardBuilding(33001106, autoBuild: true);
        ComeBackOn(Round + SummerDay + 1);
        Assert.Equal((2, true), (Beach.GetSectionId(), Beach.IsActivityOpened()));
    }

    /// <summary>
    /// The first two rounds use up the huts, so that the third party has none left to sell. The
    /// kitchen then opens without the tag for shells and says so in its notice.
    /// </summary>
    [Fact]
    public void A_summer_without_a_hut_to_earn_promises_no_shells()
    {
        for (var round = 0; round < 2; round++)
        {
            ComeBackOn(round * Round + SummerDay + 1);
            ClosePopups();
            Kitchen.OpenStartUI();
            PlaySeconds(0.8f);
            Assert.True(Shows<UIActivityRestaurantMultipleTagController>());
            // More than the huts of a round cost. With nothing left to earn, the tag must leave
            // the window while it is open.
            Kitchen.SaveCurrencyNum(9999);
            PlaySeconds(0.2f);
            Assert.False(Shows<UIActivityRestaurantMultipleTagController>());
        }
        ComeBackOn(2 * Round + SummerDay + 1);
        ClosePopups();
        Kitchen.OpenStartUI();
        PlaySeconds(0.8f);
        Shoot("SummerStartWithoutShells");
        Assert.False(Shows<UIActivityRestaurantMultipleTagController>());
        Tap("NoticeButton");
        Shoot("SummerNoticeWithoutShells");
        Assert.Contains(
            Windows.GetOpenWindow<UIActivityRestaurantNoticeController>()!.Node.GetAllInTree<Label>(hidden: false),
            static label => label.Text == LocalizationManager.Instance.GetLocalizedString("&key.UI_summerkitchen_no_shells"));
    }

    /// <summary>
    /// The end of the event falls at day 4 after StreakDay, and is crossed twice: first after Play
    /// was tapped, where the boost stays free, then with the start window still open, where the
    /// boost is withdrawn.
    /// </summary>
    [Fact]
    public void Boosts_of_a_streak_cost_nothing_when_its_event_ends_behind_the_curtains_and_go_with_it_before()
    {
        ComeBackOn(StreakDay + 3.9);
        PlayUntil(static () => Streak.IsActivityOpened());
        Streak.SetWinLevelContinuousAmount(3);
        Player.SetResourceAmount((int)BoostTypeEnum.E_SupperCook, 5, true);
        OpenNextLevel();
        PlaySeconds(1);
        // StartLevel isn't used here, because the clock must jump between the tap and the opening
        // of the curtains.
        Tap("ButtonGroup/PlayButton");
        SkipTo(StreakDay + 4.1);
        PlayUntil(static () => Scene == SceneType.Game && !UIRoot.Instance.IsShowingCookingLoading());
        Assert.True(GameGuideManager.Instance.LevelCollection!.LevelResult.UseSuperCookBoost);
        // Still 5: a boost that was promised as free isn't charged to the stock when the event
        // ends during loading.
        Assert.Equal(5, Player.GetResourceAmount((int)BoostTypeEnum.E_SupperCook));

        ComeBackOn(Round + StreakDay + 3.9);
        PlayUntil(static () => Streak.IsActivityOpened());
        Streak.SetWinLevelContinuousAmount(3);
        OpenNextLevel();
        PlaySeconds(1);
        // The node is held from before the end, so the check below sees this same mark go out in
        // the open window.
        var mark = Windows.GetOpenWindow<CookingLevelStartUIController>()!.Node.FindDeep("UnlimitedState")!;
        Assert.True(mark.ActiveInTree);
        SkipTo(Round + StreakDay + 4.1);
        Assert.False(mark.ActiveInTree || Shows<WinStreakStartUiScheduleController>());
        Assert.False(StartLevel().LevelResult.UseSuperCookBoost);
    }

    /// <summary>
    /// The badge is destroyed, and then a step longer than a second is made before the frame is
    /// ended, so that a tick of its timer can meet the destroyed node. PlaySeconds would not set
    /// that order so exactly.
    /// </summary>
    [Fact]
    public void A_badge_that_is_destroyed_as_its_timer_ticks_goes_without_an_error()
    {
        ComeBackOn(StreakDay + 0.5);
        PlayUntil(static () => Streak.IsActivityOpened());
        OpenNextLevel();
        UIRoot.Instance.mRoot.GetInTree<WinStreakStartUiScheduleController>()!.Node.Destroy();
        Stage.Step(1.1f);
        Stage.EndFrame();
        Assert.False(Shows<WinStreakStartUiScheduleController>());
    }

    /// <summary>
    /// Goes through staying, losing, trying again and winning in one visit. The retry must survive
    /// a look at the notice, and the loss must neither move the level on nor pay shells.
    /// </summary>
    [Fact]
    public void A_lost_summer_level_is_tried_again_and_leaves_the_next_level_as_it_was()
    {
        ComeBackOn(SummerDay + 0.5);
        ClosePopups();
        Kitchen.OpenStartUI();
        PlaySeconds(0.8f);
        Tap("Boost1");
        var (level, hasStayed) = (StartLevel(), false);
        // The first callback is for staying, the second for leaving. The second fails the test if
        // it runs.
        Assert.True(level.GameUICtr.TryWaringBeforeFailing(() => hasStayed = true, static () => Assert.Fail("The player has stayed.")));
        Tap("ContinueButton");
        Assert.True(hasStayed);
        level.SceneFsmGame.Pause();
        GameEndHelper.GameFailLogic(level);
        Shoot("SummerLost");
        Tap("RetryButton");
        Tap("NoticeButton");
        Tap("TopGroup/CloseButton");
        // Opening and closing the notice must not make the window forget that this is a retry.
        Assert.True(GameStaticMemberManager.Instance.IsRetryUINow);
        StartLevel();
        Press(Key.Escape);
        Tap("Button/ContinueButton");
        Win(level);
        // One win, one step: from level 5-1 to 5-2, with 5 shells. The lost try added nothing.
        Assert.Equal((LevelIds.Of(5, 2), 5), (Kitchen.GetLevelId(), Kitchen.GetTotalCurrencyNum()));
    }

    /// <summary>Lets the player earn something of an event that he doesn't take, and says how many rewards that makes.</summary>
    static readonly Dictionary<int, Func<int>> earnings = new()
    {
        [CollectionRun.PetalWeek] = static () =>
        {
            var petals = SpringChallengeModel.Instance;
            // The items are exactly the price of the first two chests together, hence the 2 that
            // is returned.
            petals.GetActivityStorageData().CurrItemCount = petals.CurrConfig!.ChestPrice.Take(2).Sum();
            return 2;
        },
        [CollectionRun.LanternWeek] = static () =>
        {
            LanternFestivalModel.Instance.CollectItem(LanternFestivalModel.Instance.GetItemTargetAmount(), default, "");
            return 2; // it was filled in time
        },
        [CollectionRun.CloverChests] = static () =>
        {
            var rewards = GreenbackTreasureModel.Instance.TargetOpenChestRewards.Count;
            // Sets the count to the threshold of the last reward, so that all of them are reached
            // while none is taken. With 4 rewards it is the threshold at index 3.
            GreenbackTreasureModel.Instance.GetStorageActivityData().OpenChestTimes =
                GreenbackTreasureModel.Instance.GetTargetOpenChestTimes(rewards - 1);
            return rewards;
        },
    };

    /// <summary>
    /// Each key of the table becomes a case of the test, so a new entry there is tested without
    /// further work.
    /// </summary>
    public static TheoryData<int> Earnings => [.. earnings.Keys];

    /// <summary>
    /// A player earns rewards, leaves them, and returns in the next run. They must be both
    /// announced and credited, and a further restart must not announce them again.
    /// </summary>
    [Theory, MemberData(nameof(Earnings))]
    public void What_was_earned_and_not_taken_is_told_and_there_when_the_player_comes_back_in_the_next_run(int day)
    {
        ComeBackOn(day + 0.5);
        ClosePopups();
        // The parts run from left to right: the earning comes first, then the copy of the
        // currencies. What earning itself changes is therefore already in the copy.
        var (rewards, before) = (earnings[day](), Player.UserCurrency.ToDictionary());
        ComeBackOn(Round + day + 0.5);
        var told = Dues.Of<RewardDue>().SelectMany(static due => due.Goods).ToList();
        Assert.Equal(rewards, told.Count);
        // Lines of the same resource are added up first: two lines of 10 must raise it by 20.
        // Cards of a building may have been used up by unlocking it, so an unlocked building
        // counts as well.
        Assert.All(told.GroupBy(static line => line.m_ResourceId), lines => Assert.True(
            Player.GetResourceAmount(lines.Key) == before.GetValueOrDefault(lines.Key) + lines.Sum(static line => line.m_Amount)
                || FragmentCard.BuildingOf(lines.Key) is { IsUnlock: true }, $"{lines.Key} was told and has not come."));
        // One more restart in the same run: the number of announced goods must stay the same.
        ComeBackOn(Round + day + 0.6);
        Assert.Equal(rewards, Dues.Of<RewardDue>().Sum(static due => due.Goods.Length));
    }

    /// <summary>
    /// Without the list the model can't settle the old run, so nothing may be announced at the
    /// start. Once the list arrives, the chests must follow without a restart.
    /// </summary>
    [Fact]
    public void Petals_of_the_last_run_open_their_chests_when_the_list_of_events_comes_late()
    {
        ComeBackOn(CollectionRun.PetalWeek + 0.5);
        var chests = earnings[CollectionRun.PetalWeek]();
        // Loses just the request for the list; the others go through.
        Server.Fault = static request => request == nameof(CGetResActivities) ? WireFault.RequestLost : WireFault.None;
        ComeBackOn(Round + CollectionRun.PetalWeek + 0.5);
        Assert.Empty(Dues.Of<RewardDue>());
        Server.Fault = static _ => WireFault.None;
        ActivityModel.Instance.RequestActivityInfosFromServer();
        PlaySeconds(1.2f);
        // Single demands that there is one announcement and not one per chest.
        Assert.Equal(chests, Assert.Single(Dues.Of<RewardDue>()).Goods.Length);
    }

    /// <summary>
    /// The rush is won but its prize isn't taken in time. It must be paid at the next start,
    /// whether the old run is still named or a new one is, and a second start must not pay it
    /// again.
    /// </summary>
    [Theory]
    [InlineData(RushDay + 3.6)] // the cycle is over
    [InlineData(RushDay + 9)] // the server names the next run
    public void A_reached_rush_is_paid_once_however_late_the_player_comes_back(double day)
    {
        ComeBackOn(RushDay + 0.5);
        for (var wins = 0; wins < 9; wins++)
            Rush.CompleteLevel();
        // Read after the nine wins, so the 40 gems below can only come from what follows.
        var gems = Player.Gem;
        SkipTo(RushDay + 3.55); // nobody takes it from who stays at home
        ComeBackOn(day);
        Assert.True(IsOpen<LevelRushGetRewardController>());
        ComeBackOn(day + 0.1);
        Assert.Equal(gems + 40, Player.Gem);
    }

    /// <summary>
    /// The timer group is hidden with 31 minutes left, shown with 29, and hidden again when the
    /// time is up.
    /// </summary>
    [Fact]
    public void The_rush_button_counts_down_its_last_half_hour_and_goes()
    {
        ComeBackOn(RushDay + 0.5);
        ClosePopups();
        var timer = UIRoot.Instance.mRoot.GetInTree<LevelRushButtonController>()!.Part("Root/TimerGroup");
        foreach (var (minutes, shows) in new[] { (31, false), (29, true) })
        {
            // Skips whatever lies beyond the wanted rest, counted in milliseconds: 31 minutes are
            // 1,860,000. The second pass starts from the time left by the first and skips about
            // two minutes more.
            Server.Skip(TimeSpan.FromMilliseconds(Rush.GetLevelRushLeftTime() - minutes * 60_000));
            APIManager.Instance.HeartBeat();
            PlaySeconds(1.2f);
            Assert.Equal(shows, timer.ActiveInTree);
        }
        Shoot("RushLastHalfHour");
        // Less than 29 minutes are left here, so half an hour goes past the end.
        Server.Skip(TimeSpan.FromMinutes(30));
        APIManager.Instance.HeartBeat();
        PlaySeconds(1.2f);
        Assert.False(timer.ActiveInTree);
    }

    /// <summary>
    /// The time runs out twice with the bank's window open. Turning down the first last chance
    /// empties the bank and starts a new period; turning down the second, after the run itself is
    /// over, removes the bank.
    /// </summary>
    [Fact]
    public void A_bank_that_ends_behind_its_window_gives_a_last_chance_twice_and_leaves()
    {
        ComeBackOn(PiggyDay + 0.5);
        ClosePopups();
        Piggy.AddFreeDiamonds();
        Piggy.AddRandomDiamondData(260);
        Tap("PiggyBankButton/Root");
        SkipTo(PiggyDay + 4);
        Tap("TopGroup/CloseButton");
        Tap("CancelButton");
        Confirm("UI_piggybank_dump", "PiggyGivenUp");
        // The bank is back at its starting amount and has time left, which is what lets it be
        // filled again below.
        Assert.Equal((Piggy.Bank.RewardBegin, true), (Piggy.Held, Piggy.PeriodLeft > 0));

        Piggy.AddRandomDiamondData(260);
        Tap("PiggyBankButton/Root");
        SkipTo(PiggyDay + 7.5);
        Tap("TopGroup/CloseButton");
        Tap("CancelButton");
        Tap("NextButton");
        Assert.True(IsOpen<PiggyBankWarningController>());
        // Stepping back from the warning leads to the offer again, so giving up takes a second
        // NextButton.
        Tap("CancelButton");
        Tap("NextButton");
        Assert.False(Shows<PiggyBankButtonController>() || IsOpen<PiggyBankMainUIController>());
    }

    /// <summary>
    /// With only 20 more than its start the bank can't be bought, so its end just empties it.
    /// Filled again with 260, it can still be bought at day 7.5, after which it leaves.
    /// </summary>
    [Fact]
    public void A_poor_bank_begins_anew_after_its_time_and_a_rich_one_is_sold_at_the_last_chance()
    {
        ComeBackOn(PiggyDay + 0.5);
        ClosePopups();
        Piggy.AddFreeDiamonds();
        Piggy.AddRandomDiamondData(20);
        Tap("PiggyBankButton/Root");
        SkipTo(PiggyDay + 4);
        Tap("CanNotBuyButton");
        Confirm("UI_piggybank_dump1", "PiggyPoor");
        Assert.Equal((Piggy.Bank.RewardBegin, true), (Piggy.Held, Piggy.PeriodLeft > 0));

        Piggy.AddRandomDiamondData(260);
        var gems = Player.Gem;
        Tap("PiggyBankButton/Root");
        SkipTo(PiggyDay + 7.5);
        Tap("TopGroup/CloseButton");
        StoreRun.Buy("BuyButton");
        Tap("RewardButton");
        Assert.Equal(gems + 360, Player.Gem);
        Assert.IsType<UIWorldMainController>(Habits.TopWindow);
        Assert.False(Shows<PiggyBankButtonController>());
    }

    /// <summary>
    /// Takes one purchase through three troubles: no connection before it, lost answers after the
    /// payment, and a restart without the list of events. The gems must come once, and the bank
    /// must then move on to its second configuration.
    /// </summary>
    [Fact]
    public void A_bank_that_was_paid_is_granted_after_a_restart_without_the_list_and_not_sold_again()
    {
        ComeBackOn(PiggyDay + 0.5);
        ClosePopups();
        Piggy.AddFreeDiamonds();
        Piggy.AddRandomDiamondData(260);
        var gems = Player.Gem;
        Tap("PiggyBankButton/Root");
        // The client is shared by the whole game, so it is kept and put back before the purchase
        // is tried again.
        var server = IServerClient.Current;
        IServerClient.Current = new IServerClient.Offline();
        Tap("BuyButton");
        Confirm("UI_store_common_offlineerr_text", "PiggyOffline");
        Assert.Null(Sheet.Shown);
        IServerClient.Current = server;
        Tap("BuyButton");
        PlayUntil(static () => Sheet.Shown is not null);
        // From here the store takes the payment, but no request reaches the server, so the gems
        // can't come yet.
        Server.Fault = static _ => WireFault.RequestLost;
        StoreRun.Take();
        Assert.Equal(gems, Player.Gem);

        Server.Fault = static request => request == nameof(CGetResActivities) ? WireFault.RequestLost : WireFault.None;
        ComeBackOn(PiggyDay + 0.6);
        PlayUntil(() => Player.Gem > gems);
        // The empty id shows that the grant didn't wait for the list of events.
        Assert.Equal((gems + 360, ""), (Player.Gem, Piggy.ActivityId));
        Server.Fault = static _ => WireFault.None;
        ComeBackOn(PiggyDay + 0.7);
        // With the list back, the gems are unchanged and the configuration is "2": the paid bank
        // isn't offered a second time.
        Assert.Equal((gems + 360, "2"), (Player.Gem, Piggy.GetNowConfigId()));
    }

    /// <summary>
    /// An event that is over may close its own windows, but not one that the player opens
    /// afterwards. Three events are checked, on rising days of the same save.
    /// </summary>
    [Fact]
    public void What_the_player_opens_after_an_end_stays_open()
    {
        ComeBackOn(PiggyDay + 6.5);
        Piggy.AddFreeDiamonds();
        Piggy.AddRandomDiamondData(260);
        AssertStays<PiggyBankHelpController>(PiggyDay + 7.5, "PiggyBankButton/Root", "HelpButton");
        AssertStays<UIActivityRestaurantNoticeController>(Round + 0.5, "UIActivityRestaurantButton/Root", "NoticeButton");
        // Takes the time for late rewards from all events in the lists that follow, so that the
        // rush is tested without it.
        Server.Change<SGetResActivities>(static list =>
        {
            foreach (var activity in list.Activities)
                activity.RewardEndTime = 0;
        });
        AssertStays<LevelRushMainUIController>(Round + RushDay + 0.5, "LevelRushButton/Root");

        void AssertStays<T>(double day, params string[] way) where T : UIWindow
        {
            ComeBackOn(day);
            ClosePopups();
            Array.ForEach(way, Tap);
            // Several seconds, so that a late tick of a timer gets its chance to close the window
            // wrongly.
            PlaySeconds(3);
            Assert.True(IsOpen<T>(), typeof(T).Name);
            Shoot("AfterTheEnd_" + typeof(T).Name);
        }
    }

    [Theory]
    [InlineData(CollectionRun.PetalWeek, "UISpringChallengeButton")]
    [InlineData(PiggyDay, "PiggyBankButton")]
    [InlineData(CollectionRun.LanternWeek, "UILanternFestivalButton")]
    [InlineData(CollectionRun.CloverChests, "UIOpenTreasureBoxActivityButton")]
    [InlineData(CollectionRun.EggHunt, "UIEasterChallengeButton")]
    [InlineData(RushDay, "LevelRushButton")]
    [InlineData(SummerDay, "UIBeachPartyActivityButton")]
    public void A_window_goes_with_its_run_and_leaves_no_button(int day, string entry)
    {
        ComeBackOn(day + 0.5);
        ClosePopups();
        Tap(entry + "/Root");
        // The tap may bring other windows on top, so the event's own one is found by its base type
        // and then laid free.
        var window = Habits.OpenWindows.First(static window => window is ActivityWindow);
        while (Habits.TopWindow != window)
            Habits.TopWindow!.Close(); // a talk, a sale
        SkipTo(day + 8.5);
        // A full bank is on offer until the next run is named.
        Assert.Equal(window is PiggyBankMainUIController, window.IsWindowOpened);
        // Naming the next run ends the bank's offer too. After this no window may be left over the
        // home screen, and the entry can't be tapped.
        ActivityModel.Instance.RequestActivityInfosFromServer();
        PlaySeconds(1.2f);
        Assert.IsType<UIWorldMainController>(Habits.TopWindow);
        Assert.Null(Aim.At(entry + "/Root"));
    }

    /// <summary>
    /// Each window is opened by its path and left open while its time runs out: 6.5 becomes 7.5 for
    /// the lanterns, and the rush goes from 0.5 to 3.6. The player must then see a tip with the
    /// matching reason.
    /// </summary>
    [Theory]
    [InlineData(CollectionRun.LanternWeek + 6.5, 1, UILanternFestivalNoticeController.Path, "UI_event_is_over")]
    [InlineData(CollectionRun.EggHunt + 2.5, 1, UIEasterChallengeNoticeController.Path, "UI_double_is_over")]
    [InlineData(CollectionRun.CloverChests + 2.5, 1, UIOpenBoxSpinDoubleGreenNoticeController.Path, "UI_double_is_over")]
    [InlineData(RushDay + 0.5, 3.1, LevelRushMainUIController.Path, "UI_levelrush_over")]
    public void A_window_that_goes_by_itself_says_why(double day, double later, string window, string reason)
    {
        ComeBackOn(day);
        ClosePopups();
        Windows.OpenWindow(window);
        PlaySeconds(1);
        SkipTo(day + later);
        Assert.Equal(
            LocalizationManager.Instance.GetLocalizedString("&key." + reason),
            UIRoot.Instance.mGuideRoot.GetInTree<TipTextNoticeController>()?.Part<Label>("DescriptionText").Text);
    }

    [Fact]
    public void A_broken_configuration_closes_that_one_event()
    {
        // The errors are announced before the list is changed, since they are logged during the
        // start that follows.
        TestLog.Expect("can't be set up");
        TestLog.Expect("PropsRushConfigManager");
        // The text breaks off inside an object, so it can't be read as JSON.
        ChangeList("proprush", static activity => activity.Config = "{\"config\":[{\"Id\":\"many\"");
        ComeBackOn(SummerDay + 0.5);
        Assert.Equal((false, true, true), (Props.IsActivityOpened(), Kitchen.IsActivityOpened(), Beach.IsActivityOpened()));
    }

    /// <summary>
    /// Time for the reward alone doesn't keep the bank on screen. It stays hidden until it holds
    /// enough to be bought.
    /// </summary>
    [Fact]
    public void Only_a_bank_that_can_be_bought_outlasts_its_run()
    {
        ComeBackOn(PiggyDay + 0.5);
        ComeBackOn(PiggyDay + 7.5);
        Assert.Equal((true, false), (Piggy.GetActivityRewardLeftTime() > 0, Piggy.IsShown()));
        // Adds the lower limit for buying, on which the button must appear within a tick and
        // without a restart.
        Piggy.AddRandomDiamondData(Piggy.Bank.RewardDown);
        PlaySeconds(1.2f);
        Assert.True(Shows<PiggyBankButtonController>());
    }

    /// <summary>
    /// One case ends the party by the server's flag while its time still runs, the other lets the
    /// time pass. Both must hand over the huts that were paid for and tell the player.
    /// </summary>
    [Theory]
    [InlineData(SummerDay + 0.6, true)]
    [InlineData(SummerDay + 7.5, false)]
    public void A_party_that_is_over_or_ended_by_hand_leaves_its_huts_and_no_button(double day, bool isEndedByHand)
    {
        ComeBackOn(SummerDay + 0.5);
        Kitchen.SaveCurrencyNum(130);
        ChangeList("beachparty", activity => activity.ManualEnd = isEndedByHand);
        ComeBackOn(day);
        Confirm("UI_beachparty_left", "SummerLeft");
        // Filters the whole list of the party, so the check also fails if a third hut was
        // unlocked. 130 shells pay for the first two.
        Assert.Equal([33001106, 33001206], Beach.CurrConfig!.BuildingIdList.Where(static hut => !HomeMap.Map.IsBuildingLock(hut)));
        Assert.False(Shows<UIBeachPartyActivityButtonController>());
    }
}
