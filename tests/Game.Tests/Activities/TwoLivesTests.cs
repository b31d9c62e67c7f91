using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Dwellory.Tools;
using static Game.Tests.Samples.LevelEventSamples;

namespace Game.Tests.Activities;

/// <summary>All events are met in two rounds of the calendar, by one player with the right clock and by one with a wrong one.</summary>
public sealed partial class TwoLivesTests
{
    /// <summary>Clovers in the purse may wait for their run. What neighbours give and take is chance.</summary>
    static readonly string[] mayDiffer = ["/userResourceDic/901", "/userResourceDic/601", "/friendTreeCoins", "/homeNewsCount"];

    static readonly Lazy<Dictionary<string, string>> right = new(static () => Live(daysAhead: 0));

    [Theory]
    [InlineData(Player.Round)]
    [InlineData(100)]
    [InlineData(-7)]
    public void Starts_with_a_wrong_clock_leave_no_trace(int days)
    {
        var wrong = Live(days);
        Assert.True(right.Value.Count > 100);
        Assert.All(right.Value, part => Assert.Equal(part.Value, wrong.GetValueOrDefault(part.Key)));
    }

    /// <summary>What the save holds at the end, and of the runs of the second round also what it held on their first days.</summary>
    static Dictionary<string, string> Live(int daysAhead)
    {
        using var player = new Player();
        return player.Live(daysAhead);
    }

    sealed partial class Player : LevelEventGame
    {
        public new const int Round = LevelEventGame.Round;

        static readonly int[] days =
        [
            CollectionRun.PetalWeek, PiggyDay, StreakDay, CollectionRun.LanternWeek, CollectionRun.CloverChests, CollectionRun.EggHunt,
            RushDay, SummerDay,
        ];

        public Dictionary<string, string> Live(int daysAhead)
        {
            foreach (var day in days)
            {
                ComeBackOn(day + 0.5);
                if (daysAhead != 0)
                    ComeBackOn(day + daysAhead + 0.5);
                ComeBackOn(day + 0.6);
                HandInLeftovers();
                if (day == CollectionRun.EggHunt)
                    BuyNest();
            }
            Dictionary<string, string> save = [];
            foreach (var day in days)
            {
                ComeBackOn(Round + day + 0.5);
                Collect(JsonNode.Parse(StorageManager.Instance.ToJson())!, $"day {day}", save);
                if (day == CollectionRun.CloverChests)
                    save["clovers"] = $"{GreenbackTreasureModel.Instance.GetGreenbackAmount()}";
            }
            foreach (var (field, value) in Standing.Now.Where(static field => !mayDiffer.Contains(field.Key)))
                save[field] = value;
            return save;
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
