using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Dwellory.Tools;
using static Game.Tests.Samples.LevelEventSamples;

namespace Game.Tests.Activities;

/// <summary>All events are met in two rounds of the calendar, by one player with the right clock and by one with a wrong one.</summary>
public sealed partial class TwoLivesTests
{
    /// <summary>
    /// Clovers in the purse may wait for their run. What neighbours give and take is chance, as are the store's deals of a day. A party
    /// binds its section when it is first opened. The end of free energy is kept for older versions.
    /// </summary>
    static readonly string[] mayDiffer =
    [
        "/userResourceDic/901", "/userResourceDic/601", "/friendTreeCoins", "/homeNewsCount", "/storeData/dailySaleData",
        "/storeData/dailySalePurchaseData", "/activityRestaurantRun", "/beachPartyActivity/sectionData/Activity_beachparty0",
        "/unlimitEnergyEndUTCTimeInSeconds",
    ];

    static readonly Lazy<Dictionary<string, string>> right = new(static () => Live(daysAhead: 0));

    [Theory]
    [InlineData(OnePlayer.Round)]
    [InlineData(3)]
    [InlineData(10)]
    [InlineData(-7)]
    [InlineData(-2 / 24.0)]
    public void Starts_with_a_wrong_clock_leave_no_trace(double days)
    {
        var wrong = Live(days);
        Assert.True(right.Value.Count > 1000);
        var faults = right.Value.Where(part => wrong.GetValueOrDefault(part.Key) != part.Value)
            .Select(part => $"{part.Key} is {wrong.GetValueOrDefault(part.Key, "missing")} and not {part.Value}").ToList();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>
    /// What the save holds after each return to the right clock and at the end, and of the runs of the second round also what it held
    /// on their first days.
    /// </summary>
    static Dictionary<string, string> Live(double daysAhead)
    {
        using var player = new OnePlayer();
        return player.Live(daysAhead);
    }

    sealed partial class OnePlayer : LevelEventGame
    {
        public new const int Round = LevelEventGame.Round;

        static readonly JobType[] paidByTime = [JobType.Buff_Flower_Double, JobType.SpinSpecialGift, JobType.FriendTreeSpecialGift],
            endsWithEvent = [JobType.Buff_BeachParty_Triple, JobType.StoreActivity_BUY_GET_FREE];

        static readonly int[] days =
        [
            CollectionRun.PetalWeek, PiggyDay, StreakDay, CollectionRun.LanternWeek, CollectionRun.CloverChests, CollectionRun.EggHunt,
            RushDay, SummerDay,
        ];

        public Dictionary<string, string> Live(double daysAhead)
        {
            Dictionary<string, string> save = [];
            foreach (var day in days)
            {
                var leavesBox = day == CollectionRun.CloverChests;
                if (leavesBox)
                {
                    ComeBackOn(day - 0.52); // the day before ended half an hour ago
                    LookAround();
                }
                ComeBackOn(day + 0.5);
                Advance(leavesBox);
                Jump(daysAhead, static () => { });
                Read($"after a moment on day {day}: ", save);
                Jump(daysAhead, PayByTime);
                Read($"paid by a wrong clock on day {day}: ", save);
                if (daysAhead != 0)
                {
                    ComeBackOn(day + daysAhead + 0.5);
                    LookAround();
                }
                ComeBackOn(day + (leavesBox ? 1.6 : 0.6));
                LookAround();
                Read($"back on day {day}: ", save);
                HandInLeftovers();
                if (day == CollectionRun.EggHunt)
                    BuyNest();
            }
            foreach (var day in days)
            {
                ComeBackOn(Round + day + 0.5);
                LookAround();
                Collect(JsonNode.Parse(StorageManager.Instance.ToJson())!, $"day {day}", save);
                if (day == CollectionRun.CloverChests)
                    save["clovers"] = $"{GreenbackTreasureModel.Instance.GetGreenbackAmount()}";
            }
            Read("at the end: ", save);
            return save;
        }

        /// <summary>The clock is wrong for twenty seconds of the running game, in which the player does something.</summary>
        void Jump(double days, Action deed)
        {
            Server.SetClock(TimeSpan.FromDays(days));
            PlaySeconds(10);
            deed();
            PlaySeconds(10);
            Server.SetClock(TimeSpan.FromDays(-days));
            PlaySeconds(2);
        }

        /// <summary>The player pays for a day of all that is sold by time.</summary>
        static void PayByTime()
        {
            foreach (var job in paidByTime)
                JobModule.Instance.UpdateJob(job, TimeSpan.MillisecondsPerDay);
            EnergyModel.Instance.SetEnergyUnlimitedTimeDirectly(TimeSpan.MillisecondsPerDay);
        }

        static void Read(string when, Dictionary<string, string> save)
        {
            foreach (var (field, value) in Standing.Now)
                if (!mayDiffer.Contains(field) && !field.StartsWith("/otherPeriods"))
                    save[when + field] = value;
            foreach (var job in paidByTime.Concat(endsWithEvent))
                save[$"{when}{job}"] = $"{JobModule.Instance.GetJob(job)?.IsRuning()}";
            save[when + "free energy"] = $"{EnergyModel.Instance.IsEnergyUnlimited()}";
        }

        /// <summary>The player comes a little further in all that runs, and pays for more time.</summary>
        static void Advance(bool leavesBox)
        {
            PayByTime();
            foreach (var job in endsWithEvent)
                JobModule.Instance.UpdateJob(job, TimeSpan.MillisecondsPerDay);
            SpringChallengeModel.Instance.CollectItem(2, default, "");
            LanternFestivalModel.Instance.CollectItem(2, default, "");
            if (EasterChallengeModel.Instance.IsActivityOpened())
                EasterChallengeModel.Instance.GetStorageActivityData().EggCount += 7;
            if (GreenbackTreasureModel.Instance.IsActivityOpened())
                GreenbackTreasureModel.Instance.GetStorageActivityData().OpenChestTimes += 2;
            Rush.CompleteLevel();
            if (Streak.IsActivityOpened())
                Streak.SetWinLevelContinuousAmount(2);
            if (Piggy.IsActivityOpened())
                Piggy.AddRandomDiamondData(20);
            if (Props.IsActivityOpened())
                Player.StorageCook.PropsRushActivity[Props.StorageKey].PropAmount++;
            if (Kitchen.IsActivityOpened())
                Kitchen.SaveCurrencyNum(12);
            var tasks = GameMain.App.DailyTaskManager;
            var saved = tasks.GetDailyTaskStorage();
            saved.IsClamedFinalRedard = true; // the box that was left is taken
            tasks.CheckData();
            (saved.IsClamedFinalRedard, saved.TodayCompeleteCount) = (false, leavesBox ? DailyTaskManager.MAX_FINISH_NUM : 3);
        }

        /// <summary>Windows begin anew what is over when they are opened or closed.</summary>
        static void LookAround()
        {
            GameMain.App.DailyTaskManager.CheckData();
            SpringChallengeModel.Instance.GetActivityStorageData();
            if (Piggy.IsShown() && Piggy.PeriodLeft <= 0)
            {
                Piggy.CheckActivityEndTimeOut();
                Piggy.RefreshNowPiggyBank();
            }
            PlaySeconds(2);
        }

        /// <summary>On its last day an event takes back what is left of its currency.</summary>
        static void HandInLeftovers()
        {
            if (SpringChallengeModel.Instance.IsActivityInReward())
                SpringChallengeModel.Instance.ClaimGemRewardOnActivityEnd();
            if (GreenbackTreasureModel.Instance.CanClaimGemReward())
                GreenbackTreasureModel.Instance.ClaimGemRewardOnActivityEnd();
        }

        static void BuyNest()
        {
            var hunt = EasterChallengeModel.Instance;
            var nest = hunt.GetLockedBuildingCells()[0];
            hunt.GetStorageActivityData().EggCount += nest.m_BuildingPrice;
            hunt.BuyActivityBuilding(nest);
            GameMain.App.DecorationMgr.RewardBuilding(nest.m_BuildingId, autoBuild: true);
        }

        /// <summary>Finds all that is kept by run, wherever it lies. Times are told in minutes.</summary>
        static void Collect(JsonNode node, string path, Dictionary<string, string> runs)
        {
            if (node is not JsonObject parts)
                return;
            foreach (var (name, part) in parts)
                if (SecondRound().IsMatch(name))
                    runs[$"{path}/{name}"] = Time().Replace(
                        part?.ToJsonString() ?? "", static time => $"{long.Parse(time.Groups[1].Value) / 60_000}");
                else if (part is not null)
                    Collect(part, $"{path}/{name}", runs);
        }

        [GeneratedRegex("^Activity_[a-z]+1$")]
        private static partial Regex SecondRound();

        /// <summary>Milliseconds since 1970, and how long it lasts from then on.</summary>
        [GeneratedRegex(@"(\d{13})(,\d+)*")]
        private static partial Regex Time();
    }
}
