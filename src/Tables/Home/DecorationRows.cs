using System.Text.Json.Serialization;

namespace Dwellory.Tables;

/// <summary>A building: one of the things that can stand on a building point.</summary>
public sealed class DecorationBuildingConfig
{
    public int BuildingId { get; set; }
    public string Name { get; set; } = "";
    [NotUsed] public string KeyName { get; set; } = "";
    public string BuildingIcon { get; set; } = "";
    public int OpenType { get; set; } // 0 owned from the start, 1 bought, 3 or 4 a gift that closes its point until it is owned
    public int OpenResource { get; set; }
    public int Price { get; set; }
    public int TapFeedbackType { get; set; }
    public int HomeEXP { get; set; }
    [NotUsed] public int BuildingLevel { get; set; }
    public int BuildingNextLevel { get; set; }
    public int MapId { get; set; }
    public string PrefabPath { get; set; } = "";
    public string IconPath { get; set; } = "";
    public int OpenActivityType { get; set; }
    public int OpenActivityLimit { get; set; }

    // Filled on loading.
    [JsonIgnore] public TapFeedbackType FeedbackTypeOnTap { get; set; }
    [JsonIgnore] public List<string> PrefabPathList { get; set; } = [];
}

/// <summary>A place of the home that holds one building.</summary>
public sealed class DecorationBuildingPointConfig
{
    public int Id { get; set; }
    [NotUsed] public int OpenType { get; set; }
    public string OpenValue { get; set; } = ""; // points that must be built first
    public int DefaultBuilding { get; set; }
    public string ReplaceableBuilding { get; set; } = "";
    public string DependBuildingPoint { get; set; } = "";
    public int UnlockHomeEXP { get; set; } // for the first building
    [NotUsed] public int BuildingPointType { get; set; }
    public int ReplaceDefaultAnimation { get; set; } // 0 plain, 1 brooms, 2 the scene of StoryData, 3 brooms behind a white screen
    public string StoryData { get; set; } = "";
    public int BuildEffectType { get; set; } // 1 normal, 2 big, else small
    public float FocusCameraScale { get; set; }
    public int UnlockMapId { get; set; }
    public string UnlockAnimIndex { get; set; } = "";
    public int ActivityNotDownload { get; set; }

    // Filled on loading; empty where the text was.
    [JsonIgnore] public List<string> OpenValueList { get; set; } = [];
    [JsonIgnore] public List<string> ReplaceableBuildingList { get; set; } = [];
    [JsonIgnore] public List<string> DependBuildingPointList { get; set; } = [];
}

/// <summary>The home map: which areas it has.</summary>
public sealed class DecorationWorldConfig
{
    public int WorldId { get; set; }
    public string AreaId { get; set; } = "";

    [JsonIgnore] public List<int> Areas { get; set; } = [];
}

/// <summary>An area of the home.</summary>
public sealed class DecorationAreaConfig
{
    public int AreaId { get; set; }
    public string HungPoint { get; set; } = "";
    public string VisitDigPoints { get; set; } = "";
    [NotUsed] public string DefaultFocus { get; set; } = "";
    public string CompleteCondition { get; set; } = "";
    public int NextAreaId { get; set; }
    public int IsDefaultUnlock { get; set; }
    public string AreaName { get; set; } = "";
    public int JoinMaxArea { get; set; }
    public string UnlockSceneNpc { get; set; } = "";

    // Filled on loading.
    [JsonIgnore] public List<string> HungPoints { get; set; } = [];
    [JsonIgnore] public List<string> VisitDigPointsList { get; set; } = [];
    [JsonIgnore] public List<int> CompleteConditionList { get; set; } = [];
}

/// <summary>A place where visitors dig.</summary>
public sealed class DecorationDigPointsConfig
{
    public int Id { get; set; }
}

/// <summary>A home level and what completing it brings.</summary>
public sealed class DecorationHomeLevel
{
    public int HomeLevel { get; set; }
    public int HomeEXP { get; set; } // experience in all at which the level ends
    public string LevelupReward { get; set; } = "";
}

/// <summary>A level of the candy maker or the apple tree.</summary>
public sealed class DecorationBuildingLevelConfig
{
    public int Level { get; set; }
    public int ProduceId { get; set; }
    public int Limit { get; set; }
    public int RefillTime { get; set; }
    public int RefillAmount { get; set; }
    public int PriceId { get; set; }
    public int Price { get; set; } // of the next level
}

/// <summary>Held for the format; nothing fills it.</summary>
public sealed class DecorationAtlasConfig
{
    public bool IsHD { get; set; }
    public int AtlasIndex { get; set; }
    public int AllAtlasIndex { get; set; }
    public float MinZ { get; set; }
    public float MaxZ { get; set; }
    public HashSet<string> Sprites { get; set; } = [];
    public int AreaId { get; set; }
}
