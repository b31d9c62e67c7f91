/*
 * Checks the rows of four collection activities and gathers what those rows can pay. Check and
 * Rewards both go through Read, which turns an InvalidDataException from a row into a report and
 * goes on with the next row. Check guards what PrizeCounter takes for granted when it plays the
 * same tables: lists in a fixed order, slots that the wheel has, and weights for what is drawn.
 */
using Dwellory.Tables;
using static Dwellory.Tables.CollectionActivityLists;

namespace Dwellory.Content.Tables;

/// <summary>The lists of the collection activities can be read, name what exists, and can be played to their end.</summary>
sealed class CollectionActivityLaws(TableBook book) : Laws(book)
{
    /// <summary>All that their readable rows can pay.</summary>
    public static List<(object Row, List<Proceeds> Reward)> Rewards(TableBook book)
    {
        List<(object, List<Proceeds>)> rewards = [];
        Add<SpringChallengeConfig>(static row => row.ChestTexts().SelectMany(chest => Least(chest.Reward)));
        Add<LanternFestivalConfig>(static row => row.Steps().SelectMany(step => new[] { step.Reward, step.Extra }));
        Add<EasterChallengeConfig>(static row => row.GiftBoxes().SelectMany(box => box.Rewards));
        Add<GreenbackTreasureConfig>(static row =>
        [
            new(row.CurrencyId, 1), .. Least(row.LoopRewardList), .. row.ProgressSteps().Select(step => step.Reward),
        ]);
        return rewards;

        // The rewards are gathered completely before the row is added, so a row with an unreadable
        // list is reported by Read and left out whole.
        void Add<T>(Func<T, IEnumerable<Proceeds>> rewardOf) where T : notnull =>
            Read<T>(book, row => rewards.Add((row, [.. rewardOf(row).Distinct()])));

        // Takes the lower end of each range, what a draw surely gives: a line of 5 to 10 counts as
        // 5.
        static IEnumerable<Proceeds> Least(string text) => Ranges(text).Select(static range => new Proceeds(range.Id, range.Min));
    }

    public override void Check()
    {
        Read<SpringChallengeConfig>(Book, CheckChests);
        Read<LanternFestivalConfig>(
            Book, static row => Demand(row.Steps().All(step => step.Require > 0), "A step asks for no lanterns."));
        Read<EasterChallengeConfig>(Book, CheckEggs);
        Read<GreenbackTreasureConfig>(Book, CheckBoxes);
    }

    static void Read<T>(TableBook book, Action<T> read) where T : notnull
    {
        foreach (var row in book.Rows<T>())
            try
            {
                read(row);
            }
            catch (InvalidDataException fault)
            {
                book.Report(row, fault.Message, "The comment above the table tells how its lists are written.");
            }
    }

    void CheckChests(SpringChallengeConfig row)
    {
        row.CheckChests();
        MustBeFragments(row, row.FragmentIds);
        // PrizeCounter.Arbours uses the place of the drawn weight as the place of the piece, too,
        // and so relies on this order. With three fragments, places 0 to 2 are pieces, 3 is
        // diamonds and 4 is building coins.
        int[] order = [.. row.FragmentIds, ConstDefine.RESOURCE_GEM_ID, ConstDefine.RESOURCE_BUILDING_COIN_ID];
        foreach (var (reward, weight) in row.ChestTexts())
        {
            Demand(Ranges(reward).Select(static line => line.Id).SequenceEqual(order),
                $"\"{reward}\" is not in the order of FragmentIds.");
            Demand(Numbers(weight).Sum() == 100, $"The weights {weight} don't make 100.");
        }
    }

    void CheckEggs(EasterChallengeConfig row)
    {
        CheckDrops(row);
        var (goods, buildings) = (Pairs(row.GoodsList), ById<DecorationBuildingConfig>(building => building.BuildingId));
        foreach (var (building, _) in goods)
            MustExist(row, buildings, building, "building");
        MustExist(row, ById<StoryConfig>(story => story.Id), row.FinishStoryId, "story");
        // A purchase opens one box at most.
        int[] targets = [0, .. row.GiftBoxes().Select(static box => box.Target), goods.Count + 1];
        Demand(targets.Zip(targets.Skip(1)).All(static pair => pair.First < pair.Second),
            "Each gift box needs more of the nests than the last.");
    }

    void CheckBoxes(GreenbackTreasureConfig row)
    {
        CheckDrops(row);
        int[] fragments = [.. Numbers(row.Rarity1List), .. Numbers(row.Rarity2List), .. Numbers(row.Rarity3List)];
        MustBeFragments(row, fragments);
        Demand(row.Rarity2List != "", "Ten boxes need a purple fragment.");
        // PrizeCounter.Tents draws from pieces and loop rewards together and takes the first
        // weight row of each id, which throws when there is none.
        var weights = ById<GreenbackTreasureWeightConfig>(odds => odds.Id);
        foreach (var id in fragments.Concat(Ranges(row.LoopRewardList).Select(static boost => boost.Id)))
            MustExist(row, weights, id, "weight for");
    }

    void CheckDrops(SlotDropConfig row)
    {
        var onWheel = ById<WheelSlotConfig>(slot => slot.Slot);
        // PrizeCounter.Dropped looks these slots up on the wheel and reads their odds without
        // asking whether they were found.
        Demand(Ranges(row.SpinSlot).TrueForAll(slot => onWheel.ContainsKey(slot.Id)), "SpinSlot names a slot that the wheel lacks.");
        Demand(Book.Rows<WheelBetConfig>().All(bet => BetFactors(row.BetFactor).ContainsKey(bet.Bet)),
            "Every bet needs its factor.");
        // PrizeCounter.Dropped adds up end minus start in seconds, so a window the wrong way round
        // would shorten the doubled time.
        Demand(Pairs(row.DoubleDropTime).TrueForAll(static window => window.Item1 < window.Item2),
            "A double drop ends before it begins.");
    }

    void MustBeFragments(object row, IEnumerable<int> ids)
    {
        var fragments = ById<FragementConfig>(fragment => fragment.Id);
        foreach (var id in ids)
            MustExist(row, fragments, id, "fragment");
    }
}
