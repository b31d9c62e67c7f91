using Dwellory.Tables;
using static Dwellory.Tables.CollectionActivityLists;

namespace Dwellory.Content.Tables;

/// <param name="Turns">The spins, each as often as it was bet.</param>
/// <param name="Wins">The cooking levels won.</param>
sealed record PlayedWeek(int Spins, int Turns, int Wins);

/// <summary>What a row of an event promises.</summary>
/// <param name="Won">How many of the prizes somebody wins who plays so much.</param>
sealed record EventPrizes(object Row, int Count, Func<PlayedWeek, Random, int> Won);

/// <summary>Plays the live events through by their tables: what a week of play brings, and which prizes that buys.</summary>
sealed class PrizeCounter(TableBook book)
{
    const int Visit = 3, Steal = 4, DaysOfWeek = 7, Ten = 10;
    const float Day = 86_400;

    readonly Dictionary<int, int> sets = book.Rows<FragementConfig>().ToDictionary(static piece => piece.Id, static piece => piece.UpperLimit);
    readonly List<WheelSlotConfig> wheel = [.. book.Rows<WheelSlotConfig>().GroupBy(static slot => slot.Slot).Select(static slot => slot.Last())];

    public IEnumerable<EventPrizes> All =>
    [
        .. Of<SpringChallengeConfig>(static row => row.FragmentIds.Count, Arbours),
        .. Of<LanternFestivalConfig>(static row => row.Steps().Length - 1, (row, week, _) =>
            Affordable(row.Steps().SkipLast(1).Select(static step => step.Require), Collected(row, week.Spins))),
        .. Of<EasterChallengeConfig>(static row => Pairs(row.GoodsList).Count, (row, week, _) =>
            Affordable(Pairs(row.GoodsList).Select(static nest => nest.Item2), row.FreeGivingEgg + Dropped(row, week.Turns))),
        .. Of<GreenbackTreasureConfig>(static row => Pieces(row).Count, Tents),
        .. Of<BeachPartyActivityConfig>(static row => row.BuildingPriceList.Count, (row, week, _) =>
            row.BuildingPriceList.Count(price => price <= week.Wins * book.Rows<ActivityRestaurantConfig>().Max(static kitchen => kitchen.CurrencyNum))),
        .. Of<PropsRushConfig>(static row => row.m_SectionPropsDict.Count, static (row, week, _) =>
            Affordable(row.m_SectionPropsDict.Values.Select(static section => section.m_Amount), WinsIn(week, Day))),
        .. Of<LevelRushConfig>(static _ => 1, static (row, week, _) => WinsIn(week, row.TimeLimit) >= row.LevelTarget ? 1 : 0),
    ];

    IEnumerable<EventPrizes> Of<T>(Func<T, int> count, Func<T, PlayedWeek, Random, int> won) where T : notnull =>
        book.Rows<T>().Select(row => new EventPrizes(row, count(row), (week, chance) => won(row, week, chance)));

    static float WinsIn(PlayedWeek week, float seconds) => week.Wins * seconds / (DaysOfWeek * Day);

    /// <summary>For so many prices, one after the other, that which is held suffices.</summary>
    static int Affordable(IEnumerable<int> prices, double held) => prices.TakeWhile(price => (held -= price) >= 0).Count();

    // ---- what the wheel brings

    double OddsOf(int type) => wheel.Where(slot => slot.Type == type).Sum(static slot => slot.Odds) / 100.0;

    /// <summary>From visits and steals.</summary>
    double Collected(StepCollectionConfig row, int spins)
    {
        var last = book.Rows<VisitBoxConfig>().GroupBy(static box => box.Box).MaxBy(static box => box.Key)!.ToList();
        var perfect = last.Where(static box => box.ItemId != 0).Sum(static box => box.Odds) / (double)last.Sum(static box => box.Odds);
        return spins * (OddsOf(Visit) * double.Lerp(row.Visit, row.Visitperfect, perfect) + OddsOf(Steal) * row.Steal);
    }

    /// <summary>From the slots on which a currency lies.</summary>
    double Dropped(SlotDropConfig row, int turns)
    {
        var twice = Pairs(row.DoubleDropTime).Sum(static time => time.Item2 - time.Item1) / (DaysOfWeek * Day);
        return turns * (1 + twice) * Ranges(row.SpinSlot).Sum(drop =>
            wheel.Find(slot => slot.Slot == drop.Id)!.Odds / 100.0 * (drop.Min + MostIn(drop)) / 2);
    }

    // ---- chests

    /// <summary>Petal Week: each chest holds pieces of an arbour, diamonds or coins; every so many hold pieces for sure.</summary>
    int Arbours(SpringChallengeConfig row, PlayedWeek week, Random chance)
    {
        var missing = row.FragmentIds.ConvertAll(piece => sets[piece]);
        var petals = Collected(row, week.Turns);
        for (var chest = 0; (petals -= OrLast(row.ChestPrice, chest)) >= 0 && missing.Exists(static left => left > 0); chest++)
        {
            var (rewards, weights) = OrLast(row.ChestTexts(), chest);
            var hasPieces = (chest + 1) % row.BasicRewardInterval == 0;
            var odds = Numbers(weights).Select((weight, i) => i < missing.Count ? missing[i] > 0 ? weight : 0 : hasPieces ? 0 : weight);
            if (Draw([.. odds], chance) is var drawn && drawn < missing.Count && Ranges(rewards)[drawn] is var line)
                missing[drawn] -= chance.Next(line.Min, MostIn(line) + 1);
        }
        return missing.Count(static left => left <= 0);
    }

    static List<int> Pieces(GreenbackTreasureConfig row) =>
        [.. Numbers(row.Rarity1List), .. Numbers(row.Rarity2List), .. Numbers(row.Rarity3List)];

    /// <summary>Clover Chests: opened by tens, which hold a purple piece for sure. A piece too many turns back into clovers.</summary>
    int Tents(GreenbackTreasureConfig row, PlayedWeek week, Random chance)
    {
        var (pieces, purple, golden) = (Pieces(row), Numbers(row.Rarity2List), Numbers(row.Rarity3List));
        var missing = pieces.ToDictionary(static piece => piece, piece => sets[piece]);
        List<int> items = [.. pieces, .. Ranges(row.LoopRewardList).Select(static item => item.Id)];
        var odds = items.ConvertAll(item => book.Rows<GreenbackTreasureWeightConfig>().First(other => other.Id == item).Weight);
        var (clovers, opened) = (row.FreeCurrency + Dropped(row, week.Turns), 0);

        for (var day = 0; day < DaysOfWeek; day++)
            Open(items[Draw(odds, chance)]);
        while (clovers >= Math.Min(row.OncePrice, row.TenTimesPrice))
        {
            var isTen = clovers >= row.TenTimesPrice;
            clovers -= isTen ? row.TenTimesPrice : row.OncePrice;
            for (var chest = 1; chest < (isTen ? Ten : 2); chest++)
                Open(items[Draw(odds, chance)]);
            if (isTen)
                Open(purple[chance.Next(purple.Length)]);
        }
        // A piece that is paid for many chests stands for its whole building.
        foreach (var (target, reward) in row.ProgressSteps())
            if (opened >= target && missing.ContainsKey(reward.m_ResourceId))
                missing[reward.m_ResourceId] = 0;
        return missing.Values.Count(static left => left <= 0);

        void Open(int item)
        {
            opened++;
            if (!missing.TryGetValue(item, out var left))
                return;
            if (left > 0)
                missing[item]--;
            else
                clovers += (int)(golden.Contains(item) ? row.fragment2GreenbackGolden
                    : purple.Contains(item) ? row.Fragment2GreenbackPurple : row.Fragment2GreenbackBlue);
        }
    }

    /// <summary>The entry that chance picks; behind the last one when none has any weight.</summary>
    static int Draw(List<int> weights, Random chance)
    {
        var roll = chance.Next(weights.Sum());
        return weights.TakeWhile(weight => (roll -= weight) >= 0).Count();
    }

    /// <summary>The most itself is never drawn, unless it is the least, too.</summary>
    static int MostIn((int Id, int Min, int Max) line) => Math.Max(line.Min, line.Max - 1);
}
