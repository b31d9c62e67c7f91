/*
 * Taps through windows of home and kitchen that offer a rewarded video and checks what the player
 * owns afterwards, along with the interstitials that follow a pause or a refused gift. A test sets
 * up progress, resources or a level, lets Watch tap the offer and wait until the sheet is gone,
 * and then compares balances, view counts and open windows. Playing uses up a loaded ad and
 * cooldowns run on the clock, so several tests call WaitForLoad or Server.Skip before they go on.
 * The player, the rules and the view counts are shared by all steps of a test, which makes their
 * order matter.
 */
using Dwellory.Tools;
using Game.Tests.Store;
using static Dwellory.Tables.ConstDefine;

namespace Game.Tests.Plugins;

/// <summary>Each place offers its video and pays, by real clicks.</summary>
public sealed class VideoPlaceTests : VideoGame
{
    const string TakeBonus = "Notice4/OkButton";

    /// <summary>
    /// Joins the texts of the visible labels only, so that words of the hidden face of the window
    /// can't match. The window must be open, or the lookup throws.
    /// </summary>
    static string WordsOfOffer => string.Join(
        ' ', Windows.GetOpenWindow<RewardVideoController>()!.Node.GetAllInTree<Label>(hidden: false).Select(static label => label.Text));

    /// <summary>
    /// Adds up unlike things, so only a comparison of before and after means anything: the sum
    /// rises when any one of them does and none falls.
    /// </summary>
    static int Gifts => Player.Gem + ((int[])[1, 2, 3, 6]).Sum(Player.GetResourceAmount);

    /// <summary>
    /// One video is worth 20 here: the offer and its one-more bring 40, the single video after the
    /// debug request brings 20. The last amount is exact only because the request for -1000 empties
    /// the balance and leaves no debt behind.
    /// </summary>
    [Fact]
    public void The_wheel_pays_spin_energy_and_offers_one_more()
    {
        WheelRun.Open();
        var energy = Player.SpinEnergy;
        Watch("VideoButtonPoint/VideoButton", "video-wheel");
        Watch("OneMoreButton", "video-one-more");
        Tap(TakeBonus);
        PlaySeconds(1);
        Assert.Equal(energy + 40, Player.SpinEnergy);

        GameNetConnection.Instance.RequestDebug(DebugType.AddSpinEnergy, -1000);
        // The two videos above have been played, so the next offer needs a fresh one.
        WaitForLoad();
        Tap("SpinGroup/SpinButton");
        PlaySeconds(1);
        // The name is matched without its first letter, which lets both "Close" and "close" pass.
        Tap(Habits.TopWindow!.Node.GetAllInTree<Button>(hidden: false).First(static button => button.Node.Name.Contains("lose")).Node); // an offer comes first
        Watch("MainGroup/ConfirmButton", "video-no-spins");
        Assert.Equal(20, Player.SpinEnergy);
    }

    /// <summary>
    /// The energy part goes from 2 to 3 with one video, after which its button is gone. The task
    /// part needs three states in turn: a finished task that can't be exchanged, an unfinished one
    /// whose video is broken off, and the same one exchanged after a full video.
    /// </summary>
    [Fact]
    public void The_energy_window_and_the_daily_task_pay_for_their_videos()
    {
        Player.SetResourceAmount(RESOURCE_ENERGY_ID, 2, dispathEvent: true);
        Windows.OpenWindow<BuyEnergyController>();
        Watch("MidImage2/VideoButton", "video-energy");
        Assert.Equal(3, EnergyModel.Instance.EnergyNumber());
        Assert.Null(Aim.At("MidImage2/VideoButton"));
        Windows.GetOpenWindow<BuyEnergyController>()!.Close();

        HomeMap.BuildUpTo(Config.Common.GlobalConfig.DailyTaskUnlockCondition);
        GameMain.App.MainTaskManager.GetStorage().FinishTaskLineNum = 2;
        var day = GameMain.App.DailyTaskManager;
        day.CheckData();
        // Set before the task is read and created anew, as a state the daily task's offer is
        // tested from.
        day.GetDailyTaskStorage().IsFinishOneTask = true;
        var task = day.CurrentDailyTask;
        WaitForLoad();
        // What is done waits for its reward, which another task would take away.
        day.CreateDailyTask(task!.Id, task.Config.Count);
        Tap("TaskButton/ButtonBg");
        PlaySeconds(1);
        Assert.Null(Aim.At("ButtonGroup/RefreshButton"));
        Windows.GetOpenWindow<UITaskController>()!.OnCloseClicked();
        // The same task with a progress of 0 is unfinished again, so this time the refresh button
        // has to be there.
        day.CreateDailyTask(task.Id, 0);
        PlaySeconds(1);
        Tap("TaskButton/ButtonBg");
        Shoot("video-task");
        // Closed early, it brings nothing and is offered again as soon as the next one may play.
        Tap("ButtonGroup/RefreshButton");
        Tap("ButtonObject/RetryButton");
        Tap("Sheet/close");
        PlaySeconds(1);
        // Breaking off keeps the task, and the button stays away until the cooldown has passed;
        // the minute skipped next is enough for that.
        Assert.Equal((task.Id, true), (day.CurrentDailyTask!.Id, Aim.At("ButtonGroup/RefreshButton") is null));
        Server.Skip(TimeSpan.FromMinutes(1));
        PlaySeconds(1);
        Tap("ButtonGroup/RefreshButton");
        Watch("ButtonObject/RetryButton");
        Assert.Equal("true", UserDataMoudule.Instance.GetExtensionData("dailytask")?.Parm1);
        Assert.NotEqual(task.Id, day.CurrentDailyTask.Id);
        // The window has stayed open since the video, so the label shows the new task only if the
        // cell was redrawn in place.
        Assert.Equal(
            LocalizationManager.Instance.GetLocalizedString(day.CurrentDailyTask.Config.Name),
            Windows.GetUIWindow<UITaskController>()!.Node.FindDeep("DailyTaskCell")!.FindDeep("TaskDescriptionText")!.Get<LocalizeTextLabel>()!.GetText());
        Shoot("video-task-redrawn");
    }

    [Fact]
    public void Who_leaves_the_store_is_offered_diamonds_for_a_video()
    {
        HomeMap.BuildUpTo(Config.Common.GlobalConfig.ShopUnlockCondition);
        // The recorder has to exist before the store is opened, because ShopOpen is the first line
        // expected of it.
        var (diamonds, reports) = (Player.Gem, new StoreReports(Server));
        Tap("StoreButton");
        Tap("CloseButton");
        PlayUntil(IsOpen<RewardVideoController>);
        // Two lookaheads from the start of the text: one demands "video", the other forbids
        // "invit". The test of the invitation swaps them, so a window showing both faces fails in
        // either.
        Assert.Matches("^(?=.*[Vv]ideo)(?!.*[Ii]nvit)", WordsOfOffer);
        Watch("RewardVideo/sureButton", "video-store");
        Tap(TakeBonus);
        Assert.InRange(Player.Gem - diamonds, 2, 4);
        // The amount in the last line is taken from the balance, so the report must name just what
        // was paid, whichever of 2 to 4 diamonds it was.
        reports.Assert("Game Ad", $"""
            Game ShopOpen lobby
            Game RewardVideoShow 9
            Game RewardVideoTap 9
            Ad RewardVideoDisplay Rv10
            Ad RewardVideoDidReward Rv10 {Player.Gem - diamonds}xDiamond
            """);
    }

    [Fact]
    public void The_window_s_other_face_hands_an_invitation_over_and_says_how_it_goes_on()
    {
        Player.PassLevel(1, LevelIds.Of(1, 60));
        // SetData picks the face after the window has opened; the words are read only after that.
        Windows.OpenWindow<RewardVideoController>()!.SetData(RewardVideoController.StoreType.Invite);
        Assert.Matches("^(?=.*[Ii]nvit)(?!.*[Vv]ideo)", WordsOfOffer);
        Tap("RewardVideo/sureButton");
        Shoot("video-invitation");
        Assert.Contains("invite_code=", Assert.IsType<ShareSheet>(Sheet.Shown).Content.Link);
        // The offer stays open underneath the share sheet. Closing the sheet closes the offer as
        // well and brings the notice with the instructions.
        Assert.True(IsOpen<RewardVideoController>());
        Tap("Sheet/Buttons/CloseButton");
        Shoot("video-invitation-back");
        Assert.Null(Sheet.Shown);
        Assert.False(IsOpen<RewardVideoController>());
        Assert.Equal(InvitationReturn.HowTo, Windows.GetOpenWindow<NoticeController>()!.DescText.GetText());
    }

    /// <summary>
    /// An absence of 20 seconds is too short and one of 40 is long enough; the threshold between
    /// them is 30 seconds, as the gate rows in VideoRuleTests show. The last two cases use 40 as
    /// well, so it is the open purchase or the running level that holds the interstitial back.
    /// </summary>
    [Fact]
    public void An_interstitial_greets_who_was_away_for_long_but_not_under_a_sheet_or_in_a_level()
    {
        Player.PassLevel(1, LevelIds.Of(1, 60));
        Assert.Null(Minimise(seconds: 20));
        Assert.IsType<BreakSheet>(Minimise(seconds: 40));
        Shoot("interstitial-after-minimising");
        Tap("Sheet/close");
        // The break stops the game's time, so closing it has to set the scale back to 1.
        Assert.Equal(1, Time.Scale);

        StoreUIModel.Instance.Purchase(1, new());
        PlayUntil(static () => Sheet.Shown is not null);
        Assert.IsType<PurchaseSheet>(Minimise(seconds: 40));
        StoreRun.Cancel();
        GameRun.Enter(LevelIds.Of(1, 23));
        Assert.Null(Minimise(seconds: 40));

        Sheet? Minimise(int seconds)
        {
            WaitForLoad();
            // The flag would suppress an interstitial by itself, and a null result would then say
            // nothing about the rule under test.
            Rules.SkipsNextInterstitial = false;
            Stage.TellPaused(true);
            // The clock moves between the two calls, so the game finds the whole absence on its
            // return.
            Server.Skip(TimeSpan.FromSeconds(seconds));
            Stage.TellPaused(false);
            Play(3);
            return Sheet.Shown;
        }
    }

    /// <summary>
    /// With a limit L and a price P, the video is offered when 1 to L coins are missing. P-L-1
    /// coins leave L+1 missing and P coins leave none, so both refuse; P-L is the largest gap that
    /// is still covered.
    /// </summary>
    [Fact]
    public void A_video_covers_the_missing_coins_of_the_card_that_was_confirmed()
    {
        const int Fountain = 3100530;
        HomeMap.OpenUp(Fountain);
        var price = HomeMap.Map.FindBuilding(Fountain * 10 + 2)!.Config.Price;
        // The most coins one video may stand in for, taken from the settings so that the test
        // follows them.
        var limit = Model.GetAdRewardConfig((int)RewardedVideoPositionEnum.E_UnlockBuilding)!.arg1;
        Assert.Equal((false, false), LookAt(coins: price - limit - 1));
        Assert.Equal((false, false), LookAt(coins: price));
        Assert.Equal((true, true), LookAt(coins: price - limit));
        Shoot("video-building");
        var cards = Windows.GetUIWindow<UIWorldMainController>()!.Node.GetAllInTree<UIWorldMainBuildInformationItemController>(hidden: false);
        // Remembered before the confirmation, since the click on the other card below tries to
        // change the choice while the video plays.
        var wanted = cards[1].Building;
        Tap("DetermineButton/ButtonBg");

        // No finger reaches the cheaper card behind the sheet, but a guide's step could.
        cards[0].Node.GetInTree<Button>()!.Click();
        PlayUntil(static () => Sheet.Shown is null);
        PlaySeconds(4);
        // The coins end at 0 because the player's own ones are spent and the video adds only the
        // difference.
        Assert.Equal((wanted, 0), (HomeMap.Point(Fountain).CurrentBuilding, Player.BuildCoin));

        // Chooses the second card, and tells whether it and its bubble offer a video.
        static (bool Card, bool Bubble) LookAt(int coins)
        {
            // Leaving the build mode first gives each call the same start, whatever the call
            // before left open or selected.
            GameMain.App.WorldMgr.SwitchBuildUIMode(BuildUIMode.Normal);
            PlaySeconds(1.5f);
            // Set before the build mode opens and the card is chosen, so that both card and bubble
            // are drawn for this amount.
            Player.SetResourceAmount(RESOURCE_BUILDING_COIN_ID, coins, dispathEvent: true);
            Tap("BuildButton/ButtonBg");
            PlaySeconds(1.5f);
            HomeMap.TapPoint(Fountain);
            PlaySeconds(1.5f);
            Tap("SelectGroup/Card2");
            PlaySeconds(0.5f);
            var card = Windows.GetUIWindow<UIWorldMainController>()!.Node.FindDeep("Card2")!;
            return (card.Find("IconVideoGroup/TypeImage")!.Active, card.FindDeep("BgImageAd")!.Active);
        }
    }

    /// <summary>
    /// OwnAllBoosts gives two of each lasting boost. Three are chosen by hand and cost one apiece;
    /// the fourth comes from the video, so its stock stays at 2, which gives the amounts 1, 2, 1,
    /// 1.
    /// </summary>
    [Fact]
    public void In_the_kitchen_videos_bring_a_boost_a_second_chance_and_double_spin_energy()
    {
        OwnAllBoosts();
        GameMain.App.WorldMgr.OpenStartUIWithMapId(1, -1);
        PlaySeconds(1);
        foreach (var chosen in (string[])["Boost1", "Boost3", "Boost4"])
            Tap("MiddleBG/" + chosen);
        Watch("ButtonGroup/PlayAdButton", "video-start");
        Assert.Single(Dues.Of<RewardDue>()); // the player's at the next homecoming, if no level begins
        PlayUntil(static () => Scene == SceneType.Game && IsOpen<UICookingMoreguestController>());
        var level = GameGuideManager.Instance.LevelCollection!;
        Assert.Equal(GameStartHelper.LastingBoosts, level.BoostIds.Order()); // the video has brought the one that was missing
        Assert.Equal([1, 2, 1, 1], GameStartHelper.LastingBoosts.Select(static boost => Player.GetResourceAmount((int)boost)));
        // The due recorded after the video is gone once the level has begun with the boost, so it
        // can't be paid a second time at home.
        Assert.False(Dues.Any);
        Watch("WatchVideo/VideoButton", "video-second-chance");
        PlayUntil(() => !level.SceneFsmGame.IsPause);
        Assert.Equal((1, 1), (Views(RewardedVideoPositionEnum.E_PlayOrRetryGame), Views(RewardedVideoPositionEnum.E_ExtraChanceInGame)));

        WaitForLoad();
        level.LevelResult.DebugForceSuccess();
        level.SceneFsmGame.OnGameWin();
        PlayUntil(IsOpen<UICookingCompleteRewardController>);
        PlaySeconds(3);
        // Read after the win but before the video, so the difference at the end is the extra share
        // alone.
        var (energy, reward) = (Player.SpinEnergy, Windows.GetOpenWindow<UICookingCompleteRewardController>()!.TotalSpinEnergyReward);
        Watch("ButtonGroup/WatchButton", "video-won");
        PlaySeconds(1);
        Shoot("video-won-doubled");
        Assert.Equal(energy + reward, Player.SpinEnergy);
        Assert.Null(Aim.At("ButtonGroup/WatchButton")); // once is enough
    }

    /// <summary>
    /// The gift is offered at home in all cases but the one where a video has already doubled the
    /// reward. Refusing it leads to an interstitial. A second homecoming an hour later offers it
    /// again after a win, but not after a level that was given up.
    /// </summary>
    [Theory]
    [InlineData("won")]
    [InlineData("won, and a video has doubled the reward")]
    [InlineData("given up")]
    [InlineData("given up, and the gift is taken")]
    public void After_a_level_home_offers_a_gift_and_shows_an_interstitial_to_who_refuses_it_but_not_after_another_video(string end)
    {
        HomeMap.BuildUpTo(3101620);
        HomeMap.TakeRewards();
        Player.PassLevel(1, LevelIds.Of(1, 60));
        WaitForLoad();
        // Only the two steps under test remain, so no other popup can open first and take the
        // taps.
        GameMain.App.WorldMgr.PopupSteps.RemoveAll(static step => step.Name is not ("CheckLevelFailedAd" or "CheckShowAds"));
        var level = GameRun.Enter(LevelIds.Of(1, 61));
        if (end.StartsWith("given up"))
        {
            GameEndHelper.ShowGameFailUI(level);
            Tap("CloseButton");
        }
        else
        {
            level.LevelResult.DebugForceSuccess();
            level.SceneFsmGame.OnGameWin();
            PlayUntil(IsOpen<UICookingCompleteRewardController>);
            PlaySeconds(3);
            if (end != "won")
                Watch("ButtonGroup/WatchButton");
            WaitForLoad();
            Tap("ButtonGroup/ConfirmButton");
        }
        PlayUntil(static () => Scene == SceneType.World);
        PlaySeconds(4);
        Assert.Equal(end != "won, and a video has doubled the reward", IsOpen<UIMysteryGiftController>());
        if (!IsOpen<UIMysteryGiftController>())
            return;
        if (end.EndsWith("taken"))
        {
            Watch("Root/BottomGroup/PlayAdButton");
            Tap(TakeBonus);
        }
        else
        {
            Tap("Root/CloseButton");
            Play(3);
            Assert.IsType<BreakSheet>(Sheet.Shown);
            Tap("Sheet/close");
        }

        // A level is given up once, however often the player comes home after it.
        Server.Skip(TimeSpan.FromHours(1));
        WaitForLoad();
        // A watched video or an interstitial rule may have left the flag set; cleared, it can't
        // influence the second homecoming.
        Rules.SkipsNextInterstitial = false;
        SceneFsm.mInstance.ChangeScene(SceneType.World);
        PlaySeconds(4);
        Assert.Equal(end == "won", IsOpen<UIMysteryGiftController>());
    }

    /// <summary>
    /// The lessons finished here would otherwise get in the way while the tutorial is switched on.
    /// The remaining ones are tapped through before the boosts are chosen.
    /// </summary>
    [Fact]
    public void A_video_brings_a_boost_even_when_all_come_along()
    {
        OwnAllBoosts();
        var rules = Config.Common.GlobalConfig;
        Tutorial.IsSkipped = false;
        foreach (var lesson in (int[])[rules.WorldGuideUpgradeShop, rules.WorldGuideSupperCook, rules.WorldGuideInstantCook, rules.WorldGuideAutoServe])
            GameMain.App.WorldGuideMgr.FinishGuide(lesson);
        Player.UnlockFirstLevel(2);
        GameMain.App.WorldMgr.OpenStartUIWithMapId(2, -1);
        // Each successful tap restarts the clock, so the loop ends only after 4 seconds in which
        // the tutorial had nothing to tap.
        for (var last = Time.RealNow; Time.RealNow - last < 4; Play(1))
            if (Pupil.TapNext())
                last = Time.RealNow;
        foreach (var chosen in (string[])["Boost1", "Boost3", "Boost4"])
            Tap("MiddleBG/" + chosen);
        Watch("ButtonGroup/PlayAdButton");
        PlayUntil(static () => Scene == SceneType.Game && GameGuideManager.Instance.LevelCollection is { SceneFsmGame.IsReady: true });
        // Passes only if the first video has ended properly and made room for another.
        WaitForLoad(); // the next video
    }

    [Fact]
    public void Who_closes_a_video_early_cooks_without_its_boost()
    {
        HomeMap.BuildUpTo(3101620);
        Player.PassLevel(1, LevelIds.Of(1, 23));
        GameMain.App.WorldMgr.OpenStartUIWithMapId(1, -1);
        PlayUntil(static () => Aim.At("PlayAdButton") is not null);
        // Without energy the tap has to open the energy window in place of the video, which the
        // missing sheet and the Close call below confirm.
        EnergyModel.Instance.SetEnergy(0);
        Tap("PlayAdButton");
        PlaySeconds(1);
        Assert.Null(Sheet.Shown); // nobody watches it who can't cook then
        Windows.GetOpenWindow<BuyEnergyController>()!.Close();
        EnergyModel.Instance.SetEnergy(5);
        Tap("PlayAdButton");
        PlayUntil(static () => Sheet.Shown is not null);
        Tap("Sheet/close");
        PlayUntil(static () => Aim.At("ButtonGroup/PlayButton") is not null);
        // The early end withdraws the offer but leaves the plain play button, so the level can
        // begin without a boost.
        Assert.Null(Aim.At("PlayAdButton"));
        Tap("ButtonGroup/PlayButton");
        PlayUntil(static () => Scene == SceneType.Game && GameGuideManager.Instance.LevelCollection is { SceneFsmGame.IsReady: true });
        Assert.Empty(GameGuideManager.Instance.LevelCollection!.BoostIds);
        Assert.False(Dues.Any);
    }

    /// <summary>
    /// Covers three endings: a full video brings guests and resumes the level, one broken off leads
    /// to the failure window at normal speed, and a full one there starts the level anew.
    /// </summary>
    [Fact]
    public void More_customers_come_for_a_video_and_a_lost_level_begins_anew_for_another()
    {
        var level = GameRun.Enter(LevelIds.Of(1, 25));
        Samples.CookingSamples.LoseByFewCoins(level);
        PlayUntil(IsOpen<UICookingMoreguestController>);
        Watch("WatchVideo/VideoButton", "video-more-guests");
        PlayUntil(() => !level.SceneFsmGame.IsPause);
        Assert.Equal(1, Views(RewardedVideoPositionEnum.E_GameBoost));

        // Closed early, it leaves no touch block behind.
        Server.Skip(TimeSpan.FromMinutes(1));
        PlayUntil(IsOpen<UICookingMoreguestController>);
        Tap("WatchVideo/VideoButton");
        Tap("Sheet/close");
        PlayUntil(IsOpen<UICookingLevelFailedUIController>);
        Assert.Equal(1, Time.Scale);
        Tap("CloseButton");
        PlayUntil(static () => Scene == SceneType.World);

        level = GameRun.Enter(LevelIds.Of(1, 23));
        // The failure window is opened by hand here, so the level has to be halted by hand too.
        level.SceneFsmGame.Pause();
        GameEndHelper.ShowGameFailUI(level);
        EnergyModel.Instance.SetEnergy(0);
        Tap("PlayAdButton");
        Windows.GetOpenWindow<BuyEnergyController>()!.Close(); // what the video brings couldn't be used
        EnergyModel.Instance.SetEnergy(1);
        Watch("PlayAdButton", "video-retry");
        // The lambda reads the variable, not the level it held first, so it looks at the level
        // entered last.
        PlayUntil(() => !IsOpen<UICookingLevelFailedUIController>() && !level.SceneFsmGame.IsPause);
        // The boost isn't handed over once more at home.
        Assert.False(Dues.Any);
        // Served by itself, food reaches the guests while they are still happy: that helps with likes.
        Assert.Equal([BoostTypeEnum.E_AutoServe], GameStartHelper.LastingBoosts.Where(level.LevelResult.Uses));
    }

    [Fact]
    public void One_more_customer_is_only_offered_for_a_video_when_one_is_enough()
    {
        var level = GameRun.Enter(LevelIds.Of(1, 26)); // of dishes
        WaitForLoad();
        level.SceneFsmGame.Pause();
        // The tuple is evaluated from left to right, and 3 must come before 1: dishes served can't
        // be taken back, so the number still missing can only go down.
        Assert.Equal((false, true), (IsOfferedFor(missing: 3), IsOfferedFor(missing: 1)));

        bool IsOfferedFor(int missing)
        {
            // Serves until the goal is within reach of the given number of guests; with 1 it goes
            // on from where the call with 3 stopped.
            while (!level.CustomerMgr.CanReachGoalWith(missing))
                level.LevelResult.OnPrivideFood(0);
            level.SceneFsmGame.OnGameEnd();
            PlaySeconds(1);
            var isOffered = Aim.At("WatchVideo/VideoButton") is not null;
            Windows.GetOpenWindow<UICookingMoreguestController>()!.Close();
            return isOffered;
        }
    }

    /// <summary>
    /// The chain is the world's popup check. It must stay unfinished while the gift or its reward
    /// is on the screen, and finish when the reward is taken, the interstitial is closed or the
    /// window is closed by code.
    /// </summary>
    [Fact]
    public void The_world_waits_for_the_mystery_gift_and_shows_an_interstitial_only_to_who_refuses_it()
    {
        Player.PassLevel(1, LevelIds.Of(1, 60));
        var gifts = Gifts;
        var chain = ComeFromKitchenShop();
        Watch("BottomGroup/PlayAdButton", "video-gift");
        Assert.False(chain.IsCompleted);
        Shoot("video-gift-taken");
        Tap(TakeBonus);
        Play(3);
        Assert.Equal((true, true), (chain.IsCompleted, Gifts > gifts));
        Assert.Null(Sheet.Shown);

        Server.Skip(TimeSpan.FromMinutes(10));
        // The video watched above makes the rules leave out the next interstitial, which would
        // hide the one expected after the refusal.
        Rules.SkipsNextInterstitial = false;
        chain = ComeFromKitchenShop();
        Tap("Root/CloseButton");
        Play(3);
        Assert.False(UIMysteryGiftController.CanOpen());
        Shoot("interstitial");
        Tap("Sheet/close");
        Assert.True(chain.IsCompleted);

        // Whatever else closes the window ends the waiting, too.
        Server.Skip(TimeSpan.FromMinutes(5));
        chain = ComeFromKitchenShop();
        Windows.GetOpenWindow<UIMysteryGiftController>()!.Close();
        Play(3);
        Assert.True(chain.IsCompleted);
    }

    static int Views(RewardedVideoPositionEnum place) => Model.GetRewardedVideoWatchCount(place);

    /// <summary>
    /// Returns as soon as the gift window is open, while the check is still running. The task
    /// completes when the check does, so callers can ask at any moment whether the world is still
    /// waiting.
    /// </summary>
    static Task ComeFromKitchenShop()
    {
        WaitForLoad();
        var world = GameMain.App.WorldMgr;
        world.IsBackFromUpgrade = true;
        world.PopupSteps.RemoveAll(static step => step.Name != "CheckLevelFailedAd");
        var over = new TaskCompletionSource();
        UIRoot.Instance.Run(async () =>
        {
            await world.Check();
            over.SetResult();
        });
        PlayUntil(IsOpen<UIMysteryGiftController>);
        return over.Task;
    }

    /// <summary>
    /// Two of each is one more than a level uses, so a boost that was spent (1 left) differs from
    /// one that wasn't (2 left).
    /// </summary>
    static void OwnAllBoosts()
    {
        HomeMap.BuildUpTo(3101620);
        Player.PassLevel(1, LevelIds.Of(1, 23));
        foreach (var boost in GameStartHelper.LastingBoosts)
            Player.SetResourceAmount((int)boost, 2, dispathEvent: false);
    }
}
