using System.Text.Json.Serialization;

namespace Dwellory;

public enum DigRewardType { None, Chest, BuildCoin }

/// <summary>What one dig uncovers.</summary>
/// <param name="m_ItemCount">The coins; for a chest the fragments of one pick.</param>
public sealed record DigResult(
    DigRewardType m_RewardType, int m_ItemId, int m_ItemCount, IReadOnlyList<ChestRewardItem> m_ChestRewardList)
{
    /// <summary>What the player gets for it.</summary>
    [JsonIgnore]
    public IEnumerable<Proceeds> Proceeds => m_RewardType == DigRewardType.BuildCoin
        ? [new(ConstDefine.RESOURCE_BUILDING_COIN_ID, m_ItemCount)]
        : m_ChestRewardList.Select(static line => line.IsExchanged
            ? new Proceeds(ConstDefine.RESOURCE_GEM_ID, line.m_ExchangeToGemAmount)
            : new Proceeds(line.m_FragmentId, line.m_FragmentAmount));
}

/// <summary>A line of a chest: fragments, or diamonds for fragments that the player has no use for.</summary>
public sealed record ChestRewardItem(int m_FragmentId, int m_FragmentAmount, int m_ExchangeToGemAmount = 0)
{
    [JsonIgnore]
    public bool IsExchanged => m_ExchangeToGemAmount > 0;
}

/// <summary>Rolls what a visit's boxes hold for a player.</summary>
/// <param name="HighestArea">The newest area of the player's own home.</param>
/// <param name="Missing">How many of a fragment the player can still use.</param>
/// <param name="GuideFragment">In the guided visit, the fragment of every pick. Once it is whole, diamonds take its place.</param>
public sealed record VisitRoll(
    Random Random, int Bet, IReadOnlyList<FragementConfig> Fragments, int HighestArea, Func<FragementConfig, int> Missing,
    int NewestAreaPercent, int GemsForFragment, FragementConfig? GuideFragment = null)
{
    public const int PointsShown = 4;

    const uint FirstChest = 10_000, PerfectChest = 21122;

    /// <summary>Four different points of an area in any order; fewer when it has no more.</summary>
    public static List<string> DigPoints(IEnumerable<string> ofArea, Random random)
    {
        var points = ofArea.ToArray();
        random.Shuffle(points);
        return [.. points.Take(PointsShown)];
    }

    /// <summary>The sum of all digs: one line for each resource, in the order of their first finds.</summary>
    public static List<Proceeds> Totals(IEnumerable<DigResult> digs) =>
        [.. digs.SelectMany(static dig => dig.Proceeds).GroupBy(static line => line.m_ResourceId)
            .Select(static lines => new Proceeds(lines.Key, lines.Sum(static line => line.m_Amount)))];

    public DigResult Open(BoxElement box) => box.ItemId switch
    {
        0 => new(DigRewardType.None, 0, 0, []),
        < FirstChest => new(DigRewardType.BuildCoin, (int)box.ItemId, Bet * Coins((int)box.ItemCountMin, (int)box.ItemCountMax), []),
        _ => new(DigRewardType.Chest, (int)box.ItemId, (int)box.ItemCountMin,
            Fill(box.ItemId == PerfectChest ? 2 : 1, (int)box.ItemCountMin)),
    };

    int Coins(int least, int most) => Random.Next(least, Math.Max(least, most) + 1);

    /// <summary>One pick for each step of the bet; equal picks make one line.</summary>
    List<ChestRewardItem> Fill(int type, int amount)
    {
        List<ChestRewardItem> picks = [];
        var rows = Fragments.Where(row => row.Type == type).ToList();
        for (var i = 0; i < Bet; i++)
            picks.Add(GuideFragment is { } guided ? new(guided.Id, 1, Missing(guided) > 0 ? 0 : GemsForFragment) : Pick(rows, amount, picks));
        return [.. picks.GroupBy(static pick => (pick.m_FragmentId, pick.IsExchanged)).Select(static same => new ChestRewardItem(
            same.Key.m_FragmentId, same.Sum(static pick => pick.m_FragmentAmount),
            same.Sum(static pick => pick.m_ExchangeToGemAmount)))];
    }

    ChestRewardItem Pick(List<FragementConfig> rows, int amount, List<ChestRewardItem> picked)
    {
        var useful = rows.FindAll(row => Missing(row) > amount * picked.Count(pick => pick.m_FragmentId == row.Id));
        var (newest, older) = (useful.FindAll(row => row.AreaId == HighestArea), useful.FindAll(row => row.AreaId < HighestArea));
        var from = newest.Count > 0 && (older.Count == 0 || Random.Next(100) <= NewestAreaPercent) ? newest : older;
        if (from.Count > 0)
            return new(from[Random.Next(from.Count)].Id, amount);

        var spare = rows.FindAll(row => row.AreaId == HighestArea);
        return new(spare.Count > 0 ? spare[Random.Next(spare.Count)].Id : 0, amount, Math.Max(1, GemsForFragment * amount));
    }
}
