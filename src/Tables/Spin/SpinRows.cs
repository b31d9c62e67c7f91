namespace Dwellory.Tables;

/// <summary>A reward of the wheel.</summary>
public sealed class SpinRewardConfig
{
    public int Spinid { get; set; }
    public int Type { get; set; }
    public int Value { get; set; }
}

/// <summary>A slot of a guided wheel.</summary>
public sealed class SpinGuideRewardItem
{
    [NotUsed] public int Position { get; set; }
    public int ItemType { get; set; }
    public int ItemCount { get; set; }
    public int ShowType { get; set; }
    public int GoldEffect { get; set; }
}

/// <summary>A box of the guided visit.</summary>
public sealed class SpinGuideBoxItem
{
    public int ItemId { get; set; }
    public int ItemCountMin { get; set; }
    public int ItemCountMax { get; set; }
}

/// <summary>Where the guided wheels stop, one after the other.</summary>
public sealed class SpinGuideResult
{
    public string SpinName { get; set; } = ""; // "1" or "2"
    public List<int> ResultList { get; set; } = [];
}

[NotUsed]
public sealed class SpinMissionTargetConfig
{
    public int Id { get; set; }
    public int Type { get; set; }
    public int Count { get; set; }
    public List<int> RewardList { get; set; } = [];
    public List<uint> RewardCountList { get; set; } = [];
    public int NextId { get; set; }
}
