/*
 * Plays four timed events (petals, lanterns, eggs, clovers) through the game's windows, from the
 * first day to the payout after the end. A test picks its day with GoTo or ComeOn, writes counts
 * straight into a model's storage to save spinning, taps its way on and then compares the player's
 * purse. Tests with two rounds keep the same player, so what the first round built or collected
 * changes what the second one expects. ComeBackOn brings the player back at a point in time, while
 * SkipTo moves the clock under the running game; several tests depend on that difference.
 */
using Dwellory.Tools;
using Game.Tests.Activities;
using static Dwellory.Tools.CollectionRun;

namespace Game.Tests.Collections;

/// <summary>Two rounds of the calendar, played by real taps against the real server.</summary>
public sealed class CollectionCalendarTests : LevelEventGame
{
    /// <summary>
    /// The petal pieces are numbered on from CherryPiece, so + 1 and + 2 below name its neighbours.
    /// A building's id without its last digit names its place on the map: 33003106 / 10 gives point
    /// 3300310.
    /// </summary>
    const int CherryPiece = 21130001, ArchPiece = 21130031, HensNest = 33003106, GoldenTent = 33004108;
    const string Hen = "Content/BuildingCommodityCell";

    /// <summary>
    /// These are looked up at each use and not kept in fields, so a test that restarts the game
    /// midway holds no model from before.
    /// </summary>
    static SpringChallengeModel Petals => SpringChallengeModel.Instance;
    static LanternFestivalModel Lanterns => LanternFestivalModel.Instance;
    static EasterChallengeModel Eggs => EasterChallengeModel.Instance;
    static GreenbackTreasureModel Clovers => GreenbackTreasureModel.Instance;

    /// <summary>
    /// xUnit creates the class anew for each test, so each one starts with a qualified player,
    /// fifteen passed levels and a wheel that was opened and closed once.
    /// </summary>
    public CollectionCalendarTests()
    {
        Qualify();
        // From here on the sales beside the events are open, too.
        Player.PassLevel(1, LevelIds.Of(1, 15));
        WheelRun.Open().Close();
    }

    [Fact]
    public void Visits_open_petal_chests_whose_pieces_build_an_arbour()
    {
        // The second pass plays the same week one Round later. Petals and steps must stand at zero
        // again then, although the player keeps pieces and buildings.
        for (var round = 0; round < 2; round++)
        {
            ComeOn<UISpringChallengeMainController, SpringChallengeButtonController>(
                round * Round + PetalWeek, "CheckSpringChallengeActivity");
            Assert.Equal((0, 0), (Petals.GetItemCollectedAmount(), Petals.GetCurrStepIdx()));
            Tap("SubBackground/InformationButton");
            Tap("UISpringChallengeMainNotice/Root/SpinButton");
            // Nine petals are one short of the ten that the first chest takes, so whatever the
            // visit brings fills the step.
            Petals.GetActivityStorageData().CurrItemCount = 9;
            Travel<UISpringChallengeGetBoxController>(SpinType.Visit, "Petal");
            // Both lines must come before the chest is claimed: the claim moves the step on and
            // changes the amounts from which the expected values are built.
            var (id, amount) = (Petals.ChestResourceId, Petals.ChestResourceAmount);
            var (before, petals) = (Player.GetResourceAmount(id), Petals.GetItemCollectedAmount());
            Tap("GoOnButton");
            PlaySeconds(1.6f);
            Shoot("Petal_Chest");
            Tap("GoOnButton");
            // Claims once more after the taps. The comparison below allows for one grant and one
            // price of ten petals, so a second payout would show.
            Petals.ClaimCurrChest();
            Assert.Equal((before + amount, petals - 10, 1),
                (Player.GetResourceAmount(id), Petals.GetItemCollectedAmount(), Petals.GetCurrStepIdx()));
            BuffModel.Instance.AddBuff(BuffModel.BuffType.Buff_Flower_Double, 60_000);
            PlaySeconds(1);
            Shoot("Petal_Wheel");
            // The arbour stays built, so the second round goes through its end with the building
            // already there.
            if (round == 0)
                BuildArbour();

            // What is left turns into diamonds on the day after, but for a whole arbour.
            Give(CherryPiece + 1, 2);
            // Of these six pieces five survive the end and the sixth counts as overflow, which is
            // paid in diamonds and then reads 0.
            Player.SetResourceAmount(CherryPiece + 2, 6, false);
            GoTo(round * Round + PetalWeek + 7);
            // The reward has to be asked for before the button is tapped, because confirming it
            // pays the diamonds and uses up the overflow.
            var diamonds = Player.Gem + Petals.GetGemRewardOnActivityEnd();
            TapButton<SpringChallengeButtonController>();
            Tap("Root/ConfirmButton");
            Assert.Equal((diamonds, 0, 5), (Player.Gem, Petals.GetFragmentAmountOverflow(), Player.GetResourceAmount(CherryPiece + 2)));
            // The button still shows on day 7.6, as GoTo adds 0.6, but it has nothing more to pay
            // and opens no reward window. At 8.1 the button itself is gone.
            TapButton<SpringChallengeButtonController>();
            Assert.False(IsOpen<UISpringChallengeRewardController>());
            SkipTo(round * Round + PetalWeek + 8.1);
            Assert.False(Shows<SpringChallengeButtonController>());
        }

        static void BuildArbour()
        {
            // The test supplies five of the first piece, and the build button then has what it
            // needs without more chests.
            Player.SetResourceAmount(CherryPiece, 5, false);
            TapButton<SpringChallengeButtonController>();
            Tap("SubBackground/ShowButton");
            PlaySeconds(1);
            Shoot("Petal_Preview");
            GoBack();
            Tap("ProgressGroup/BuildButton");
            PlaySeconds(1);
            Shoot("Petal_Build");
            Tap("DetermineButton/ButtonBg");
            // Waits for the state and not for a fixed time, so the caller goes on with an arbour
            // that is really built.
            GameRun.PlayUntil(static () => SpringChallengeModel.GetFragmentState(CherryPiece) == FragmentState.Builded);
        }
    }

    [Fact]
    public void Steals_fill_lantern_steps_and_one_that_the_end_cuts_off_is_paid_at_home()
    {
        for (var round = 0; round < 2; round++)
        {
            ComeOn<UILanternFestivalNoticeController, LanternFestivalButtonController>(
                round * Round + LanternWeek, "CheckLanternFestival");
            Assert.Equal((0, 0), (Lanterns.GetItemCollectedAmount(), Lanterns.GetCurrStepIdx()));
            Tap("Root/SpinButton");
            // Leaves the first lantern step short, so that the steal completes it. Its reward is
            // one arch piece and ten diamonds.
            Lanterns.GetActivityStorageData().CurrItemCount = 14;
            var (pieces, diamonds) = (Player.GetResourceAmount(ArchPiece), Player.Gem);
            Travel<UILanternFestivalRewardController>(SpinType.Steal, "Lantern");
            Tap("GoOnButton");
            Assert.Equal((pieces + 1, diamonds + 10), (Player.GetResourceAmount(ArchPiece), Player.Gem));
            PlaySeconds(1);
            Shoot("Lantern_Wheel");

            // Read after the first step was claimed, so that the two boosts expected at the end
            // belong to the second step alone. The diamonds were read before it, which is why
            // their sum still contains the first ten.
            var boosts = Player.GetResourceAmount((int)BoostTypeEnum.E_SupperCook);
            Lanterns.CollectItem(35, default, "");
            // The clock passes the end while the game runs: button and bar vanish, with the filled
            // step unclaimed. The GoTo below then starts the game at day 7.6, and there the step
            // is paid.
            SkipTo(round * Round + LanternWeek + 7.1);
            Assert.False(Shows<LanternFestivalButtonController>());
            Assert.False(Shows<StepBar>());
            GoTo(round * Round + LanternWeek + 7);
            // The step was filled in time, so its extra comes, too. Three pieces make the arch: a fourth one comes as diamonds.
            Assert.Equal(
                (round == 0 ? 2 : 3, diamonds + 10 + 20 * round, boosts + 2),
                (Player.GetResourceAmount(ArchPiece), Player.Gem, Player.GetResourceAmount((int)BoostTypeEnum.E_SupperCook)));
        }
    }

    [Fact]
    public void Auto_spin_waits_for_every_chest_and_then_goes_on()
    {
        WheelRun.Open();
        // Enough for two chests in a row, so closing the first one must not set the wheel turning
        // while the second is due.
        Petals.GetActivityStorageData().CurrItemCount = 10 + 10;
        SpinModule.Instance.m_DebugSpinType = (int)SpinType.Visit;
        WheelRun.Hold(2.5f);
        WheelRun.PlayUntil(IsOpen<UISpringChallengeGetBoxController>);
        // Switched as soon as the first chest is open, so that the spins which follow the chests
        // bring coins and don't set out on another visit.
        SpinModule.Instance.m_DebugSpinType = (int)SpinType.Coin;
        // Two chests with two taps each. The wheel is checked before each tap, and only after the
        // fourth may it turn by itself.
        for (var tap = 0; tap < 4; tap++)
        {
            PlaySeconds(1);
            Assert.False(UISpinController.Shown!.IsSpinning);
            Tap("GoOnButton");
        }
        PlaySeconds(1);
        Assert.Equal((2, true), (Petals.GetCurrStepIdx(), UISpinController.Shown!.IsSpinning));
    }

    [Fact]
    public void A_chest_that_is_due_while_the_wheel_turns_opens_when_it_stands()
    {
        WheelRun.Open();
        WheelRun.Spin(SpinType.Coin);
        // Fills the step in the middle of a spin. The bar is then moved by hand, since these
        // petals don't come from the wheel.
        Petals.CollectItem(Petals.GetItemTargetAmount(), default, "");
        CollectionActivities.MoveBar();
        GameRun.PlayUntil(static () => !UISpinController.Shown!.IsSpinning);
        // In the frame in which the wheel comes to rest the chest is still shut; it has to follow
        // within the next second.
        Assert.False(IsOpen<UISpringChallengeGetBoxController>());
        PlaySeconds(1);
        Assert.True(IsOpen<UISpringChallengeGetBoxController>());
    }

    [Fact]
    public void A_chest_that_was_due_when_the_wheel_was_left_opens_when_the_player_is_back()
    {
        GoTo(PetalWeek);
        // Writing the count reports nothing to the game, so it is entering the wheel that must
        // notice the chest.
        Petals.GetActivityStorageData().CurrItemCount = Petals.GetItemTargetAmount();
        Tap("MainGroup/SpinButton");
        PlaySeconds(2);
        Assert.True(IsOpen<UISpringChallengeGetBoxController>());
    }

    [Fact]
    public void Eggs_from_the_wheel_buy_nests_which_a_later_hunt_does_not_sell_again()
    {
        ComeOn<UIEasterChallengeMainUIController, EasterChallengeButtonController>(EggHunt, "CheckEasterChallengeActivity");
        Assert.Equal(10, Eggs.GetEggAmount());
        // Ten eggs don't pay for the first nest, which costs 50. After one cancelled try the
        // confirmed purchase therefore leads to a window whose button goes to the wheel.
        Tap(Hen);
        Tap("BuildGroup/CancelButton");
        Tap(Hen);
        PlaySeconds(1);
        Shoot("Egg_Panel");
        Tap("BuildGroup/DetermineButton");
        Tap("Root/SpinButton");
        SpinFor(Eggs.GetEggAmount, "Egg");
        Assert.False(HomeMap.Map.IsPauseTouch);

        // The game is closed while the eggs fly.
        Eggs.GetStorageActivityData().EggCount = 50;
        var diamonds = Player.Gem;
        TapButton<EasterChallengeButtonController>();
        Tap(Hen);
        Tap("BuildGroup/DetermineButton");
        // Nothing is waited for between purchase and save. Eggs, gift and nest must already be in
        // the storage, or the restarted game would lack one of them.
        StorageManager.Instance.SaveToLocal();
        ComeBack();
        Settle();
        Assert.Equal(
            (0, diamonds + 15, HensNest), (Eggs.GetEggAmount(), Player.Gem, HomeMap.Point(HensNest / 10).CurrentBuilding!.Id));

        ComeOn<UIEasterChallengeMainUIController, EasterChallengeButtonController>(Round + EggHunt, "CheckEasterChallengeActivity");
        // A new hunt brings ten new eggs but keeps the nest and the opened first box of the last
        // one.
        Assert.Equal((10, 1, true), (Eggs.GetEggAmount(), Eggs.GotBuildingAmount(), Eggs.IsGotGiftBox(1)));
        var (nests, boxes) = (Shown<BuildingCommodityCellController>(), Shown<ProgressGroupController>().Single().Numbered("GiftsGroup/GiftCell"));
        // The cells are read in the order shown: nests for sale by their price, and the owned one
        // last. A cell with neither price nor owned mark would give an empty text and fail.
        Assert.Equal(["140", "420", "owned"], nests.Select(static nest => nest.Part("PriceGroup").Active
            ? nest.Part<Label>("PriceGroup/QuantityText").Text : nest.Part("StateGroup/GotTheBuildingState").Active ? "owned" : ""));
        Assert.Equal([true, false, false], boxes.Select(static box => box.Part("Root/StateGroup/OpenedState").Active));
        // Exactly the two prices that are left, 560 eggs, so that both purchases end at zero.
        Eggs.GetStorageActivityData().EggCount = 140 + 420;
        diamonds = Player.Gem;
        // Stories have to be let through before the purchases, because the last nest is expected
        // to start story 30000101.
        Tutorial.IsSkipped = false;
        GameMain.App.StoryMgr.SaveStoryToFinished(10000101);
        BuyNext();
        TapButton<EasterChallengeButtonController>();
        BuyNext();
        Assert.Equal((0, diamonds + 75), (Eggs.GetEggAmount(), Player.Gem));
        GameRun.PlayUntil(static () => GameMain.App.StoryMgr.GetOriginalStoryId() == 30000101, "The last story isn't told");
        // All nests are bought, so the hunt is closed on its first day already, well before its
        // time is up.
        Assert.False(Shows<EasterChallengeButtonController>() || Eggs.IsActivityOpened());

        static List<Node> Shown<T>() where T : Component =>
            Habits.TopWindow!.Node.GetAllInTree<T>(hidden: false).ConvertAll(static part => part.Node);

        // Buys whatever nest the path in Hen finds, waits for the gift window and confirms it. The
        // window must be gone before the entry button can be tapped for the next nest.
        static void BuyNext()
        {
            Tap(Hen);
            PlaySeconds(1);
            Tap("BuildGroup/DetermineButton");
            PlaySeconds(2.5f);
            SavePicture("Egg_Built");
            GameRun.PlayUntil(static () => IsOpen<UIEasterChallengeGiftRewardController>());
            PlaySeconds(1.3f);
            Shoot("Egg_Gift");
            Tap("ButtomGroup/ConfirmButton");
        }
    }

    [Fact]
    public void A_nest_that_is_never_reported_built_brings_its_gift_and_the_last_story_outlives_a_closed_game()
    {
        GoTo(EggHunt);
        var record = Eggs.GetStorageActivityData();
        // Records two of the three nests as owned. ToList takes the cells out first, so the list
        // being filled doesn't disturb the query, and the Single below fails unless one nest is
        // left.
        Eggs.GetLockedBuildingCells().Take(2).ToList().ForEach(cell => record.GotBuildingList.Add(cell.m_BuildingId));
        record.OpenedGiftBoxCount = 2;
        // The copy costs nothing, so the nest can be bought without eggs. As two boxes count as
        // opened, the third is the unclaimed one.
        Eggs.BuyActivityBuilding(Eggs.GetLockedBuildingCells().Single() with { m_BuildingPrice = 0 });
        var box = Eggs.GetUnclaimedGiftBox()!;
        Eggs.ClaimGiftBox(box);
        // The window is opened by hand, and no nest ever reports to it that it is built. It must
        // give up waiting by itself, later than 5 and no later than 8 seconds.
        Windows.OpenWindow<UIEasterChallengeBuildFinishIncreaseEXPController>()!.SetData(box);
        PlaySeconds(5);
        Assert.False(IsOpen<UIEasterChallengeGiftRewardController>());
        Shoot("Egg_Waiting");
        PlaySeconds(3);
        Assert.True(IsOpen<UIEasterChallengeGiftRewardController>());

        GameMain.App.StoryMgr.SaveStoryToFinished(10000101);
        StorageManager.Instance.SaveToLocal();
        // Starts again from the saved state with stories switched on; the last story must be told
        // although the game was closed before it.
        Server.StartGame(Stage.Store);
        Tutorial.IsSkipped = false;
        GameRun.PlayUntilHome();
        PlaySeconds(3);
        Shoot("Egg_StoryResumed");
        Assert.Equal(30000101, GameMain.App.StoryMgr.GetOriginalStoryId());
    }

    [Theory]
    [InlineData(EggHunt + 7)] // the server names the next hunt
    [InlineData(Round + EggHunt)] // the next hunt runs
    public void Eggs_that_are_left_at_the_end_build_the_nests_for_which_they_suffice(int day)
    {
        GoTo(EggHunt);
        var (first, second) = (Eggs.GetLockedBuildingCells()[0], Eggs.GetLockedBuildingCells()[1]);
        // One egg more than two nests cost, so that two are built and the remainder buys nothing.
        Eggs.GetStorageActivityData().EggCount = first.m_BuildingPrice + second.m_BuildingPrice + 1;
        var diamonds = Player.Gem + Eggs.GetGiftBox(1)!.m_Rewards[101] + Eggs.GetGiftBox(2)!.m_Rewards[101];
        GoTo(day);
        // Read from the player's storage, past the model: on the first start after the end the
        // eggs are untouched. They are turned into nests when the game is started a day later.
        Assert.Equal(first.m_BuildingPrice + second.m_BuildingPrice + 1, Player.StorageCook.ActivityEasterChallenge.First().Value.EggCount);
        // A clock is believed when it says the same on another day.
        ComeBackOn(day + 1.6);
        Confirm("UI_egg_left", "Egg_Left");
        Assert.IsType<CommonGetRewardController>(Habits.TopWindow); // the gift boxes
        Shoot("Egg_LeftGifts");
        Assert.Equal((diamonds, HensNest), (Player.Gem, HomeMap.Point(HensNest / 10).CurrentBuilding!.Id));
        // The settlement happens once. Asking again yields null, as the egg that is left pays for
        // no further nest.
        Assert.Equal((2, true, null), (Eggs.GotBuildingAmount(), Eggs.IsGotGiftBox(2), Eggs.BuildLeftBuildings()));
    }

    [Theory]
    [InlineData(EggHunt, "EasterSpinCell(Clone)")]
    [InlineData(CloverChests, "TreasureBoxSpinCell(Clone)")]
    public void The_wheel_shows_what_its_slots_bring_now(int day, string drop)
    {
        // Starts at 1.9, shortly before the doubling, which GoTo with its 0.6 couldn't reach.
        // Doubling is on at 2.1 and off at 3.1, and at 7.1 the drops are gone from the wheel and
        // from the model's ten slots.
        ComeBackOn(day + 1.9);
        ClosePopups();
        WheelRun.Open();
        Assert.Equal((3, 0), Drops());
        SkipTo(day + 2.1);
        Assert.Equal((3, 3), Drops());
        SkipTo(day + 3.1);
        Assert.Equal((3, 0), Drops());
        SkipTo(day + 7.1);
        Assert.Equal((0, 0), Drops());
        Assert.All(Enumerable.Range(0, 10), slot => Assert.Null(day == EggHunt ? Eggs.DropOn(slot) : Clovers.DropOn(slot)));

        (int All, int Doubled) Drops()
        {
            // Counts the drops of visible slots only, and among them those whose doubling mark is
            // lit.
            var shown = UISpinController.Shown!.Node.GetAllInTree<UISpinItem>(hidden: false)
                .SelectMany(static slot => slot.Part("NumGroup/Cells").Children).Where(cell => cell.Name == drop).ToList();
            return (shown.Count, shown.Count(static cell => cell.Part("ContentGroup/StateGroup").Active));
        }
    }

    [Fact]
    public void Clovers_from_the_wheel_open_chests_and_chests_bring_the_golden_tent()
    {
        Assert.Equal(0, Player.GetResourceAmount(ConstDefine.RESOURCE_GREEN));
        for (var round = 0; round < 2; round++)
        {
            ComeOn<UIOpenTreasureBoxActivityMainController, GreenbackTreasureButtonController>(
                round * Round + CloverChests, "CheckGreenbackActivity");
            Assert.Equal((20, 0), (Clovers.GetGreenbackAmount(), Clovers.GetCurrOpenChestTimes()));
            Open("OnceButton", "Clover_One");
            Assert.False(Clovers.CanFreeOpenBox());
            // The free chest is used up and the clovers don't pay for ten, so the tap brings up
            // the sale instead of a draw.
            Tap("TenButton");
            Assert.True(IsOpen<UIGreenNotesSaleController>() && Shows<UIGreenNotesSaleEntry>());
            Windows.CloseWindow(UIGreenNotesSaleController.Path, destroy: true);
            Tap("BgImage/DescribeImage");
            Tap("Root/SpinButton");
            List<int> told = [];
            // Collects the currencies that are announced as changed during the spins: clovers must
            // be announced, not just added.
            EventDispatcher.Instance.AddEventListener("CURRENCY_CHANGED", change => told.Add(((CurrencyChangeEvent)change).CurrencyId));
            SpinFor(Clovers.GetGreenbackAmount, "Clover");
            Assert.Contains(Clovers.CurrencyId, told);
            TapButton<GreenbackTreasureButtonController>();
            Give(Clovers.CurrencyId, 90);
            Open("TenButton", "Clover_Ten");
            Assert.Equal(11, Clovers.GetCurrOpenChestTimes());
            Tap("SwitchButton");
            Shoot("Clover_Inside");
            Tap("Content/UIOpenTreasureBoxActivityItem/Background");
            PlaySeconds(1.5f);
            Shoot("Clover_Preview");
            GoBack();
            Assert.False(HomeMap.Map.IsPauseTouch);

            var diamonds = Player.Gem;
            TapButton<UIProgressRewardButtonController>();
            Tap("ClaimState/ClaimButton");
            Tap("CommonGetReward/Button");
            Assert.Equal(diamonds + 10, Player.Gem);
            // Fifty opened chests reach the rewards up to the tent. The second is claimed directly
            // and the tent by a tap on the fourth cell, which leaves the third for the end.
            Clovers.GetStorageActivityData().OpenChestTimes = 50;
            Clovers.ClaimProgressReward(1);
            Tap("TopGroup/CloseButton");
            TapButton<UIProgressRewardButtonController>();
            Play(30);
            var rewards = UIRoot.Instance.mRoot.GetAllInTree<UIProgressRewardCellController>(hidden: false);
            Tap(rewards[3].Part("ClaimState/ClaimButton"));
            PlaySeconds(4);
            Shoot("Clover_Tent");
            Assert.Equal(GoldenTent, HomeMap.Point(GoldenTent / 10).CurrentBuilding!.Id);
            // Who has the tent is paid its worth.
            if (round > 0)
            {
                Tap("CommonGetReward/Button");
                // The assertion also moves diamonds on by 60, and the sums below count from there.
                // The 10 subtracted are those of the first progress reward, claimed after diamonds
                // was read.
                Assert.Equal(diamonds += 60, Player.Gem - 10);
                Windows.GetOpenWindow<UIOpenTreasureBoxTimesController>()!.LeaveForMap();
            }
            PlayUntil(() => !Windows.IsExistWindowExceptMainUI()); // a visitor may just be announced

            // The third reward was reached and not taken; the clovers are handed in at home or beside the wheel.
            GoTo(round * Round + CloverChests + 7);
            // Ten come from the first progress reward and 30 from the third, paid at the start
            // after the end. Handing in the clovers adds the last ten, which makes 50.
            Assert.Equal(diamonds + 40, Player.Gem);
            if (round > 0)
                Windows.GetOpenWindow<UIWorldMainController>()!.OpenSpin();
            TapButton<GreenbackTreasureButtonController>();
            Tap("Root/ConfirmButton");
            Assert.Equal((diamonds + 50, 0, false), (Player.Gem, Clovers.GetGreenbackAmount(), Clovers.CanClaimGemReward()));
        }

        // The first GoOnButton opens the drawn chest and the second closes the result, so the
        // caller is back in the event's window.
        static void Open(string button, string picture)
        {
            Tap(button);
            Tap("GoOnButton");
            PlaySeconds(3.5f);
            Shoot(picture);
            Tap("GoOnButton");
            PlaySeconds(0.6f);
        }
    }

    [Fact]
    public void A_chest_that_was_drawn_before_the_end_is_still_opened()
    {
        GoTo(CloverChests);
        TapButton<GreenbackTreasureButtonController>();
        Tap("OnceButton");
        // Only the clock moves, so the window with its drawn chest stays open past the end. The
        // chest must still count, and closing it leads home.
        SkipTo(CloverChests + 7.1);
        Tap("GoOnButton");
        PlaySeconds(3.5f);
        Assert.Equal(1, Clovers.GetCurrOpenChestTimes());
        Tap("GoOnButton");
        PlaySeconds(1.6f);
        Assert.IsType<UIWorldMainController>(Habits.TopWindow);
    }

    /// <summary>Leaves a preview. What it has shown stands no longer on the map.</summary>
    static void GoBack()
    {
        Tap("GoBackButton");
        PlaySeconds(0.5f);
        Assert.DoesNotContain(HomeMap.Map.Buildings.Values, static building => building is
        { IsActivityBuilding: true, IsUnlock: false, SceneObject.ActiveInTree: true });
    }

    /// <summary>Starts the game on a day of the calendar, and puts away whatever greets the player.</summary>
    void GoTo(int day)
    {
        ComeBackOn(day + 0.6);
        ClosePopups();
    }

    /// <summary>An event's first day: it greets once, and its button opens the same window.</summary>
    void ComeOn<TWindow, TButton>(int day, string popupStep) where TWindow : UIWindow where TButton : EntryButton
    {
        ComeBackOn(day + 0.6);
        // The window may be up already or come with the popup step; either will do. The step must
        // then refuse a second time, so the button has to open the window on its own.
        Assert.True(IsOpen<TWindow>() || Greet(popupStep) && IsOpen<TWindow>());
        Assert.False(Greet(popupStep));
        TapButton<TButton>();
        Assert.True(IsOpen<TWindow>());
        Shoot("Opened_" + typeof(TWindow).Name);
    }

    static T? Button<T>() where T : EntryButton => UIRoot.Instance.Node.GetAllInTree<T>(hidden: false).FirstOrDefault();

    static void TapButton<T>() where T : EntryButton
    {
        // Waits until the button shows and a finger can reach it, since windows may still cover
        // it. It is looked up again for the tap, because frames have passed meanwhile.
        GameRun.PlayUntil(
            static () => Button<T>() is { } button && Aim.At(button.Part("Root")) is not null, $"No {typeof(T).Name} shows");
        PlaySeconds(0.4f);
        Tap(Button<T>()!.Part("Root"));
        PlaySeconds(0.5f);
    }

    /// <summary>
    /// Makes the whole trip before it looks for the reward, which opens when the wheel is idle
    /// again.
    /// </summary>
    static void Travel<TReward>(SpinType trip, string name) where TReward : UIWindow
    {
        GameRun.PlayUntil(static () => WheelRun.IsIdle);
        WheelRun.Travel(trip);
        WheelRun.PlayUntil(static () => WheelRun.IsIdle);
        PlaySeconds(1);
        Shoot(name + "_Flight");
        GameRun.PlayUntil(static () => IsOpen<TReward>(), "No reward opens");
        Shoot(name + "_Reward");
    }

    /// <summary>
    /// Spins until the amount changes. It is passed as a function because it has to be read anew
    /// after each spin; twelve spins without a change fail the test.
    /// </summary>
    static void SpinFor(Func<int> amount, string name)
    {
        GameRun.PlayUntil(static () => WheelRun.IsIdle);
        for (var (before, spins) = (amount(), 0); amount() == before; spins++)
        {
            Assert.True(spins < 12, "No slot pays");
            GameRun.PlayUntil(static () => WheelRun.IsIdle);
            WheelRun.Spin(SpinType.Coin);
            GameRun.PlayUntil(static () => !UISpinController.Shown!.IsSpinning);
        }
        Shoot(name + "_Drop");
        // Gives the counter time to catch up with the model before both are compared.
        PlaySeconds(4.5f);
        var counter = UISpinController.Shown!.Node.GetInTree<TokenCounter>()!;
        Assert.Equal($"{amount()}", Number());
        SavePicture(name + "_Wheel");

        // A price is counted down before it is paid, and back when it isn't.
        counter.VirtualTweenCostCurrency(1);
        PlaySeconds(1.2f);
        Assert.Equal($"{amount() - 1}", Number());
        counter.RefreshCurrencyNum();
        PlaySeconds(1.2f);
        Assert.Equal($"{amount()}", Number());

        string Number() => counter.Part<Label>("BgImage/NumberText").Text;
    }
}
