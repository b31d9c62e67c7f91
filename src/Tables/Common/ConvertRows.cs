namespace Dwellory.Tables;

/// <summary>Under which id a resource of an old save lives on.</summary>
public sealed class FragmentConvertConfig
{
    public int Id { get; set; }
    public int NewId { get; set; }
}

/// <summary>Which building replaces one of the old map.</summary>
public sealed class BuildingConvertConfig
{
    public int Id { get; set; }
    public int NewId { get; set; }
}

/// <summary>How far an old save had come, and what it gets for that.</summary>
public sealed class CheckPointConfig
{
    public int Id { get; set; }
    public string OldBuilingPointId { get; set; } = ""; // points of the old map that mark the checkpoint
    [NotUsed] public int NewBuildingPointId { get; set; }
    public string RewardBuilding { get; set; } = ""; // points that are built on the new map
    public int HomeExp { get; set; }
    public string SkipStoryId { get; set; } = ""; // stories that count as told
    public int FinishedTaskLineNum { get; set; }
}
