/*
 * Checks the rules of the summer kitchen with its beach party, the props rush, the level rush, the
 * streak and the piggy bank by their models' answers. Each test first starts the game on a day of
 * the calendar with ComeBackOn, where fractions are parts of a day, then writes to a model or its
 * saved data, moves the time on and compares what the model reports. The steps of a test share one
 * player and one save, so later numbers build on earlier ones and the order of lines matters.
 */
using static Dwellory.BeachPartyBuildingStatus;
using static Game.Tests.Samples.LevelEventSamples;

namespace Game.Tests.Activities;

/// <summary>The arithmetic of the events, without their windows.</summary>
public sealed class LevelEventRuleTests : LevelEventGame
{
    [Fact]
    public void Huts_are_thresholds_claimed_in_order_and_a_run_keeps_its_section()
    {
        ComeBackOn(SummerDay + 0.5);
        Kitchen.SaveCurrencyNum(96); // of 40, 85 and 300
        // 96 shells reach the thresholds 40 and 85, yet only the first hut is Current: the second
        // stays Locked until the first is claimed.
        Assert.Equal([Current, Locked, Locked], Beach.GetBuildingsStatus().Select(static hut => hut.m_BuildingState));
        // The bar goes by the shells and not by what is claimed. The first two huts fill 0.2 and
        // 0.4, and the third adds 0.4 times the part of its own way that is done: 96 - 85 = 11 of
        // 300 - 85 = 215, so about 0.620.
        Assert.Equal(0.2 + 0.4 + 0.4 * 11 / 215, Beach.GetExpProgressValue(), 3);
        Beach.AwardBuilding(33001106);
        Play(2);
        Assert.Equal([Got, Current, Locked], Beach.GetBuildingsStatus().Select(static hut => hut.m_BuildingState));
        Beach.AwardBuilding(33001206);
        // The third hut stays Locked after the second is claimed, because 96 is less than 300.
        Assert.Equal([Got, Got, Locked], Beach.GetBuildingsStatus().Select(static hut => hut.m_BuildingState));

        BuffModel.Instance.AddBuff(BuffModel.BuffType.Buff_BeachParty_Double, 60_000);
        Kitchen.PassLevel(LevelIds.Of(5, 4));
        Kitchen.PassLevel(LevelIds.Of(5, 2));
        // Two wins under the double buff bring 10 shells each, so 96 becomes 116. Passing level 2
        // after level 4 does not set the run back: level 5 is still the next one.
        Assert.Equal((116, LevelIds.Of(5, 5), 1), (Kitchen.GetTotalCurrencyNum(), Kitchen.GetLevelId(), Beach.GetSectionId()));
        // The equipment grows no further between level 30 and level 500.
        Assert.Equal(Kitchen.GetAreaLevelDict(LevelIds.Of(5, 30)), Kitchen.GetAreaLevelDict(LevelIds.Of(5, 500)));
        var (first, late) = (Enter(1), Enter(30)); // the kitchen gets better by itself
        Assert.NotEqual(first.AreaLevels, late.AreaLevels);
        Assert.NotEqual(first.FoodLevels, late.FoodLevels);

        BuffModel.Instance.AddBuff(BuffModel.BuffType.Buff_BeachParty_Triple, 60_000);
        var both = Kitchen.GetRewardCurrencyNum();
        BuffModel.Instance.RemoveBuff(BuffModel.BuffType.Buff_BeachParty_Double);
        // Buffs add up and do not multiply. Triple alone makes 15 of a base of 5; with double as
        // well it is 5 * (1 + 1 + 2) = 20, not 30.
        Assert.Equal((20, 15), (both, Kitchen.GetRewardCurrencyNum()));

        // Who has all huts is invited no more.
        Beach.CurrConfig!.BuildingIdList.ForEach(static hut => Beach.AwardBuilding(hut));
        (Beach.GetActivityStorageData().LastPopTime, Kitchen.GetStorageActivityData().LastPopTime) = (default, default);
        Assert.Equal((false, false), (Greet("CheckBeachPartyActivity"), Greet("CheckActivityRestaurant")));

        static LevelCollection Enter(int number) => new(LevelIds.Of(5, number), [], EActivityType.OPS_EVENT_TYPE_EXTERNAL_RESTAURANT, []);
    }

    [Fact]
    public void The_props_rush_counts_only_its_boost_and_each_day_begins_anew()
    {
        ComeBackOn(SummerDay + 0.5);
        WinWith(BoostTypeEnum.E_InstantCook);
        // The rush wants E_SupperCook at this time, so a win with another boost leaves nothing to
        // claim.
        Assert.False(Props.CheckClaimReward(null));
        WinWith(BoostTypeEnum.E_SupperCook, BoostTypeEnum.E_DoubleProfit);
        WinWith(BoostTypeEnum.E_SupperCook);
        WinWith(BoostTypeEnum.E_SupperCook);
        // Three wins with the right boost have been reported, but the progress stops at the target
        // of 1, and the section does not move on by itself.
        Assert.Equal((0, 1f, "1/1"), (Props.SectionId, Props.GetTargetProgress(), Props.GetTargetProgressString()));
        Assert.Single(Dues.Of<RewardDue>());
        // The reward already waits among the dues, so the call returns false. The section goes
        // from 0 to 1 all the same, as the next line shows; false does not mean that nothing was
        // changed.
        Assert.False(Props.CheckClaimReward(null));
        Assert.Equal((1, 0f, "0/1"), (Props.SectionId, Props.GetTargetProgress(), Props.GetTargetProgressString()));

        // What was earned is paid on the next day, too.
        var reward = Props.GetActiveConfig()!.GetSectionReward(0)!;
        var before = Player.GetResourceAmount(reward.m_ResourceId);
        ComeBackOn(SummerDay + 1.2);
        Tap("CommonGetReward/Button");
        Assert.Equal(before + reward.m_Amount, Player.GetResourceAmount(reward.m_ResourceId));

        // The wanted boost changes with the day. At 0.75 of a day six hours are left until the
        // next change, and each day starts at section 0 without progress.
        foreach (var (day, boost) in new[] { (1, 3), (2, 2), (3, 1) })
        {
            SkipTo(SummerDay + day + 0.75);
            Assert.Equal((boost, 0, 0f), (Props.Target!.m_ResourceId, Props.SectionId, Props.GetTargetProgress()));
            Assert.Equal(6, Props.GetRefreshLeftTime() / 3_600_000.0, 1);
        }

        // An earlier version has counted this section, but not paid it.
        reward = Props.Reward!;
        before = Player.GetResourceAmount(reward.m_ResourceId);
        // Writing the amount into the save goes round AddPropsProgress, so no due exists. Here the
        // first claim pays at once and returns true, and the second finds an unfinished section.
        Player.StorageCook.PropsRushActivity[Props.StorageKey].PropAmount = Props.Target!.m_Amount;
        Assert.Equal((true, false), (Props.CheckClaimReward(null), Props.CheckClaimReward(null)));
        Assert.Equal((1, before + reward.m_Amount), (Props.SectionId, Player.GetResourceAmount(reward.m_ResourceId)));

        // Who has a day's last prize waits for the next day.
        var wins = 0;
        // The claim belongs in the loop because it moves the section on; without it Target would
        // stay the same. The limit of 9 makes a rush that never runs out fail the count below
        // instead of looping forever.
        for (; Props.Target is { } target && wins < 9; Props.CheckClaimReward(null), wins++)
            WinWith((BoostTypeEnum)target.m_ResourceId);
        Assert.Equal((1 + 3, false), (wins, Props.IsActivityOpened()));
        SkipTo(SummerDay + 4.75);
        Assert.True(Props.IsActivityOpened());

        // Gives the model a finished level directly, without playing one.
        static void WinWith(params BoostTypeEnum[] boosts) => Props.AddPropsProgress(
            new LevelResult(new LevelCollection(LevelIds.Of(5, 1), [.. boosts], EActivityType.OPS_EVENT_TYPE_EXTERNAL_RESTAURANT, [])));
    }

    [Fact]
    public void Rush_cycles_turn_at_three_at_night_and_pay_the_tiers_in_turn()
    {
        ComeBackOn(RushDay + 0.01);
        foreach (var diamonds in new[] { 40, 50, 60 })
        {
            Assert.Equal(diamonds, Rush.GetProceeds()![0].m_Amount);
            // 11 is more than the 6 levels that are needed; the progress must stop at 1 and the
            // text at 6/6.
            Rush.GetStorageActivityData().CompleteLevels = 11;
            Assert.Equal((1f, "6/6"), (Rush.GetTargetProgress(), Rush.GetTargetProgressString()));
            Assert.True(Rush.CheckClaimReward(null));
            var turn = DateTime.UnixEpoch.AddMilliseconds(Rush.GetNextResetTimeStamp());
            Assert.Equal(TimeSpan.FromHours(3), turn.ToLocalTime().TimeOfDay);
            // Stops four seconds before the turn. After three seconds of play the claimed rush is
            // still closed, and after four more the turn is past and the next tier is open.
            Server.Skip(turn - Server.Now - TimeSpan.FromSeconds(4));
            APIManager.Instance.HeartBeat();
            PlaySeconds(3);
            Assert.False(Rush.IsActivityOpened());
            PlaySeconds(4);
            Assert.True(Rush.IsActivityOpened());
        }
        LevelPassGuideModel.Instance.OnCompleteLevel(1, LevelPassGuideModel.Track.OpenLevelId);
        // The third turn has just opened the rush again, so it is the start of the level pass that
        // closes it.
        Assert.Equal((true, false), (LevelPassGuideModel.Instance.IsRunning, Rush.IsActivityOpened()));
    }

    [Fact]
    public void A_rush_lasts_three_days_and_begins_anew_when_it_was_not_won()
    {
        ComeBackOn(RushDay + 0.1);
        Rush.CompleteLevel();
        // The round began at 0.1, so its three days are over at 3.1. The two checks, at 2.9 and
        // 3.2, lie on either side of that.
        SkipTo(RushDay + 2.9);
        PlaySeconds(1.2f);
        Assert.Equal((true, 1), (Rush.IsActivityOpened(), Rush.GetCompletedLevels()));
        SkipTo(RushDay + 3.2);
        PlaySeconds(1.2f);
        Assert.Equal((true, 0, 2), (Rush.IsActivityOpened(), Rush.GetCompletedLevels(), Rush.GetStorageActivityData().Round));
    }

    [Fact]
    public void A_streak_gives_nothing_in_the_summer_kitchen_and_is_lost_with_a_game_closed_in_mid_level()
    {
        ComeBackOn(StreakDay + 0.5);
        PlayUntil(static () => Streak.IsActivityOpened());
        Streak.SetWinLevelContinuousAmount(3);
        Streak.SaveCurrentWinCount();
        Assert.Equal([1, 3], Streak.GetActivedBuffs(EActivityType.NONE));
        Assert.Empty(Streak.GetActivedBuffs(EActivityType.OPS_EVENT_TYPE_EXTERNAL_RESTAURANT));
        // The game comes back with no level result given since the count was saved, so the streak
        // is gone although the event is still open.
        ComeBackOn(StreakDay + 0.6);
        Assert.Equal((true, 0f), (Streak.IsActivityOpened(), Streak.GetActivedPercent()));
    }

    [Fact]
    public void A_bank_takes_what_fits_and_its_period_ends_with_the_run()
    {
        ComeBackOn(PiggyDay + 6.5);
        Assert.Equal(0, Piggy.DropForLevel(LevelIds.Of(1, 10)));
        // 299 diamonds are not yet worth a reward. With 200 more the bank holds 499, so only one
        // of the next drop fits and the level after it gives none. The tuple is evaluated from
        // left to right, so the 500 is read after both drops.
        Piggy.AddRandomDiamondData(299);
        Assert.Equal(0, Piggy.GetRewardDiamondNumber());
        Piggy.AddRandomDiamondData(200);
        Assert.Equal((1, 0, 500),
            (Piggy.DropForLevel(LevelIds.Of(1, 11)), Piggy.DropForLevel(LevelIds.Of(1, 12)), Piggy.GetRewardDiamondNumber()));
        Assert.Equal((long)Piggy.EndTime, Piggy.GetOneData().EndTimestamp);
        // A single diamond already shows 0.07. 75 is halfway from 50 to 100 and so halfway from
        // 0.6 to 1, which is 0.8. An empty bank stays at 0 even if its lower mark is 0 too.
        foreach (var (held, down, bar) in new[] { (0, 50, 0), (1, 50, 0.07), (5, 5, 0.07), (50, 50, 0.6), (75, 50, 0.8), (0, 0, 0) })
            Assert.Equal(bar, PiggyBankMainUIController.BarValue(held, down, 100), 3);
        Assert.All(Piggy.GetPiggyBankActivityConfigs(), static bank => Assert.Equal(
            [new(ConstDefine.RESOURCE_GEM_ID, bank.RewardUp)], Piggy.FindGoods(new() { Id = bank.ShopItemId })!.Lines));
        List<string> banks = [];
        // Stepping past the last bank ends IsShown. The limit of 3 keeps the loop finite if it
        // should not.
        for (; Piggy.IsShown() && banks.Count < 3; Piggy.SelectNextConfigId())
            banks.Add(Piggy.GetNowConfigId());
        Assert.Equal(["1", "2"], banks);
    }
}
