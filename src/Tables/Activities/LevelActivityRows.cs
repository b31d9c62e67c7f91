namespace Dwellory.Tables;

/// <summary>The summer kitchen.</summary>
public sealed class ActivityRestaurantConfig
{
    public int Id { get; set; }
    public List<int> OpenType { get; set; } = [];
    public List<int> OpenTypeParam { get; set; } = [];
    public int MapId { get; set; }
    public int CurrencyId { get; set; } // below 1: it pays none
    public int CurrencyNum { get; set; }
    public int VideoLimit { get; set; }
}

/// <summary>What one run of an activity offers, and what the next one will.</summary>
public interface ISectionRow
{
    int SectionId { get; }
    int NextSectionId { get; }
    List<int> OpenType { get; }
    List<int> OpenTypeParam { get; }
}

/// <summary>One section of the beach party.</summary>
public sealed class BeachPartyActivityConfig : ISectionRow
{
    public int SectionId { get; set; }
    public int NextSectionId { get; set; }
    [NotUsed] public int AreaID { get; set; }
    public List<int> OpenType { get; set; } = [];
    public List<int> OpenTypeParam { get; set; } = [];
    public int CurrencyId { get; set; }
    public List<int> BuildingIdList { get; set; } = [];
    public List<int> BuildingPriceList { get; set; } = []; // summed up: each entry holds those before it
}

/// <summary>A sale of beach party buildings.</summary>
public sealed class BeachPartyActivityBuildingSaleConfig : ActivityBundleConfig
{
    public List<int> RewardBuildingList { get; set; } = [];
    public int BuffRewardFactor { get; set; } // 1 doubles, 2 triples for the rest of the event
}

/// <summary>A sale beside the beach party.</summary>
public sealed class BeachPartyActivitySaleConfig : ActivityBundleConfig;

/// <summary>A level rush: win so many levels in time.</summary>
public sealed class LevelRushConfig
{
    public int Id { get; set; }
    public List<int> OpenType { get; set; } = [];
    public List<int> OpenTypeParam { get; set; } = [];
    public int UserGroupId { get; set; }
    public int LevelTarget { get; set; }
    public string RewardType { get; set; } = ""; // ids joined by ",", groups by "#"
    public string RewardCount { get; set; } = ""; // amounts in the same shape
    public int TimeLimit { get; set; } // seconds
    [NotUsed] public string IconNameList { get; set; } = "";

    /// <summary>The rewards of each tier; null when the two texts don't go together.</summary>
    public List<List<Proceeds>>? ParseTiers()
    {
        var (ids, amounts) = (RewardType.Split('#'), RewardCount.Split('#'));
        List<List<Proceeds>> tiers = [];
        foreach (var (tierIds, tierAmounts) in ids.Zip(amounts, static (a, b) => (a.Split(','), b.Split(','))))
        {
            tiers.Add([.. tierIds.Zip(tierAmounts, static (id, amount) => Proceeds.ParseLine($"{id},{amount}")).OfType<Proceeds>()]);
            if (tiers[^1].Count != Math.Max(tierIds.Length, tierAmounts.Length))
                return null;
        }
        return ids.Length == amounts.Length ? tiers : null;
    }
}

[NotUsed]
public sealed class LevelRushUserGroupConfig
{
    public int Id { get; set; }
    public int MinBank { get; set; }
    public int MaxBank { get; set; }
    public int MinLevel { get; set; }
    public int MaxLevel { get; set; }
}

/// <summary>The win streak and the boosts it gives.</summary>
public sealed class WinStreakConfig
{
    public int Id { get; set; }
    public List<int> OpenType { get; set; } = [];
    public List<int> OpenTypeParam { get; set; } = [];
    public int MinWinLevelAmout { get; set; }
    public List<int> BuffReward { get; set; } = [];
}
