namespace Dwellory.Tables;

/// <summary>One step that a hand shows on the home map.</summary>
public sealed class WorldGuideStep
{
    public int Id { get; set; }
    public int NextId { get; set; } // below 1: the guide ends
    public float DelayStartTime { get; set; } // seconds
    public int ActionType { get; set; } // 0 nothing, 1 window element, 2 map element, 3 building point, 4 wheel slot, 5 bet, 6 upgrade item, 7 opens a window
    public string ActionParm1 { get; set; } = "";
    public string ActionParm2 { get; set; } = "";
    public string ActionParm3 { get; set; } = ""; // what the window does when the step ends
    public int ActionParm4 { get; set; }
    public bool HasArrow { get; set; }
    public bool HasMask { get; set; }
    public float HoleRadius { get; set; }
    public float HoleGradient { get; set; }
    public int OffsetX { get; set; }
    public int OffsetY { get; set; }
    public int Rotation { get; set; }
    public string DialogKey { get; set; } = "";
    public List<int> DialogPos { get; set; } = [];
    public int NpcType { get; set; }
    public float NpcDelayTimeSay { get; set; } // seconds before the bubble shows and taps count
    public string ConflictUI { get; set; } = ""; // windows that hold the step back
    public int CanResume { get; set; }
    public bool WaitsForQuiet { get; set; } // the chain starts only when all that follows a build is over and no window is open
    public int RetiredByPoint { get; set; } // once this point is built, the chain doesn't resume any more
    public string FreeControl { get; set; } = ""; // a part of the window that stays usable; the mask is clear then
}

/// <summary>A lesson inside a cooking level.</summary>
public sealed class GGGroup
{
    public int Id { get; set; }
    [NotUsed] public string Desc { get; set; } = "";
    public int TriggerType { get; set; }
    public string TriggerValue1 { get; set; } = "";
    public string TriggerValue2 { get; set; } = "";
    [NotUsed] public int StoryId { get; set; }
    [NotUsed] public int MapID { get; set; }
    [NotUsed] public int Level { get; set; }
    public int FailedType { get; set; }
    public int PassType { get; set; }
    public List<int> AreaList { get; set; } = []; // places that take only the food beside them in FoodList
    public List<int> FoodList { get; set; } = [];
    public bool IsNeedResetTime { get; set; }
    public List<int> BlackAreaList { get; set; } = []; // places that don't answer
    public bool BlockAutoUseSmallFood { get; set; }
}

/// <summary>One step of a lesson.</summary>
public sealed class GGStep
{
    public int StepId { get; set; }
    public int GroupId { get; set; }
    [NotUsed] public string Desc { get; set; } = "";
    public int ActionType { get; set; }
    public string ActionParm1 { get; set; } = "";
    [NotUsed] public string ActionParm2 { get; set; } = "";
    public int FinishType { get; set; }
    public string FinishParm1 { get; set; } = "";
    public float DelayEndTime { get; set; } // seconds
    public bool FreeClick { get; set; }
    public bool AllowDoubleClick { get; set; }
    public bool HasMask { get; set; }
    public bool IsTransparentMask { get; set; }
    public int HoleBindType { get; set; }
    public int HoleBindValue { get; set; }
    public float HoleRadius { get; set; }
    public float HoleGradient { get; set; }
    public bool HasArrow { get; set; }
    public string DialogKey { get; set; } = "";
    public List<int> DialogPos { get; set; } = [];
    public float FixedDuration { get; set; } // seconds before a touch can end the step
}
