/*
 * Walks one player through two 42-day rounds of piggy bank, win streak, level rush and summer
 * kitchen by tapping the game's own windows. The test moves the clock with ComeBackOn, and a
 * static helper per event then plays that event up to its payout or end. The helpers work on one
 * running game and one save, so each begins with the state that the earlier ones left. A last
 * visit in a third round looks at the kitchen when it has no shells to give.
 */
using Dwellory.Tools;
using static Game.Tests.Samples.LevelEventSamples;

namespace Game.Tests.Activities;

/// <summary>Two rounds of the real calendar, by real taps: each event opens, shows its button, pays, and leaves.</summary>
public sealed class LevelEventCalendarTests : LevelEventGame
{
    [Fact]
    public void Every_event_opens_pays_and_leaves_in_two_rounds()
    {
        for (var round = 0; round < 2; round++)
        {
            // The half day keeps a visit off the edge of a day: the rounds begin at 0.5 and 42.5,
            // and each event's day is added to that.
            var first = round * Round + 0.5;
            ComeBackOn(first + PiggyDay);
            OpenTheBank();
            ComeBackOn(first + StreakDay);
            // The first round ends the streak by a failed level and the second by walking out, so
            // both ways are covered.
            WinAndEndAStreak(byLoss: round == 0);
            ComeBackOn(first + RushDay);
            Assert.False(Shows<PiggyBankButtonController>());
            BakeACake();
            ComeBackOn(first + SummerDay);
            Assert.False(Shows<LevelRushButtonController>());
            CookOnTheBeach(hut: round == 0 ? 33001106 : 33001406);
        }
        // Day 84 and later is a third round. The kitchen's button is there, but the party's is
        // not, and the kitchen gives no currency.
        ComeBackOn(2 * Round + SummerDay + 0.5);
        Assert.True(Shows<UIActivityRestaurantButtonController>());
        Assert.False(Shows<UIBeachPartyActivityButtonController>() || Kitchen.ShouldRewardCurrency());
        Kitchen.GetStorageActivityData().LastPopTime = default;
        Assert.True(Greet("CheckActivityRestaurant"));
        Shoot("ThirdSummer");
        // The visible labels are joined into one string, so the phrase is found in whichever label
        // it stands.
        Assert.DoesNotContain("pays shells", Habits.TopWindow!.Node.GetAllInTree<Label>(hidden: false).Select(static label => label.Text).Aggregate(string.Concat));
    }

    static void OpenTheBank()
    {
        Assert.Equal(0, Piggy.Held);
        Piggy.GetStorageActivityData().IsOpenFirstOldMan = false; // the chain may have come so far
        Assert.True(Greet("CheckAotuOpenPiggyBank"));
        Tap("NextButton");
        Tap("NextButton");
        PlaySeconds(1.2f);
        Assert.Equal(Piggy.Bank.RewardBegin, Piggy.Held);
        Assert.Equal($"{Piggy.Held}", Habits.TopWindow!.Node.FindDeep("HasDiamondText")!.Get<Label>()!.Text);

        Tap("CanNotBuyButton");
        Tap("RetryButton");
        Win(StartLevel(), "PiggyDrop", IsOpen<PiggyBankRewardAniController>);
        // InRange accepts both ends, so 1 is taken off to make the configured upper bound
        // exclusive.
        Assert.InRange(Piggy.Held - Piggy.Bank.RewardBegin, Piggy.Bank.RandomDropDiamond[0], Piggy.Bank.RandomDropDiamond[1] - 1);

        // Far more than the bank may hold. The purchase below must pay exactly RewardUp, so the
        // surplus has to be cut off.
        Piggy.AddRandomDiamondData(1000);
        var (gems, full, cents) = (Player.Gem, Piggy.Bank.RewardUp, Account.RevenueUSDCents);
        ClosePopups();
        Tap("PiggyBankButton/Root");
        Shoot("PiggyFull");
        StoreRun.Buy("BuyButton");
        Assert.Equal((gems + full, cents + 299, "2"), (Player.Gem, Account.RevenueUSDCents, Piggy.GetNowConfigId()));
        Tap("RewardButton");
        Shoot("PiggyHome");
    }

    static StorageCommon Account => StorageManager.Instance.GetStorage<StorageCommon>();

    /// <summary>
    /// Brings the streak from 2 to 3 with one real win, checks the boosts which that gives to the
    /// next level, and then ends it.
    /// </summary>
    static void WinAndEndAStreak(bool byLoss)
    {
        PlayUntil(static () => Streak.IsActivityOpened());
        Assert.Equal(0u, Streak.GetWinLevelContinuousAmount());
        Streak.SetWinLevelContinuousAmount(2);
        Streak.GetStorageActivityData().LastPopTime = default;
        Assert.True(Greet("CheckWinStreak"));
        Assert.False(Streak.CheckActivityNoticePop());
        Tap("PlayerButton");
        Win(StartLevel(), "StreakReached", static () =>
            UIRoot.Instance.mRoot.GetInTree<WinStreakStartUiScheduleController>()?.Part<Label>("Root/ProgressBar/Text").Text == "3/3");

        // Read before the level starts, to prove that the boost of the streak isn't taken from the
        // player's own stock.
        var stock = Player.GetResourceAmount((int)BoostTypeEnum.E_SupperCook);
        OpenNextLevel();
        Shoot("StreakStart");
        // The callback runs when the curtains are gone but the level is still paused, which is
        // when the boost is shown.
        var level = StartLevel(static () =>
        {
            PlayUntil(Shows<WinStreakGameUIController>);
            Shoot("StreakBoost");
        });
        Assert.True(level.LevelResult is { UseSuperCookBoost: true, UseInstantBoost: true, UseDoubleCoinBoost: false, UseAutoServeBoost: false });
        Assert.Equal(stock, Player.GetResourceAmount((int)BoostTypeEnum.E_SupperCook));

        Tap("PauseButton");
        var hasLeft = false;
        // The second callback may run only after the warning is closed, so hasLeft is checked
        // after the tap and not here.
        Assert.True(level.GameUICtr.TryWaringBeforeFailing(null, () => hasLeft = true));
        Tap("MainGroup/CloseButton");
        Assert.True(hasLeft);
        if (byLoss)
            GameEndHelper.ShowGameFailUI(level); // the next try is none of the streak
        else
        {
            LevelExit.ToWorld();
            Settle();
        }
        Assert.Equal(0u, Streak.GetWinLevelContinuousAmount());
    }

    static void BakeACake()
    {
        ClosePopups();
        Assert.Equal((0, 1), (Rush.GetCompletedLevels(), Rush.GetStorageActivityData().Round));
        // Five levels are booked directly, so that the one real win below is the sixth and reaches
        // the prize.
        Rush.GetStorageActivityData().CompleteLevels = 5;
        Tap("LevelRushButton/Root");
        Tap("PlayerButton");
        Tap("LevelRushFloatingObject/Root");
        Tap("TopGroup/CloseButton");
        Shoot("RushStart");
        var gems = Player.Gem;
        Win(StartLevel(), "RushReached", Shows<LevelRushFloatingObjectController>);
        // The gems are there before ClaimButton is tapped: the win pays, not the tap.
        Assert.Equal(gems + 40, Player.Gem);
        Tap("ClaimButton");
        Assert.False(Shows<LevelRushButtonController>());
    }

    static void OpenTheParty()
    {
        ClosePopups();
        Tap("UIBeachPartyActivityButton/Root");
        while (Habits.TopWindow is not UIBeachPartyActivityMainUIController)
            Habits.TopWindow!.Close(); // its sale
    }

    static void CookOnTheBeach(int hut)
    {
        ClosePopups();
        Assert.Equal((LevelIds.Of(5, 1), 0), (Kitchen.GetLevelId(), Kitchen.GetTotalCurrencyNum()));
        var price = Beach.GetBuildingsStatus()[0].m_BuildingPrice;
        // A won level brings 5 shells, so this leaves the total exactly at the price of the first
        // hut after one win.
        Kitchen.SaveCurrencyNum(price - 5);
        Player.SetResourceAmount((int)BoostTypeEnum.E_SupperCook, 3, true);
        Shoot("SummerHome");
        Tap("UIActivityRestaurantButton/Root");
        PlaySeconds(0.8f);
        Tap("Boost1");
        var (energy, level) = (Player.SpinEnergy, StartLevel());
        level.WorldMapConfig!.ReduceMultiplier = 0; // for restaurants that the player has outgrown; this is none
        Win(level, "SummerWon");
        Tap("CommonGetReward/Button");
        Assert.Equal((LevelIds.Of(5, 2), price), (Kitchen.GetLevelId(), Kitchen.GetTotalCurrencyNum()));
        // Three in stock, one spent through Boost1, two from the reward: 4.
        Assert.Equal(3 - 1 + 2, Player.GetResourceAmount((int)BoostTypeEnum.E_SupperCook));
        Assert.Equal(energy + level.WorldMapConfig.SpinEnergyReward, Player.SpinEnergy);
        Assert.Empty(Player.StorageCook.ActivityLevelSpinRewardInfoMap);

        OpenTheParty();
        Tap("PreviewButton");
        PlaySeconds(2);
        Shoot("SummerPreview");
        Tap("GoBackButton");
        Assert.True(HomeMap.Map.IsBuildingLock(hut));
        OpenTheParty();
        Tap("ShowButton");
        Shoot("SummerPanorama");
        Tap("TopGroup/CloseButton");
        OpenTheParty();
        Shoot("SummerHuts");
        Tap("ClaimButton");
        PlayUntil(() => !HomeMap.Map.IsBuildingLock(hut));
        Shoot("SummerHut");
        // Claiming a hut doesn't lower the total; shells count up through the whole party.
        Assert.Equal(price, Kitchen.GetTotalCurrencyNum());
    }
}
