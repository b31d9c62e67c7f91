using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Dwellory.Tools;
using static Game.Tests.Samples.LevelEventSamples;

namespace Game.Tests.Activities;

/// <summary>All events are met in two rounds of the calendar, by one player with the right clock and by one with a wrong one.</summary>
public sealed partial class NextRunTests
{
    [Fact]
    public void A_start_with_the_clock_a_round_ahead_changes_nothing_of_the_next_runs()
    {
        var (right, wrong) = (Live(startsAhead: false), Live(startsAhead: true));
        Assert.True(right.Count > 10);
        Assert.All(right, run => Assert.Equal(run.Value, wrong.GetValueOrDefault(run.Key)));
    }

    /// <summary>What the save holds of the runs of the second round, each on its first day.</summary>
    static Dictionary<string, string> Live(bool startsAhead)
    {
        using var player = new Player();
        return player.Live(startsAhead);
    }

    sealed partial class Player : LevelEventGame
    {
        static readonly int[] days =
        [
            CollectionRun.PetalWeek, PiggyDay, StreakDay, CollectionRun.LanternWeek, CollectionRun.CloverChests, CollectionRun.EggHunt,
            RushDay, SummerDay,
        ];

        public Dictionary<string, string> Live(bool startsAhead)
        {
            foreach (var day in days)
            {
                ComeBackOn(day + 0.5);
                if (startsAhead)
                    ComeBackOn(Round + day + 0.5);
                ComeBackOn(day + 0.6);
                if (day == CollectionRun.EggHunt)
                    BuyNest();
            }
            Dictionary<string, string> runs = [];
            foreach (var day in days)
            {
                ComeBackOn(Round + day + 0.5);
                Collect(JsonNode.Parse(StorageManager.Instance.ToJson())!, $"day {day}", runs);
                if (day == CollectionRun.CloverChests)
                    runs["clovers"] = $"{GreenbackTreasureModel.Instance.GetGreenbackAmount()}";
            }
            return runs;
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
