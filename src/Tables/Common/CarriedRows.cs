/*
 * Holds the shapes of table rows that are marked NotUsed: plain data without logic or checks.
 * GameConfigManager still reads all of them but NewWorldBonusConfig into its lists, so removing
 * one of those types breaks that load. Texts and lists start empty, not null.
 */
namespace Dwellory.Tables;

[NotUsed]
public sealed class TaskBonusConfig
{
    public int Id { get; set; }
    public int BoostId { get; set; }
    public string Type { get; set; } = "";
    public int Average { get; set; }
    public int Difference { get; set; }
    public int Min { get; set; }
    public int Max { get; set; }
    public int Probability { get; set; }
    public string Image { get; set; } = "";
    /// <summary>
    /// A field of its own beside the number Difference: C# tells the two apart by case, so setting
    /// one leaves the other as it was.
    /// </summary>
    public bool difference;
}

[NotUsed]
public sealed class TutorialConfig
{
    public int Id { get; set; }
    public string Tips { get; set; } = "";
    public List<int> Pos { get; set; } = [];
}

[NotUsed]
public sealed class AchievementConfig
{
    public int Id { get; set; }
    public int Type { get; set; }
    public string Title { get; set; } = "";
    public string Desc { get; set; } = "";
    /// <summary>
    /// A list of numbers, while Arg1 below is a single text.
    /// </summary>
    public List<int> DescArg1 { get; set; } = [];
    public string Arg1 { get; set; } = "";
    /// <summary>
    /// Targets and the two step lists are separate, and nothing here makes their lengths agree, so
    /// an index that fits one may lie outside another.
    /// </summary>
    public List<int> Targets { get; set; } = [];
    public List<int> CoinSteps { get; set; } = [];
    public List<int> DiamondSteps { get; set; } = [];
    public string Translation { get; set; } = "";
    public string AchievementIcon { get; set; } = "";
}

[NotUsed]
public sealed class BonusLimitConfig
{
    public int Id { get; set; }
    public string Type { get; set; } = "";
    public int Limit { get; set; }
    public int Life { get; set; }
}

[NotUsed]
public sealed class DailyBonusConfig
{
    public int Id { get; set; }
    public int Type { get; set; }
    public int Arg1 { get; set; }
    public string Image { get; set; } = "";
    public int Reward { get; set; }
}

[NotUsed]
public sealed class HourlyBonusConfig
{
    public int Id { get; set; }
    public int CostDiamond { get; set; }
    public int ProduceCount { get; set; }
    public int RefreshInterval { get; set; }
}

[NotUsed]
public sealed class HelpConfig
{
    public int Id { get; set; }
    public string Key { get; set; } = "";
    public string Type { get; set; } = "";
    public string Title { get; set; } = "";
    public string Text { get; set; } = "";
    public string Sprite { get; set; } = "";
}

[NotUsed]
public sealed class RecommendedLevelConfig
{
    public int Id { get; set; }
    public int FromLevel { get; set; }
    public int ToLevel { get; set; }
}

[NotUsed]
public sealed class MapConfig
{
    public int Id { get; set; }
    public int WorldId { get; set; }
    /// <summary>
    /// Stored beside LevelBegin and LevelEnd, not computed from them: a change to the range doesn't
    /// move the count.
    /// </summary>
    public int LevelCount { get; set; }
    public int LevelBegin { get; set; }
    public int LevelEnd { get; set; }
    public string LevelPrefab { get; set; } = "";
    public string BgPrefab { get; set; } = "";
    public string MgPrefab { get; set; } = "";
    public string FgPrefab { get; set; } = "";
}

[NotUsed]
public sealed class NewWorldBonusConfig
{
    /// <summary>
    /// The row has no Id of its own, only the ids of a map and a world.
    /// </summary>
    public int MapId { get; set; }
    public int WorldId { get; set; }
    public List<int> BonusType { get; set; } = [];
    public List<int> BonusAmount { get; set; } = [];
}
