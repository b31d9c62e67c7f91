/*
 * Follows the player from the main screen through the start window into a level, and into a new
 * try after a loss. Open prepares progress and taps the way to the window, TapBoost chooses on it,
 * and Play starts the level and returns it once it is ready. The tests then compare boosts, energy
 * and diamonds with the values before. Several of them vary the waiting time, because taps can
 * come before a window is ready for them.
 */
using Dwellory.Tools;

namespace Game.Tests.Cooking;

public sealed class LevelStartTests : KitchenGame
{
    const int SuperCook = (int)BoostTypeEnum.E_SupperCook, DoubleCoins = (int)BoostTypeEnum.E_DoubleProfit, InstantCook = (int)BoostTypeEnum.E_InstantCook;
    const int CooksBasket = 10;
    /// <summary>
    /// Seconds that the start window gets before it is used. Tests of hasty players pass less to
    /// Open.
    /// </summary>
    const float UntilReady = 1;

    static readonly DIZE.ItemChangeReasonArgs present = new(ItemChangeReason.Debug);

    static CookingLevelStartUIController Board => Windows.GetUIWindow<CookingLevelStartUIController>()!;

    /// <summary>Opens the start window of a level of the first restaurant from the main screen.</summary>
    static void Open(int number, float seconds = UntilReady)
    {
        // Cooking has to be unlocked at home and the level before has to be passed, or the button
        // would not lead to this level: Open(20) passes 19.
        HomeMap.BuildUpTo(Config.Common.GlobalConfig.CookingUnlockCondition);
        Player.PassLevel(1, LevelIds.Of(1, number - 1));
        Tap(Windows.GetUIWindow<UIWorldMainController>()!.Node.Find("MainGroup/NextLevelButton/NextLevelButton")!);
        PlaySeconds(seconds);
    }

    static void TapBoost(int slot)
    {
        Tap(Board.Node.Find($"CookingLevelStartUI/MiddleBG/Boost{slot}")!);
        PlaySeconds(0.3f);
        // A tap may bring up a tip. It is closed so that it can't get in the way of the next tap.
        Windows.CloseWindow("UICommon/TipTextBubble", destroy: false);
    }

    /// <summary>What the places of the boosts say, before a level or while one waits: their number, nothing for a chosen one, when a locked one opens.</summary>
    static IEnumerable<string> WordsOfBoosts<T>(string places) where T : UIWindow =>
        Enumerable.Range(1, 4).Select(slot => string.Join(' ', Windows.GetUIWindow<T>()!.Part($"{places}/Boost{slot}")
            .GetAllInTree<Label>(hidden: false).Select(static label => label.Text)));

    static LevelCollection Play()
    {
        Click("PlayButton");
        // The scene alone is not enough: the level may still be loading. While the window isn't
        // there yet the pattern simply doesn't match.
        PlayUntil(() => Scene == SceneType.Game && Windows.GetUIWindow<UICookingMainController>() is { LevelCollection.SceneFsmGame.IsReady: true });
        return Windows.GetUIWindow<UICookingMainController>()!.LevelCollection;
    }

    [Fact]
    public void The_boosts_that_were_chosen_come_along_and_are_paid()
    {
        foreach (var boost in (int[])[SuperCook, DoubleCoins, InstantCook])
            Player.SetResourceAmount(boost, 2, dispathEvent: false);
        Open(20);
        Shoot("level-start");
        Assert.Equal(["2", "2", "2", "1-22"], WordsOfBoosts<CookingLevelStartUIController>("CookingLevelStartUI/MiddleBG"));
        // The first boost is tapped twice and so is given back. The other two stay chosen in the
        // order of the taps, which is why InstantCook comes before DoubleProfit in the level.
        foreach (var slot in (int[])[1, 3, 2, 1])
            TapBoost(slot);
        Assert.Equal(["2", "", "", "1-22"], WordsOfBoosts<CookingLevelStartUIController>("CookingLevelStartUI/MiddleBG"));
        Shoot("level-start-chosen");
        // Read before the start, which takes one energy.
        var energy = EnergyModel.Instance.EnergyNumber();

        var level = Play();
        Assert.Equal([BoostTypeEnum.E_InstantCook, BoostTypeEnum.E_DoubleProfit], level.BoostIds);
        // Only what came along is paid: two of each become one, while the boost that was given
        // back stays at two.
        Assert.Equal((2, 1, 1), (Player.GetResourceAmount(SuperCook), Player.GetResourceAmount(DoubleCoins), Player.GetResourceAmount(InstantCook)));
        Assert.Equal(energy - 1, EnergyModel.Instance.EnergyNumber());
        Assert.True(Player.StorageCook.EventResumeData.ContainsKey(LevelResult.ResumeKeyOf(level.LevelId)));
        PlayUntil(IsOpen<UICookingGameTargetController>);
        // The board with the goal holds the level at first. The pause button is of use only once
        // the level runs.
        PlayUntil(() => !level.SceneFsmGame.IsPause);
        Tap("PauseButton");
        PlayUntil(IsOpen<UICookingLevelPauseController>);
        Assert.Equal(["2", "", "", "1-22"], WordsOfBoosts<UICookingLevelPauseController>("UICookingLevelPause/Boost"));
    }

    [Fact]
    public void What_was_bought_for_money_works_before_its_level()
    {
        // Starts from none, so that the 5 on the board can only come from the basket.
        Player.SetResourceAmount(SuperCook, 0, dispathEvent: false);
        StoreUIModel.Instance.GetProduct(Config.Common.GetShopConfig(CooksBasket)!, "1");
        StoreRun.Collect();
        PlaySeconds(3);
        Open(5);
        Assert.Equal(["5", "1-16", "1-19", "1-22"], WordsOfBoosts<CookingLevelStartUIController>("CookingLevelStartUI/MiddleBG"));
        TapBoost(1);
        Shoot("level-start-bought");
        var level = Play();
        Assert.Equal([BoostTypeEnum.E_SupperCook], level.BoostIds);
        PlayUntil(IsOpen<UICookingGameTargetController>);
        PlayUntil(() => !level.SceneFsmGame.IsPause);
        // The boost that was bought must also have brought its button into the level.
        Assert.True(Windows.GetUIWindow<UICookingMainController>()!.Part("CandyButton").Active);
        Shoot("level-candy-bought");
        Tap("PauseButton");
        PlayUntil(IsOpen<UICookingLevelPauseController>);
        Assert.Equal(["", "1-16", "1-19", "1-22"], WordsOfBoosts<UICookingLevelPauseController>("UICookingLevelPause/Boost"));
    }

    [Fact]
    public void A_boost_that_is_missing_can_be_bought_and_comes_along()
    {
        Player.AddResource(ConstDefine.RESOURCE_GEM_ID, 500, present, disEvent: false);
        Player.SetResourceAmount(SuperCook, 0, dispathEvent: false);
        Player.SetResourceAmount(DoubleCoins, 0, dispathEvent: false);
        Open(20);
        TapBoost(1);
        // The first boost that has run out brings up the starter pack. Its window has to go before
        // the boost itself can be bought.
        Tap("UIStarterPack/Root/CloseButton");
        Buy();
        // Counts the pack as bought, so that it doesn't come up again and the second purchase
        // needs no closing.
        Player.StorageCook.StarterPackBuyCount = 1;
        TapBoost(2);
        Buy();
        Assert.Equal([BoostTypeEnum.E_SupperCook, BoostTypeEnum.E_DoubleProfit], Play().BoostIds);

        static void Buy()
        {
            Tap("NoticeGetProps/RechargeShowGroup/PropsItem/GetButton");
            PlaySeconds(0.5f);
        }
    }

    [Theory]
    [InlineData(20, BoostTypeEnum.E_DoubleProfit)] // coins
    [InlineData(22, BoostTypeEnum.E_InstantCook)] // dishes
    [InlineData(26, BoostTypeEnum.E_SupperCook)] // dishes, and nothing may burn
    public void Who_takes_the_recommended_boost_has_it_however_quick_the_answer(int number, BoostTypeEnum boost)
    {
        Player.AddResource(ConstDefine.RESOURCE_GEM_ID, 500, present, disEvent: false);
        // As many losses as the configuration asks for before a boost is recommended.
        Player.SetFailedLevelCount(LevelIds.Of(1, number), Config.Common.GlobalConfig.BoostRecommendationFailTimes);
        Open(number, seconds: 0.1f);
        var offer = Windows.GetOpenWindow<UICookingBoostRecommendNoticeController>()!;
        // Emptied only when the offer stands, so that its button has to buy the boost with the
        // diamonds from above.
        Player.SetResourceAmount(offer.BoostId, 0, dispathEvent: false);
        offer.Part<Button>("CookingBoostRecommendNotice/Bottom/RetryButton").Click();
        // Gives the start window the rest of its time, as Open had waited only a tenth of a
        // second.
        PlaySeconds(UntilReady);
        Assert.Equal([boost], Play().BoostIds);
    }

    [Fact]
    public void Who_refuses_the_recommended_boost_is_not_asked_again()
    {
        Player.SetFailedLevelCount(LevelIds.Of(1, 20), Config.Common.GlobalConfig.BoostRecommendationFailTimes);
        Open(20);
        // Both windows are closed and the start window is opened again, still with the same number
        // of losses: only the refusal can keep the offer away.
        Windows.GetOpenWindow<UICookingBoostRecommendNoticeController>()!.Close();
        Board.Close();
        GameMain.App.WorldMgr.OpenNextStartUI();
        PlaySeconds(UntilReady);
        Assert.Equal((true, false), (IsOpen<CookingLevelStartUIController>(), IsOpen<UICookingBoostRecommendNoticeController>()));
    }

    /// <summary>The hand over the start window had closed all windows under it, and with them the upper bar of the level that waits there.</summary>
    [Fact]
    public void A_lost_level_begins_anew_with_all_that_belongs_to_it_after_a_lesson()
    {
        var level = Enter(20);
        // Finishes all lessons but the one about InstantCook, so that no other can come up in its
        // place.
        foreach (var guide in Config.Tables.WorldGuides.GuideSteps.Keys.Except([Config.Common.GlobalConfig.WorldGuideInstantCook]))
            GameMain.App.WorldGuideMgr.FinishGuide(guide);
        level.SceneFsmGame.Pause();
        GameEndHelper.GameFailLogic(level);
        // Lessons have to run from here on, since the wait below is for one to begin.
        Tutorial.IsSkipped = false;
        Tap("Button/RetryButton");
        PlayUntil(static () => GameMain.App.WorldGuideMgr.IsRunning);
        Pupil.Follow();
        Tap("ButtonGroup/PlayButton");
        // The new try stops for its goal before it runs. Without this first wait the second could
        // be met too early.
        PlayUntil(() => level.SceneFsmGame.IsPause);
        PlayUntil(() => !level.SceneFsmGame.IsPause);
        Assert.Contains(BoostTypeEnum.E_InstantCook, level.BoostIds);
        Tap("PauseButton");
        PlaySeconds(1);
        Assert.True(IsOpen<UICookingLevelPauseController>());
    }

    /// <summary>
    /// Gives the seeds 1 to 6 unless TAPPERS names another number. As the seed feeds the random
    /// numbers, a case that failed can be run again by its seed.
    /// </summary>
    public static TheoryData<int> Seeds => [.. Enumerable.Range(1, int.Parse(Environment.GetEnvironmentVariable("TAPPERS") ?? "6"))];

    /// <summary>Somebody taps everywhere while a level opens, is lost and begins anew. With TAPPERS=100 so many do.</summary>
    [Theory, MemberData(nameof(Seeds))]
    public void Taps_at_any_moment_of_a_start_leave_the_level_whole(int seed)
    {
        // Both are seconds of Time.RealNow: how long each round of wild taps lasts, and how long
        // the calm player may take to end up somewhere sensible.
        const float Wild = 6, LongestCalm = 90;
        var chance = new Random(seed);
        var monkey = new Monkey(chance);
        Open(20, seconds: 0);
        foreach (var guide in Config.Tables.WorldGuides.GuideSteps.Keys.Except([Config.Common.GlobalConfig.WorldGuideInstantCook]))
            GameMain.App.WorldGuideMgr.FinishGuide(guide);
        TapAround();
        // The hand explains a boost over the lost level.
        Tutorial.IsSkipped = false;
        // The taps may have led anywhere, so the level is lost only if one is ready and on the
        // screen.
        if (GameGuideManager.Instance.LevelCollection is { SceneFsmGame.IsReady: true } level && SceneFsm.IsInLevel)
        {
            // The taps may have opened the pause window, which must not stand over the loss.
            UIManager.Instance.GetOpenWindow<UICookingLevelPauseController>()?.Close();
            level.SceneFsmGame.Pause();
            GameEndHelper.GameFailLogic(level);
            TapAround();
        }

        // Then somebody calm takes over: the level runs and can be paused, or the player is at home.
        var player = new Habits(isCurious: false);
        // The loop has no condition of its own. It ends by the deadline, by the return at home or
        // by the break in a running level, and half a second passes between two acts.
        for (var end = Time.RealNow + LongestCalm; ; PlaySeconds(0.5f))
        {
            Assert.True(Time.RealNow < end, $"{Habits.TopWindow?.WindowName} doesn't go on.");
            if (SceneFsm.IsAtHome && UIRoot.Instance.IsHomeClear)
                return;
            // A level counts as running only without the loading picture, a lesson or a pause,
            // since each of these would keep the pause button from working.
            if (SceneFsm.IsInLevel && !UIRoot.Instance.IsShowingCookingLoading()
                && GameGuideManager.Instance is { IsRunning: false, LevelCollection.SceneFsmGame.IsPause: false })
                break;
            player.Act();
        }
        Tap("PauseButton");
        PlaySeconds(1);
        Assert.True(IsOpen<UICookingLevelPauseController>());

        void TapAround()
        {
            // Between two taps pass 1 to 14 frames, as Next leaves out its upper bound. This Play
            // takes a number and is not the one above that starts a level.
            for (var end = Time.RealNow + Wild; Time.RealNow < end; Play(chance.Next(1, 15)))
                monkey.Act();
        }
    }

    [Fact]
    public void Without_energy_nobody_cooks_until_it_is_filled_up()
    {
        EnergyModel.Instance.SetEnergy(0);
        Open(2);
        Click("PlayButton");
        PlaySeconds(2);
        // Two seconds after the click the player must still be at home, with the offer to buy
        // energy.
        Assert.Equal(SceneType.World, Scene);
        var diamonds = Player.Gem;
        Shoot("no-energy");
        Tap(Windows.GetUIWindow<BuyEnergyController>()!.ButtonBuyWithDiamond.Node);
        PlaySeconds(0.5f);
        Assert.Equal((true, diamonds - Config.Common.GlobalConfig.EnergyGemPrice), (EnergyModel.Instance.IsEnergyFull(), Player.Gem));
        // Passes only if the level really opens now, as Play waits for it.
        Play();
    }

    [Theory]
    [InlineData(UntilReady)]
    [InlineData(0.3f)] // before the window listens: the taps aren't lost
    public void Two_quick_taps_begin_one_level(float secondsAfterOpening)
    {
        Open(2, secondsAfterOpening);
        var energy = EnergyModel.Instance.EnergyNumber();
        // Clicks the button twice with no time between, so both arrive before anything can have
        // changed.
        Board.Node.Get<Button>("CookingLevelStartUI/ButtonGroup/PlayButton")!.Click();
        Board.Node.Get<Button>("CookingLevelStartUI/ButtonGroup/PlayButton")!.Click();
        PlayUntil(() => Scene == SceneType.Game);
        // Leaves a second start time to show itself in the energy.
        PlaySeconds(3);
        Assert.Equal(energy - 1, EnergyModel.Instance.EnergyNumber());
    }
}
