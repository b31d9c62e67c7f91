/*
 * Checks how wins and losses move the player's tier and how a losing streak makes the next try
 * easier. TimelineManager keeps both numbers in one stored state per restaurant, and the tests
 * write that state directly. OnGameFinish updates it after a result, and a later ResetByGame or
 * StartCollection.Init reads it to adjust the level. FailCount therefore has to be set before the
 * level is reset or initialised.
 */
using Dwellory.Tools;

namespace Game.Tests.Cooking;

public sealed class DifficultyTests : KitchenGame
{
    static TimelineManager Difficulty => TimelineManager.Instance;
    /// <summary>
    /// The live state of restaurant 1, to which the levels used here belong. FailCount is a signed
    /// streak: above zero it counts losses, below zero wins.
    /// </summary>
    static StorageTimelineState State => Difficulty.getStorageTimelineState(1);

    [Fact]
    public void The_player_s_tier_follows_wins_and_losses()
    {
        Enter(1);
        // The wins needed to leave each tier, beginning with tier 1. Five wins from tier 1 use two
        // to reach tier 2 and three more to reach tier 3, with the streak back at 0. A loss at
        // tier 2 with streak -1 gives tier 1 and streak 1, and five losses from tier 4 stop at
        // tier 1.
        Config.Common.DynamicTimelineConfig.PlayerTierIncControl = [2, 3, 3, 9];
        // Tier and streak before, results, tier and streak after. A lower letter is a win with a boost.
        foreach (var (tier, streak, results, tierAfter, streakAfter) in ((int, int, string, int, int)[])
                 [(1, 0, "W", 1, -1), (1, 0, "WW", 2, 0), (1, 0, "WWWWW", 3, 0), (1, 0, "w", 1, 0), (3, 2, "w", 3, 0), (4, 0, "LLLLL", 1, 5), (2, -1, "L", 1, 1), (0, 0, "LLW", 0, 0), (0, 0, "LLL", 0, 3)])
        {
            (State.PlayerTier, State.FailCount) = (tier, streak);
            foreach (var result in results)
                Difficulty.OnGameFinish(LevelIds.Of(1, 1), new LevelInfo { LevelResult = result == 'L' ? "fail" : "pass", BoostRespawn = result == 'w' ? 1u : 0 }, 1, []);
            // The results stand on both sides only so that a failing case names itself in the
            // message.
            Assert.Equal((results, tierAfter, streakAfter), (results, State.PlayerTier, State.FailCount));
        }
        // A result with a win rate count of 0 leaves the streak alone.
        State.FailCount = 2;
        Difficulty.OnGameFinish(LevelIds.Of(1, 1), new LevelInfo { LevelResult = "fail" }, winRateCount: 0, []);
        Assert.Equal(2, State.FailCount);
    }

    [Fact]
    public void A_level_s_report_tells_the_tier_that_made_it()
    {
        var result = Enter(9).LevelResult;
        (State.PlayerTier, State.FailCount) = (2, -1);
        // Quitting counts as a loss and lowers the tier from 2 to 1, yet the report must carry the
        // 2 under which the level was made. The tier has to be noted before the loss is applied.
        result.SendEvent(isFromQuit: true);
        Assert.Equal((2u, 1), (GameBIManager.Instance.LevelInfo.LevelDifficulty, State.PlayerTier));
    }

    /// <summary>
    /// One loss can add far more than 1 to the streak when boosts were used. The list given last
    /// names boosts that came as a present, and here they take the sum from 22 down to 20.
    /// </summary>
    [Theory]
    [InlineData(false, 22)]
    [InlineData(true, 20)] // what a win streak gives is no help that was asked for
    public void Who_loses_in_spite_of_help_gets_easier_levels_sooner(bool isGiven, int losses)
    {
        Enter(1);
        var help = new LevelInfo
        {
            LevelResult = "fail", LevelMode = nameof(GamePassTypeEnum.E_Coin),
            BoostInstanctCook = 1, BoostNoBurn = 1, BoostAutoServe = 1, BoostDoubleCoins = 1,
            BoostRespawn = 10, BoostMoreCustomer = 10, BoostMoreCustomerAd = 10, BoostMoreTime = 10, BoostMoreTimeAd = 10,
        };
        Difficulty.OnGameFinish(LevelIds.Of(1, 1), help, winRateCount: 1, isGiven ? [1, 2, 3, 9] : []);
        Assert.Equal(losses, State.FailCount);
    }

    /// <summary>
    /// Three losses add 3 to the patience of early and late guests, five also bring two more
    /// guests, and further losses add nothing. A patience of 30 becomes 33 and stays 33 when the
    /// level is reset again with the same streak.
    /// </summary>
    [Theory]
    [InlineData(9)]
    [InlineData(14)] // has phases
    public void Each_loss_in_a_row_makes_the_next_try_a_little_easier_and_no_try_adds_to_the_last(int number)
    {
        var level = Enter(number);
        // The config as written, which the adjusted copy is measured against. The last assertion
        // checks that the adjustments never reached it, since otherwise they would pile up from
        // try to try.
        var written = level.MapConfigSet.GetCopyConfig(level.LevelId)!;
        var guests = level.TimelineConfig.Infos.Count;
        var (calm, rush) = (written.GetDynamicPatient(0), written.GetDynamicPatient(guests));
        foreach (var (losses, more, moreGuests) in ((int, int, int)[])[(0, 0, 0), (2, 0, 0), (3, 3, 0), (3, 3, 0), (4, 3, 0), (5, 3, 2), (9, 3, 2)])
        {
            State.FailCount = losses;
            level.ResetByGame([], []);
            Assert.Equal((losses, calm + more, rush + more, guests + moreGuests),
                (losses, level.CopyConfig.GetDynamicPatient(0), level.CopyConfig.GetDynamicPatient(guests), level.TimelineConfig.Infos.Count));
            // Whoever has been home in between finds it as easy.
            StartCollection.Instance.Init(level.LevelId, null);
            Assert.Equal(calm + more, StartCollection.Instance.CopyConfig.GetDynamicPatient(0));
        }
        Assert.Equal((calm, rush), (written.GetDynamicPatient(0), written.GetDynamicPatient(guests)));
    }

    /// <summary>All wish for two chocolate pancakes (C). P is the plain one, M the one with everything, known from level 5 on.</summary>
    [Theory]
    [InlineData(9, GamePassTypeEnum.E_Dish, 0, "CC CC CC CC CC CC CC CC", 11)]
    [InlineData(9, GamePassTypeEnum.E_Happy, 0, "CC CC C CC CC C", 11)]
    [InlineData(9, GamePassTypeEnum.E_Happy, 60, "CC CC C CC CC C", 9.5f)]
    [InlineData(9, GamePassTypeEnum.E_Dish, 60, "CC CC PC PC CC PC", 9.5f)]
    [InlineData(9, GamePassTypeEnum.E_Coin, 60, "CC CC MC MC CC MC", 9.5f)]
    [InlineData(4, GamePassTypeEnum.E_Coin, 60, "CC CC CC CC CC CC", 9.5f)]
    public void Five_losses_in_a_row_bring_what_helps_with_the_goal(int number, GamePassTypeEnum goal, int seconds, string wishes, float gap)
    {
        // A food's letter is found by its distance from 1201, so 1202 gives C. The order of the
        // letters must follow the ids.
        const string Menu = "PCSM"; // from 1201 on
        State.FailCount = 5;
        var level = new CopyConfig { LevelId = LevelIds.Of(1, number), LevelPassType = (int)goal, TimeOut = seconds, WinRateCount = 1 };
        // Six equal guests, so any change comes from the adjustment. Without a time limit the gap
        // grows from 10 to 11, with one it shrinks to 9.5. A dish goal gains two guests or plainer
        // dishes, a goal of likes gets single dishes, and a coin goal gets M, but not in level 4,
        // where it is not known yet.
        var guests = new TimelineConfig { Infos = [.. Enumerable.Range(0, 6).Select(static _ => new TimelineCustomerInfo { Time = 10, Foods = [1202, 1202] })] };
        Difficulty.AdjustLevelConfigAndTimeline(level, guests);
        Assert.Equal(wishes, string.Join(' ', guests.Infos.Select(static guest => string.Concat(guest.Foods.Select(static food => Menu[food - 1201])))));
        Assert.All(guests.Infos, guest => Assert.Equal(gap, guest.Time));
    }

    /// <summary>
    /// Two losses are too few for longer patience or more guests, so a difference in the wishes
    /// comes from mixing alone. Level 8 has the combo goal and must keep its order.
    /// </summary>
    [Theory]
    [InlineData(9, true)]
    [InlineData(8, false)]
    public void A_loss_mixes_the_customers_but_not_those_whom_the_combo_lesson_needs(int number, bool isMixed)
    {
        var level = Enter(number);
        Assert.Equal(isMixed, Wishes(0) != Wishes(2));

        string Wishes(int losses)
        {
            State.FailCount = losses;
            level.ResetByGame([], []);
            return string.Join(' ', level.TimelineConfig.Infos.SelectMany(static guest => guest.Foods));
        }
    }

    /// <summary>
    /// Starting the same level twice must give the same goal and dishes, or a retry would be a
    /// different level. The neighbouring number must give something else.
    /// </summary>
    [Fact]
    public void A_level_that_nobody_has_written_stays_the_same_until_it_is_won()
    {
        Enter(1);
        var made = Make(77);
        Assert.Equal(made, Make(77));
        Assert.NotEqual(made, Make(78));

        static string Make(int number)
        {
            StartCollection.Instance.Init(LevelIds.Of(1, number), null);
            var (level, guests) = (StartCollection.Instance.CopyConfig, StartCollection.Instance.RawTimelineConfig.Infos);
            // A made level also has to be playable: a goal above zero and one to three dishes for
            // every guest.
            Assert.True(level.LevelPassValue > 0 && guests.TrueForAll(static guest => guest.Foods.Count is >= 1 and <= 3));
            return $"{level.LevelPassType} {level.LevelPassValue} {string.Join(' ', guests.SelectMany(static guest => guest.Foods))}";
        }
    }

    /// <summary>
    /// Plays whole levels from the start screen through LevelRun and accepts a level only if it is
    /// won with nothing counted in Lost, so a change to difficulty that makes one of these goals
    /// unreachable shows here with its number.
    /// </summary>
    [Fact]
    public void Levels_of_all_kinds_can_be_won_by_fair_play()
    {
        PlayUntilHome();
        // Combos, against the clock, nothing may burn, nothing may be thrown away, likes, everything at once.
        foreach (var number in (int[])[8, 22, 26, 36, 39, 40])
            Assert.True(LevelRun.Play(LevelIds.Of(1, number)) is { IsWon: true, Lost: 0 }, $"Level {number} was lost.");
    }
}
