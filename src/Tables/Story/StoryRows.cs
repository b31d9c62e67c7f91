using System.Text.Json.Serialization;

namespace Dwellory.Tables;

/// <summary>One step of a story.</summary>
public sealed class StoryConfig
{
    public int Id { get; set; }
    public int NextId { get; set; }
    public int CloseOther { get; set; } // 1: whoever stands on the other side leaves
    public string Npc { get; set; } = "";
    public int NpcEmotion { get; set; }
    public int HeadPos { get; set; } // 0 left
    [NotUsed] public int HeadMirror { get; set; }
    [NotUsed] public int KeepTime { get; set; }
    [NotUsed] public bool CanSkipStep { get; set; }
    public bool CanSkipAll { get; set; }
    [NotUsed] public string Title { get; set; } = "";
    public string Content { get; set; } = "";
    [Kind<StoryStart>] public int TriggerType { get; set; }
    public string TriggerParam1 { get; set; } = "";
    [NotUsed] public string TriggerParam2 { get; set; } = "";
    public int RetiredByPoint { get; set; } // once this point is built, the story is too late and never starts
    public int AfterPoint { get; set; } // once this point is built, each day's first trigger tells one such story
    public int StepFinishActionType { get; set; }
    public string StepFinishActionParam1 { get; set; } = "";
    [NotUsed] public string StepFinishActionParam2 { get; set; } = "";
    public string StepFinishActionParam3 { get; set; } = ""; // "1": the map shows its building points afterwards
    public string StepFinishActionParam4 { get; set; } = "";
    public string StepFinishActionParam5 { get; set; } = "";
    public string LetterImage { get; set; } = "";
    public int CGImageRotation { get; set; }
    public int StoryType { get; set; }
    public int CgControlType { get; set; }
    public string CgControlTarget { get; set; } = "";
    public string CgMaskControl { get; set; } = "";
    public int CgDisplayType { get; set; }
    public int BgImageControlType { get; set; }
    public string BgImage { get; set; } = "";
    public int EmotionType { get; set; } // 1 surprised, 2 in doubt, 3 an idea
    public int AreaId { get; set; }
    public string NpcForeverStory { get; set; } = "";
}

/// <summary>Somebody who speaks in stories.</summary>
public sealed class StoryNpcConfig
{
    public string Npc { get; set; } = "";
    public string NpcName { get; set; } = "";
    public int NpcUnlockArea { get; set; } // folder of the figure's template
}

/// <summary>A line of main tasks and the box at its end.</summary>
public sealed class TaskLineConfig
{
    public int Id { get; set; }
    public int Num { get; set; } // tasks in the line
    public string rewards { get; set; } = "";
}

/// <summary>A main task: build something on a point.</summary>
public sealed class TaskConfig
{
    public int Id { get; set; }
    public string PreviousTaskIds { get; set; } = "";
    public int Type { get; set; }
    public int Para { get; set; } // the building point
    public string Name { get; set; } = "";
    [NotUsed] public string Desc { get; set; } = "";
    public string TaskIcon { get; set; } = "";

    [JsonIgnore] public List<int> PreviousTaskIdList { get; set; } = [];
}

/// <summary>A task for the day.</summary>
public sealed class DailyTaskConfig
{
    public int Id { get; set; }
    [Kind<DailyTaskKind>] public int Type { get; set; }
    public bool Valid { get; set; }
    public int Category { get; set; } // slot 1 to 5
    public int Probability { get; set; }
    public int Count { get; set; }
    public Situation Unless { get; set; } // it can't be done then, so nobody gets it
    public string Name { get; set; } = "";
    [NotUsed] public string Desc { get; set; } = "";
    public int Reward { get; set; }
    public int RewardCount { get; set; }
    public string TaskIcon { get; set; } = "";
}

/// <summary>What all tasks of a day bring; row 1 counts.</summary>
public sealed class DailyTaskBonusConfig
{
    public int Id { get; set; }
    public string Bonus { get; set; } = "";
}
