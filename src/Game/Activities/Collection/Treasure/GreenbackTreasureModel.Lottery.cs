/*
 * Turns the configured lists into a weighted catalogue, draws one or ten entries from it and
 * grants them. A draw only fills LotteryResult; ClaimLotteryResult later pays for it and hands it
 * over, so nothing is charged before that. Between the two, boost amounts are rolled and equal
 * fragments are merged, with surplus ones turned into greenbacks. Entries are records that are
 * copied on change, so a draw doesn't alter the catalogue. ReadCatalogue must have run before the
 * first draw.
 */
using static Dwellory.Tables.CollectionActivityLists;

namespace Dwellory;

public enum LotteryItemRarity { Blue, Purple, Golden }

/// <summary>What the treasure boxes hold, and how it is drawn, paid for and granted.</summary>
public sealed partial class GreenbackTreasureModel
{
    const int Ten = 10;

    /// <summary>An entry of the catalogue, or a copy of one that was drawn.</summary>
    public sealed record LotteryItem(int m_Id, LotteryItemRarity m_Rarity, int m_Amount, int m_MinAmount = 0, int m_MaxAmount = 0)
    {
        public int m_Weight { get; init; }
        public int m_StartWeight { get; init; }
        /// <summary>
        /// Equals the start of the next entry, because the catalogue lays the ranges end to end.
        /// </summary>
        public int m_EndWeight => m_StartWeight + m_Weight;

        /// <summary>What is paid in place of a fragment that the player can't use.</summary>
        public int m_GreenbackAmount { get; init; }

        /// <summary>
        /// Fragments are created without a range, so both bounds are 0 and this is false for them.
        /// </summary>
        public bool IsBoost => m_MinAmount >= 1 && m_MaxAmount > 0;

        public LotteryItem RandomBoostAmount() =>
            IsBoost ? this with { m_Amount = Stage.Random.Next(m_MinAmount, m_MaxAmount) } : this;
        /// <summary>
        /// The cast drops the fraction: 3 fragments at a factor of 1.5 give 4 greenbacks.
        /// </summary>
        public LotteryItem Fragement2Greenback() =>
            this with { m_GreenbackAmount = (int)(m_Amount * Instance.GetF2GFactor(m_Rarity)) };
    }

    /// <summary>The golden fragment, which the main window shows by itself.</summary>
    public static int FRIEND_TREE_FRAGMENT_ID =>
        Instance.LotteryItemList.FindLast(static item => item.m_Rarity == LotteryItemRarity.Golden)?.m_Id ?? 21130050;

    public List<LotteryItem> LotteryItemList { get; private set; } = [];
    /// <summary>
    /// The last entry's end is the sum of all weights; an empty catalogue gives 0.
    /// </summary>
    public int TotalWeight => LotteryItemList.LastOrDefault()?.m_EndWeight ?? 0;

    /// <summary>The latest draw, until it is claimed.</summary>
    public List<LotteryItem> LotteryResult { get; private set; } = [];

    List<LotteryItem> PurpleItems => LotteryItemList.FindAll(static item => item.m_Rarity == LotteryItemRarity.Purple);

    /// <summary>Purple pieces only turn into greenbacks any more.</summary>
    public bool IsPurpleComplete => PurpleItems.TrueForAll(static item => IsFragementOverflow(item.m_Id, null));

    public List<LotteryItem> LotteryOnce() => LotteryResult = MergeLotteryResult(RandomRewardAmount([WeightRandom()]));

    /// <summary>One of the ten is surely purple.</summary>
    public List<LotteryItem> LotteryTen()
    {
        // Nine entries are drawn by weight. The tenth is picked evenly among the purple ones,
        // whatever their weights, and then mixed in so that it has no fixed place. Merging comes
        // last, so the result can hold fewer than ten entries.
        var purple = PurpleItems;
        List<LotteryItem> drawn =
            [.. Enumerable.Range(1, Ten - 1).Select(_ => WeightRandom()), purple[Stage.Random.Next(purple.Count)]];
        return LotteryResult = MergeLotteryResult(RandomRewardAmount(DisorderLotteryResult(drawn)));
    }

    /// <summary>Pays for the latest draw and grants it, once. False when there is none, or when it can't be paid.</summary>
    public bool ClaimLotteryResult(bool isOpenOnce)
    {
        // The draw is taken away before any check, so a second call finds nothing to grant. A draw
        // that can't be paid is dropped too.
        var drawn = LotteryResult;
        LotteryResult = [];
        if (drawn.Count == 0 || !IsEnoughCurrencyOpenBox(isOpenOnce))
            return false;
        var reason = isOpenOnce ? ItemChangeReason.TreasureChestOpen1Time : ItemChangeReason.TreasureChestOpen10Time;
        // Only a single box can be free. It restarts the countdown instead of costing greenbacks.
        if (isOpenOnce && CanFreeOpenBox())
            Record.LastFreeOpenTime = new((long)Now, FREE_OPEN_CD_TIME);
        else
            Player.CostResource(CurrencyId, PriceOf(isOpenOnce), new(reason), disEvent: true);
        // Ten boxes count as ten, even when merging has left fewer entries.
        Record.OpenChestTimes += isOpenOnce ? 1 : Ten;
        foreach (var item in drawn)
        {
            // A converted fragment is paid in greenbacks only; the fragment itself isn't granted.
            var (id, amount) = item.m_GreenbackAmount >= 1 ? (CurrencyId, item.m_GreenbackAmount) : (item.m_Id, item.m_Amount);
            Player.AddResource(id, amount, new(ItemChangeReason.TreasureChest), disEvent: true);
        }
        return true;
    }

    /// <summary>
    /// With weights 10 and 20 the ranges are 0 to 10 and 10 to 30, so a roll of 10 gives the first
    /// entry and 11 the second.
    /// </summary>
    public LotteryItem WeightRandom() => ItemAt(Stage.Random.Next(Math.Max(0, TotalWeight)));

    /// <summary>A roll on the border of two entries belongs to the first.</summary>
    public LotteryItem ItemAt(int roll) =>
        LotteryItemList.Find(item => item.m_StartWeight <= roll && roll <= item.m_EndWeight) ?? GetUniversalReward();

    /// <summary>
    /// The last entry serves when no range matches. An empty catalogue would throw here.
    /// </summary>
    public LotteryItem GetUniversalReward() => LotteryItemList[^1];
    public static List<LotteryItem> RandomRewardAmount(List<LotteryItem> drawn) =>
        drawn.ConvertAll(static item => item.RandomBoostAmount());
    public static List<LotteryItem> DisorderLotteryResult(List<LotteryItem> drawn) => drawn.Mixed();

    /// <summary>Joins equal fragments as far as their building needs them; each one beyond that turns into greenbacks.</summary>
    public static List<LotteryItem> MergeLotteryResult(List<LotteryItem> drawn)
    {
        // If a building needs 5 fragments, 3 are held and 3 more are drawn, the first two join
        // into one entry of 2. The third finds the need met and becomes a greenback entry of its
        // own.
        List<LotteryItem> merged = [];
        foreach (var item in drawn)
        {
            // Boosts stay separate. Converted entries are passed over, so a fragment isn't added
            // to one that pays greenbacks.
            var same = item.IsBoost ? -1 : merged.FindIndex(other => other.m_Id == item.m_Id && other.m_GreenbackAmount == 0);
            if (!item.IsBoost && IsFragementOverflow(item.m_Id, same < 0 ? null : merged[same]))
                merged.Add(item.Fragement2Greenback());
            else if (same < 0)
                merged.Add(item);
            else
                merged[same] = merged[same] with { m_Amount = merged[same].m_Amount + item.m_Amount };
        }
        return merged;
    }

    /// <summary>
    /// A fragment is surplus when its building already stands, or when those held and those merged
    /// so far complete it. Null means that none are merged yet.
    /// </summary>
    public static bool IsFragementOverflow(int fragmentId, LotteryItem? merged) =>
        SpringChallengeModel.GetFragmentState(fragmentId) == FragmentState.Builded
        || UserDataMoudule.Instance.HasAllFragments(fragmentId, merged?.m_Amount ?? 0);

    [NotUsed] public int GetCurrFragementAmount(int fragmentId) => Player.GetResourceAmount(fragmentId);
    [NotUsed] public int GetMaxFragementAmount(int fragmentId) => Config.Common.GetFragementConfig(fragmentId)?.UpperLimit ?? 1;
    public bool IsAnyFragmentFull() =>
        LotteryItemList.Exists(static item => !item.IsBoost && SpringChallengeModel.CanBuild(item.m_Id));

    /// <summary>
    /// A missing row and an unlisted rarity both give 0.
    /// </summary>
    public float GetF2GFactor(LotteryItemRarity rarity) => rarity switch
    {
        LotteryItemRarity.Blue => m_CurrConfig?.Fragment2GreenbackBlue,
        LotteryItemRarity.Purple => m_CurrConfig?.Fragment2GreenbackPurple,
        LotteryItemRarity.Golden => m_CurrConfig?.fragment2GreenbackGolden,
        _ => null,
    } ?? 0;

    void ReadCatalogue(GreenbackTreasureConfig row)
    {
        // The order sets the ranges and the fallback: the last loop reward, if there is one, ends
        // the list and is what GetUniversalReward returns.
        LotteryItem[] items =
        [
            .. Fragments(row.Rarity3List, LotteryItemRarity.Golden),
            .. Fragments(row.Rarity2List, LotteryItemRarity.Purple),
            .. Fragments(row.Rarity1List, LotteryItemRarity.Blue),
            .. Ranges(row.LoopRewardList).Select(
                static boost => new LotteryItem(boost.Id, LotteryItemRarity.Blue, 0, boost.Min, boost.Max)),
        ];
        var weights = LiveConfig.GreenbackTreasure.GreenbackTreasureWeightConfigs;
        // TotalWeight reads this list while it grows, so each entry starts where the one before it
        // ends. Weights 30 and 50 give starts 0 and 30 and a total of 80. The list must therefore
        // be emptied first and filled one by one. An entry without odds gets weight 0.
        LotteryItemList = [];
        foreach (var item in items)
            LotteryItemList.Add(
                item with { m_Weight = weights.Find(odds => odds.Id == item.m_Id)?.Weight ?? 0, m_StartWeight = TotalWeight });
        // LotteryTen picks from the purple entries by index, which fails on an empty list.
        Demand(PurpleItems.Count > 0, "Ten boxes need a purple fragment.");

        static IEnumerable<LotteryItem> Fragments(string ids, LotteryItemRarity rarity) =>
            Numbers(ids).Select(id => new LotteryItem(id, rarity, 1));
    }
}
