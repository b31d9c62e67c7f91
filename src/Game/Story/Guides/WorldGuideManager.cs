namespace Dwellory;

/// <summary>Leads the player's first steps outside the cooking levels.</summary>
public sealed partial class WorldGuideManager
{
    /// <summary>The chains of the two guided wheels.</summary>
    public enum WorldGuideTypes { FirstSpinGuide = 1005201, SecondSpinGuide = 1015001 }

    /// <summary>Every start is refused.</summary>
    public bool DebugSkipAll { get => field || Tutorial.IsSkipped; set; }

    public bool IsRunning { get; private set; }
    public int CurrentGuideId { get; private set; }
    public int OriginGuideId { get; private set; }
    public Action? GuideExecuteActions { get; set; }
    public Action? WorldGuideEndActions { get; set; }

    public void Init() { }
    public bool IsFinishedGuide(int id) => true;
    public bool StartGuide(int id, bool repeat) => false;
    public bool CheckResume() => false;
    public int GetIsRunningGuideId() => -1;
    public bool CanBuildPoint(int buildingPointId) => true;
    public bool CanEnterNormalSpin() => true;
    public void TriggerWorldGuide(int worldGuideType, string triggerPara1, string triggerPara2, Node? tr, Action? guideExecuteAction) { }
    public void OnGuideEnded() { }
    public void Update() { }
    public void Clean() { }
}
