namespace Dwellory.Tables;

/// <summary>A building fragment: enough of them make a building of the home.</summary>
public sealed class FragementConfig
{
    /// <summary>The type of those that only the store has.</summary>
    public const int OfStore = 3;

    public int Id { get; set; }
    public int AreaId { get; set; }
    public int Type { get; set; } // 1 from the common chest, 2 from the perfect one
    [NotUsed] public int Weight { get; set; }
    public int UpperLimit { get; set; } // as many as the building costs
    public int Building { get; set; }
    public int Worth { get; set; } // of one piece, see ResourceConfig
}

/// <summary>One cycle of the seven-day bonus.</summary>
public sealed class Day7BonusConfig
{
    public int Id { get; set; }
    public int NextId { get; set; }
    public List<int> RewardIdList { get; set; } = []; // one for each day
    public string Image { get; set; } = "";
    public int PreviewBuildingActivityType { get; set; }
    public int PreviewFocusBuildingPointId { get; set; }
}

/// <summary>What one day of the seven-day bonus brings.</summary>
public sealed class Day7BonusRewardConfig
{
    public int Id { get; set; }
    public List<int> RewardIdList { get; set; } = []; // resources, or buildings where the type is 1
    public List<int> RewardCountList { get; set; } = [];
    public List<int> RewardTypeList { get; set; } = [];
    public string BuildingIcon { get; set; } = "";
}

/// <summary>The level pass: the first row of its table.</summary>
public sealed class LevelPassGuideConfig
{
    [NotUsed] public int Id { get; set; }
    public int OpenMapId { get; set; }
    public int OpenLevelId { get; set; }
    public int LifeTime { get; set; } // seconds
    public List<int> RewardIdList { get; set; } = [];
    public List<int> RewardUnlockLevelIdList { get; set; } = [];
}

/// <summary>What one step of the level pass brings.</summary>
public sealed class LevelPassGuideRewardConfig
{
    public int Id { get; set; }
    public List<int> RewardIdList { get; set; } = [];
    public List<int> RewardCountList { get; set; } = [];
}

/// <summary>A reminder that the system shows while the game is closed.</summary>
public sealed class NotificationConfig
{
    public int Id { get; set; } // 1 to 4 after a time, 5 when the energy is full
    [NotUsed] public string Type { get; set; } = "";
    public string Text { get; set; } = "";
    [NotUsed] public int TimeInDay { get; set; }
    public int TimeInSecond { get; set; }
}
