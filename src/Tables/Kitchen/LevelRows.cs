using System.Text.Json.Serialization;

namespace Dwellory.Tables;

/// <summary>One cooking level.</summary>
public sealed class CopyConfig
{
    public int LevelId { get; set; }
    [NotUsed] public string LvName { get; set; } = "";
    [NotUsed] public string LvNum { get; set; } = "";
    public string MapId { get; set; } = "";
    public int UnlockFragment { get; set; } // above 0: a key level
    public int ShuffleTimeline { get; set; } // 0 shuffles
    [JsonIgnore] public bool ComeInOrder { get => ShuffleTimeline != 0; set => ShuffleTimeline = value ? 1 : 0; }
    public int OverlappedDefaultPatience { get; set; } // seconds, where PatientTime says nothing
    public int LevelPassValue { get; set; }
    [NotUsed] public int BonusDiamond { get; set; }
    public int LevelPassType { get; set; } // GamePassTypeEnum
    public int TimeOut { get; set; } // seconds; 0: until the last customer has gone
    public int LevelFailType { get; set; } // GameFailedTypeEnum

    // A level has phases: each begins with one of these customers, and has a patience and a pace of its own.
    public List<int> PromptLocation { get; set; } = [];
    public List<int> PatientTime { get; set; } = []; // seconds
    public List<float> CustomerGapTime { get; set; } = []; // factors

    // For levels whose customers are drawn.
    public int CustomerCount { get; set; }
    public float MaxDensity { get; set; } // wishes for each customer
    public float MinDensity { get; set; }
    public float MaxSpawn { get; set; } // seconds between customers
    public float MinSpawn { get; set; }
    public string FoodWeightFix { get; set; } = ""; // "name,weight#name,weight"
    public int WinRateCount { get; set; } // below 1: the level is never eased and never counts for the player's tier

    /// <summary>A copy that shares its lists with this row.</summary>
    public CopyConfig Clone() => (CopyConfig)MemberwiseClone();

    /// <summary>"3-12" for level 12 of map 3.</summary>
    public string GetLevelName() => LevelIds.NameOf(LevelId);

    public string GetShortLevelName() => LevelIds.NumberOf(LevelId).ToString();
}

/// <summary>The customers of a level, in the order in which they come.</summary>
public sealed class TimelineConfig
{
    public int LevelId { get; set; }
    public List<TimelineCustomerInfo> Infos { get; set; } = [];

    public TimelineConfig DeepClone() => new() { LevelId = LevelId, Infos = [.. Infos.Select(i => i.DeepClone())] };
}

/// <summary>A customer: how long after the one before, and what he wishes for.</summary>
public sealed class TimelineCustomerInfo
{
    public float Time { get; set; } // seconds
    public List<int> Foods { get; set; } = [];

    /// <summary>A copy that shares its list with this one.</summary>
    public TimelineCustomerInfo Clone() => (TimelineCustomerInfo)MemberwiseClone();

    public TimelineCustomerInfo DeepClone() => new() { Time = Time, Foods = [.. Foods] };
}

/// <summary>Which windows wait for each other: one of rank 1 or more waits while a higher one is open that isn't its friend.</summary>
public sealed class OrderConfig
{
    public int OrderId { get; set; }
    public string DialogName { get; set; } = "";
    public List<string> Friends { get; set; } = [];
}
