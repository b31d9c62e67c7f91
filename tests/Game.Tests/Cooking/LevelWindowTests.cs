/*
 * Plays levels of the kitchen to their ends and checks the windows that follow: loss, second
 * chance, reward, new try and the small shops within a level. Most tests enter a level, force its
 * state through LevelResult, the guests or the player's resources, and then end it or send the
 * event that a button would. What counts is read from the save and the models as well as from the
 * labels. Many steps click twice or wait on purpose, to show that nothing is paid, counted or
 * answered a second time.
 */
namespace Game.Tests.Cooking;

public sealed class LevelWindowTests : KitchenGame
{
    const string Display = "TopGameUI/TopMainGroup/";

    static int SpinEnergy => Player.SpinEnergy;

    /// <summary>They make the next try easier.</summary>
    static int LossesInARow => TimelineManager.Instance.getStorageTimelineState(1).FailCount;

    /// <summary>
    /// Each case lists the buttons to tap one after the other. The last of them has to lead into
    /// the kitchen shop.
    /// </summary>
    [Theory]
    [InlineData("RetryButton", "CookingLevelStartUI/UpgradeButton")]
    [InlineData("UICookingLevelFailedUI/UpgradeButton")]
    public void A_lost_level_names_its_cause_and_begins_after_a_retry_that_led_through_the_kitchen_shop(params string[] ways)
    {
        Enter(12);
        // Nobody cooks, so a guest leaves in time and the second chance is offered.
        PlayUntil(IsOpen<UICookingMoreguestController>);
        Assert.Equal("A guest left hungry", TextOf<UICookingMoreguestController>("Moreguest/Title/Title"));
        // Refusing the second chance leads on to the window of the loss, where the ways begin.
        Tap("Title/close");
        foreach (var way in ways)
        {
            PlaySeconds(1);
            Shoot("retry");
            Tap(way);
        }
        PlayUntil(static () => Scene == SceneType.UpgradeShop);
        // Closing the shop has to bring back the start window, or there would be no button to
        // play.
        Tap("close");
        Tap("PlayButton");
        PlayUntil(static () => Scene == SceneType.Game);
    }

    /// <summary>What is counted from now on for the day's task to win levels.</summary>
    static List<int> CountWins()
    {
        // The list is returned empty and filled by the listener later on. Call this before the
        // event that matters and read the list after it.
        List<int> wins = [];
        UIRoot.Instance.Listen<TaskProgressEvent>(evt =>
        {
            if (evt.m_TaskType == EDailyTaskType.COOK)
                wins.Add(evt.m_Count);
        });
        return wins;
    }

    [Fact]
    public void A_level_in_which_nobody_cooks_is_lost_and_begins_anew()
    {
        var level = Enter(1);
        var wins = CountWins();
        Assert.Equal("3", TextOf<UICookingMainController>(Display + "GameModeGroup/NumberText"));
        Assert.False(level.GameUICtr.SmallFoodTS.Active || level.GameUICtr.BigFoodTS.Active); // later levels explain them
        PlayUntil(IsOpen<UICookingLevelFailedUIController>);
        Assert.Empty(wins);
        Assert.Equal("0", TextOf<UICookingMainController>(Display + "GameModeGroup/NumberText"));
        Assert.EndsWith("/3", TextOf<UICookingLevelFailedUIController>("UICookingLevelFailedUI/UI/MiddleBG/Target/Target1/Text"));
        Assert.Equal((1, 1), Losses());
        // The loss is counted when its window opens. Five seconds more must not count it again.
        PlaySeconds(5);
        Assert.Equal((1, 1), Losses());

        var energy = EnergyModel.Instance.EnergyNumber();
        Assert.True(Click("RetryButton"));
        // The start window may not answer at once, so each look at it clicks again until it has
        // closed.
        PlayUntil(static () =>
        {
            Click("PlayButton");
            return !IsOpen<CookingLevelStartUIController>();
        });
        PlaySeconds(0.5f);
        Assert.False(IsOpen<UICookingLevelFailedUIController>());
        // However many clicks it took, the new try costs one energy.
        Assert.Equal(1, energy - EnergyModel.Instance.EnergyNumber());
        Assert.Equal("3", TextOf<UICookingMainController>(Display + "GameModeGroup/NumberText"));
        PlayUntil(IsOpen<UICookingGameTargetController>);
        Assert.True(level.SceneFsmGame.IsPause);
        PlayUntil(() => !level.SceneFsmGame.IsPause);
        Assert.Equal((1, 1), Losses());

        // Both stand by now if the game is closed at the window of the loss.
        (int, int) Losses() => (Player.GetFailedLevelCount(level.LevelId), LossesInARow);
    }

    [Fact]
    public void A_tap_ends_the_look_at_the_goal_once_it_was_seen()
    {
        var level = Enter(2);
        level.GameUICtr.ShowGameTargetUI();
        PlaySeconds(0.5f);
        Click("PauseButton"); // going on from there would begin the level
        Assert.False(IsOpen<UICookingLevelPauseController>());
        PlayUntil(IsOpen<UICookingGameTargetController>);
        var board = Windows.GetUIWindow<UICookingGameTargetController>()!.Node;
        // This tap comes too early and must be ignored; the one half a second later ends the look.
        Tap(board);
        PlaySeconds(0.3f);
        Assert.True(IsOpen<UICookingGameTargetController>());
        PlaySeconds(0.5f);
        Tap(board);
        PlaySeconds(0.1f);
        Assert.False(level.SceneFsmGame.IsPause);
        // The window would have closed by itself about now: nothing may answer a second time.
        level.SceneFsmGame.Pause();
        // If the window's own end were still to come, it would set the level going again within
        // these seconds.
        PlaySeconds(5);
        Assert.True(level.SceneFsmGame.IsPause);
    }

    [Theory]
    [InlineData(1, 0, 1)]
    [InlineData(1, 600, 0)] // who cooks for nothing gets nothing back
    [InlineData(2, 0, 1)] // who has a newer restaurant gets less spin energy
    public void The_reward_is_the_player_s_before_it_is_shown(int newestMap, int unlimitedSeconds, int energyBack)
    {
        Player.AddResource(ConstDefine.RESOURCE_INFINITY_ENERGY_ID, unlimitedSeconds, new(), true);
        Player.PassLevel(newestMap, LevelIds.Of(newestMap, 1));
        var level = Enter(24); // a story waits for it, and the level pass
        LevelPassGuideModel.Track.OpenLevelId = level.LevelId;
        EnergyModel.Instance.SetEnergy(2);
        (level.WorldMapConfig!.SpinEnergyReward, level.WorldMapConfig.ReduceMultiplier) = (20, 0.5f);
        // With a newer restaurant the 20 shrink by the multiplier of 0.5 to 10, which the division
        // by 2 matches here.
        var (before, forMap) = (SpinEnergy, 20 / newestMap);
        // The two combos below add one each: 22 in the newest restaurant, 12 in the older one.
        var reward = forMap + 2;
        level.LevelResult.OnCombo(1);
        level.LevelResult.OnCombo(2);
        level.LevelResult.DebugForceSuccess();
        // Has to listen before the win is announced.
        var wins = CountWins();
        // Lessons are let in only for the moment of the win, so that the story and the level pass
        // can begin; the check further down needs both.
        Tutorial.IsSkipped = false;
        level.SceneFsmGame.OnGameWin();
        Tutorial.IsSkipped = true;
        PlayUntil(IsOpen<UICookingCompleteRewardController>);
        Assert.Equal([1], wins);
        // All is credited by the time the window opens. The one energy comes back unless energy
        // was unlimited.
        Assert.Equal((reward, 2 + energyBack), (SpinEnergy - before, EnergyModel.Instance.EnergyNumber()));
        Assert.Equal((true, 10101301), (LevelPassGuideModel.Instance.IsRunning, Player.StorageCook.StoryModel.ResumeData.Keys.Single()));
        List<string> counted = [];
        // Reads the label at each frame, because the number counts up. Distinct keeps the order,
        // so in the newest restaurant it must go from nothing to +20, +21 and +22 without a jump.
        for (var frame = 0; frame < 150; frame++, Play(1))
            counted.Add(TextOf<UICookingCompleteRewardController>("UICookingCompleteReward/ShowEnergyGroup/NumberText"));
        Assert.Equal(["", $"+{forMap}", $"+{forMap + 1}", $"+{reward}"], counted.Distinct());

        // Without a server the save remembers what it has to hear, of the win and of a video after it.
        level.SpinReward.Grant(level, isAd: true);
        var pending = StorageManager.Instance.GetStorage<StorageCook>().LevelSpinRewardInfoMap[level.LevelId];
        Assert.Equal((reward, reward), (pending.SpinEnergyCount, pending.SpinADEnergyCount));
        Assert.Equal(2 * reward, GameStaticMemberManager.Instance.LastLevelSpinReward); // flies in at home
        List<(int, bool)> announced = []; // the story goes on with a win
        // Set up before the click, or the announcement could be missed.
        UIRoot.Instance.Listen<LevelResultEvent>(evt => announced.Add((evt.LevelId, evt.Success)));
        Assert.True(Click("ConfirmButton"));
        PlayUntil(() => announced.Count > 0);
        Assert.Equal((level.LevelId, true), announced.Single());
        // The reward and its double from the video are there once. Leaving the window must not
        // credit them again.
        Assert.Equal(2 * reward, SpinEnergy - before);
    }

    /// <summary>
    /// The total holds the share for the combo. In a restaurant that isn't the newest the
    /// multiplier applies and fractions are cut off: 5 * 0.5 gives 2, and with a combo of 3 the
    /// total is 5, while 3 * 0.25 gives 0.
    /// </summary>
    [Theory]
    [InlineData(20, 1, true, 4, 3, 24, 4)]
    [InlineData(20, 1, true, 4, 0, 20, 0)] // a combo that paid nothing
    [InlineData(5, 0.5f, false, 3, 1, 5, 3)]
    [InlineData(3, 0.25f, false, 0, 0, 0, 0)]
    public void Energy_for_a_win(int forMap, float outgrown, bool isNewest, int combo, int comboCoins, int total, int forCombo) =>
        Assert.Equal(new LevelSpinReward(total, forCombo),
            LevelSpinReward.Of(new WorldMapConfig { SpinEnergyReward = forMap, ReduceMultiplier = outgrown }, isNewest, combo, comboCoins));

    /// <summary>What could save a level depends on how it was lost.</summary>
    [Theory]
    [InlineData(12, GameFailedTypeEnum.E_Leave, BoostTypeEnum.E_Resurgence, "15")]
    [InlineData(12, GameFailedTypeEnum.E_None, BoostTypeEnum.E_AddCustomer, "10")]
    [InlineData(16, GameFailedTypeEnum.E_None, BoostTypeEnum.E_AddTime, "10")]
    public void A_second_chance_is_used_or_bought(int number, GameFailedTypeEnum cause, BoostTypeEnum boost, string price)
    {
        var level = Enter(number);
        Player.SetResourceAmount((int)boost, 1, false);
        Player.SetResourceAmount(ConstDefine.RESOURCE_GEM_ID, 30, false);
        // The first round uses the boost that the player owns. The second finds none left and pays
        // with diamonds.
        foreach (var button in new[] { "ButtonOK", "ButtonBuy" })
        {
            // Has to be set in each round, as a second chance that was taken clears the cause.
            level.LevelResult.TriggeredFailedType = cause;
            Samples.CookingSamples.LoseByFewCoins(level);
            var offer = Windows.GetUIWindow<UICookingMoreguestController>()!;
            Assert.Equal(boost, offer.BoostType);
            PlaySeconds(0.5f);
            Assert.Equal(price, TextOf<UICookingMoreguestController>("Moreguest/MinUI/BuyAndOk/ButtonBuy/Label"));
            Assert.True(Click(button));
            // Zero in both rounds: a boost that is bought here is used at once and doesn't go into
            // the stock.
            Assert.Equal(0, Player.GetResourceAmount((int)boost));
            Assert.False(level.SceneFsmGame.IsPause);
            Assert.False(offer.IsWindowOpened);
            Assert.Equal(GameFailedTypeEnum.E_None, level.LevelResult.TriggeredFailedType);
            PlaySeconds(0.5f);
        }
        // Only the second round costs anything, so 30 diamonds become 15 or 20.
        Assert.Equal(30 - int.Parse(price), Player.Gem);

        // The third end still brings an offer. It is refused here, which makes the loss final.
        level.SceneFsmGame.OnGameEnd();
        PlaySeconds(0.5f);
        Assert.True(Click("close"));
        Assert.True(IsOpen<UICookingLevelFailedUIController>());
        Assert.Equal(2, LossesInARow); // so much help, and lost all the same
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_slip_with_the_last_guest_is_forgiven_when_the_goal_is_reached_already(bool isReached)
    {
        var level = Enter(12); // nobody may leave
        Player.SetResourceAmount((int)BoostTypeEnum.E_Resurgence, 1, false);
        // Without further guests the level can't earn anything more, so only the score set below
        // decides.
        level.TimelineConfig.Infos.Clear();
        level.CustomerMgr.ResetByGame();
        // Makes the difference between the cases: with the goal reached the slip can be forgiven,
        // without it no second chance could help.
        if (isReached)
            level.LevelResult.DebugForceSuccess();
        level.LevelResult.TriggeredFailedType = GameFailedTypeEnum.E_Leave;
        level.SceneFsmGame.OnGameEnd();
        PlaySeconds(0.5f);
        Assert.Equal((isReached, !isReached), (IsOpen<UICookingMoreguestController>(), IsOpen<UICookingLevelFailedUIController>()));
        if (isReached)
        {
            // Once the slip is forgiven nothing is left to do, and the level must end as won.
            Click("ButtonOK");
            PlayUntil(IsOpen<UICookingCompleteRewardController>);
        }
    }

    [Theory]
    [InlineData(7, 7)] // of likes
    [InlineData(8, 4)] // of combos
    public void More_guests_are_only_offered_when_those_who_come_can_reach_the_goal(int number, int enough)
    {
        var level = Enter(number);
        // The player owns the boost, so if no offer comes, it is because of the goal.
        Player.SetResourceAmount((int)BoostTypeEnum.E_AddCustomer, 1, false);
        // The number is the smallest that suffices: 7 does for level 7 and 6 doesn't.
        Assert.Equal((true, false), (level.CustomerMgr.CanReachGoalWith(enough), level.CustomerMgr.CanReachGoalWith(enough - 1)));
        level.SceneFsmGame.OnGameEnd();
        Assert.Equal((false, true), (IsOpen<UICookingMoreguestController>(), IsOpen<UICookingLevelFailedUIController>()));
    }

    [Fact]
    public void A_level_has_three_second_chances_and_a_video_pays_for_a_third_of_one()
    {
        const BoostTypeEnum guests = BoostTypeEnum.E_AddCustomer, time = BoostTypeEnum.E_AddTime;
        var level = Enter(16);
        Player.SetResourceAmount((int)guests, 0, false);
        Player.SetResourceAmount((int)time, 0, false);
        Assert.False(GameHelper.Instance.CheckIfCanUseBoostWhenFailed(level)); // no time is sold to who has nothing yet
        // Brings the score within 10 of the goal, near enough for a second chance to be worth
        // offering.
        while (level.LevelResult.CurrentScore < level.LevelResult.NeedScore - 10)
            level.LevelResult.OnCombo(5);
        // The guests are counted before the second chances add to them.
        var (chances, waiting) = (0, level.CustomerMgr.GetLeftCustomerCount());
        foreach (var boost in (BoostTypeEnum[])[guests, guests, time])
        {
            // Set anew in each round, so that only the last one, with the boost for time, shows in
            // the final figure.
            level.SceneFsmGame.SceneTotalElapseTime = 25;
            level.SceneFsmGame.OnGameEnd();
            chances += IsOpen<UICookingMoreguestController>() ? 1 : 0;
            // Sends what a watched video would send, without the window. That is why the offer has
            // to be closed by hand below.
            GameEventDispatcher.Instance.Dispatch(GameEventConst.C_UseVideoBoost, boost);
            Assert.False(level.SceneFsmGame.IsPause);
            Windows.CloseWindow(CookGameUIPath.Moreguest, destroy: false);
        }
        // A video brings a third: one guest for each of the first two, and of 20 seconds the whole
        // number 6, so the clock goes from 25 back to 19.
        Assert.Equal((3, waiting + 2, 25 - 20 / 3), (chances, level.CustomerMgr.GetLeftCustomerCount(), level.SceneFsmGame.SceneTotalElapseTime));

        // The three second chances are used up, so a fourth end is a loss without an offer.
        level.SceneFsmGame.OnGameEnd();
        Assert.Equal((false, true), (IsOpen<UICookingMoreguestController>(), IsOpen<UICookingLevelFailedUIController>()));
    }

    [Fact]
    public void A_new_try_begins_like_the_first()
    {
        var level = Enter(16); // against the clock
        var desk = level.DeskCtr;
        var begun = Look();
        Assert.Contains("guest 0", begun); // nobody waits for the first one
        // From here on the level is disturbed in many places at once: food on the machines and
        // plates, time, the small food and a guest who was served.
        desk.AddAndShowRawFood(1101);
        desk.AddChildFoodToPlate(1102, null);
        PlaySeconds(10);
        Assert.True(level.CustomerMgr.TryUseSmallFood());
        level.CustomerMgr.CustomerBornList[0].ProvideFood(0, 0);
        // Shows that the description notices the disturbance. Otherwise the equality at the end
        // would mean nothing.
        Assert.NotEqual(begun, Look());

        // Both lists are empty: no boosts are taken along and none came from a video.
        GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GameReset, new List<BoostTypeEnum>(), new List<BoostTypeEnum>());
        PlayUntil(() => level.SceneFsmGame.IsPause);
        PlayUntil(() => !level.SceneFsmGame.IsPause);
        Assert.Equal(begun, Look());

        string Look()
        {
            // Lets the display catch up. The same few frames pass on both looks, so the clocks can
            // agree.
            Play(6);
            // One line for each thing, so that a failure shows which of them wasn't put back.
            return string.Join('\n', (object[])
            [
                $"{level.SceneFsmGame.SceneTotalElapseTime:0} seconds, {TextOf<UICookingMainController>(Display + "Slider/NumberText")} coins",
                $"a combo: {level.ComboMgr.IsRunning}, figures: {desk.NPCsNode.Children.Count(static figure => figure.Active)}",
                $"orders: {desk.Node.GetAllInTree<OrderFrameController>(hidden: false).Count}",
                .. desk.CookComponents.Select(static machine => $"{machine.Node.Name} {machine.IsIdle()} {machine.PhaseIndex}"),
                .. desk.PlateComponents.Select(static plate => $"{plate.Node.Name} {plate.CurrentFoodId}"),
                .. level.CustomerMgr.CustomerBornList.Select(static guest => $"guest {guest.CustomerIndex} {guest.State}"),
            ]);
        }
    }

    [Fact]
    public void A_new_try_takes_energy_and_boosts_again_but_not_those_that_a_video_has_brought()
    {
        const BoostTypeEnum chosen = BoostTypeEnum.E_SupperCook, won = BoostTypeEnum.E_InstantCook;
        var level = Enter(20);
        Player.SetResourceAmount((int)chosen, 2, false);
        Player.SetResourceAmount((int)won, 2, false);
        var energy = EnergyModel.Instance.EnergyNumber();
        // Gives the level a score, so that the zero at the end proves that it was reset.
        level.LevelResult.DebugForceSuccess();
        // Two tries take the chosen boost from 2 to 1 and then to 0. The other is in the second
        // list, for those that a video has brought, and stays at 2.
        for (var left = 1; left >= 0; left--)
        {
            GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GameReset, new List<BoostTypeEnum> { chosen, won }, new List<BoostTypeEnum> { won });
            Assert.Equal((left, 2), (Player.GetResourceAmount((int)chosen), Player.GetResourceAmount((int)won)));
        }
        Assert.Equal(energy - 2, EnergyModel.Instance.EnergyNumber());
        // Both boosts have to work in the new try, whether they were paid for or not.
        Assert.True(level.LevelResult is { CurrentScore: 0, UseSuperCookBoost: true, UseInstantBoost: true, UseDoubleCoinBoost: false });
    }

    [Fact]
    public void A_muffin_can_be_bought_while_the_level_waits()
    {
        var level = Enter(15);
        const int muffin = ConstDefine.RESOURCE_BIGCAKE_ID;
        Player.SetResourceAmount(muffin, 0, false);
        // One diamond less than the muffin costs, as the purchase below shows: 25 become 15.
        Player.SetResourceAmount(ConstDefine.RESOURCE_GEM_ID, 9, false);
        Tap(level.GameUICtr.BigFoodTS);
        PlaySeconds(0.5f);
        Assert.True(level.SceneFsmGame.IsPause);
        var store = Windows.GetUIWindow<UICookingBigMagicPuddingStoreController>()!.Node.Get<Button>("BigMagicPuddingStore/Button")!;
        store.Click();
        Assert.Equal((0, 9), (Player.GetResourceAmount(muffin), Player.Gem));
        // A purchase that fails must leave the level waiting.
        Assert.True(level.SceneFsmGame.IsPause);

        Player.SetResourceAmount(ConstDefine.RESOURCE_GEM_ID, 25, false);
        store.Click();
        // The second click must change nothing: 15 diamonds are left, not 5.
        store.Click();
        Assert.Equal((1, 15), (Player.GetResourceAmount(muffin), Player.Gem));
        Assert.False(level.SceneFsmGame.IsPause);
        // The label takes up the new number with the next frame.
        Play(1);
        Assert.Equal("1", TextOf<UICookingMainController>("MuffinButton/NumText"));
    }

    [Fact]
    public void Boosts_are_sold_in_packs_and_recommended_once()
    {
        const int doubleCoins = ConstDefine.RESOURCE_DOUBLE_PRICE_ID;
        var calls = 0;
        Player.SetResourceAmount(doubleCoins, 0, false);
        Player.SetResourceAmount(ConstDefine.RESOURCE_GEM_ID, 50, false);

        Windows.OpenWindow<UICookingNoticeGetPropsController>(CookGameUIPath.NoticeGetProps)!.SetData(doubleCoins, new(), () => calls++);
        PlaySeconds(0.3f);
        Click("InformationButton");
        Assert.True(IsOpen<TipTextBubbleController>());
        Click("GetButton");
        // Clicked twice, but paid once: a pack of three costs 24 of the 50 diamonds, and the
        // answer comes a single time.
        Click("GetButton");
        Assert.Equal((3, 26, 1), (Player.GetResourceAmount(doubleCoins), Player.Gem, calls));
        PlaySeconds(0.5f);
        Assert.False(IsOpen<UICookingNoticeGetPropsController>());

        // Who owns the boost takes it without paying, and the stock doesn't change yet. Who has
        // none buys a pack of three, and 26 diamonds become 2.
        foreach (var (owned, taken, gems) in ((int, int, int)[])[(1, 1, 26), (0, 3, 2)])
        {
            Player.SetResourceAmount(doubleCoins, owned, false);
            Windows.OpenWindow<UICookingBoostRecommendNoticeController>("UICooking/UICookingBoostRecommendNotice")!.InitWindow(doubleCoins, 1000017, () => calls++);
            // Opening the window is enough to mark the level as noticed, before any button is
            // clicked.
            Assert.True(Player.IsFailedLevelNoticed(1000017));
            Assert.True(Click("RetryButton"));
            Assert.Equal((taken, gems), (Player.GetResourceAmount(doubleCoins), Player.Gem));
            PlaySeconds(0.5f);
            Assert.False(IsOpen<UICookingBoostRecommendNoticeController>());
        }
        // One answer from the first purchase and one from each of the two recommendations.
        Assert.Equal(3, calls);

        // With two diamonds left the store opens.
        Windows.OpenWindow<UICookingNoticeGetPropsController>(CookGameUIPath.NoticeGetProps)!.SetData(doubleCoins, new(), () => calls++);
        // Two diamonds don't pay for a pack, so the answer must not come and the count stays at 3.
        Click("GetButton");
        Assert.Equal((3, true), (calls, IsOpen<StoreUIController>()));
        Shoot("too-few-diamonds");
    }
}
