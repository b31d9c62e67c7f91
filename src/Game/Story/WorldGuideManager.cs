namespace Dwellory;

/// <summary>Leads the player's first steps on the home map.</summary>
public sealed class WorldGuideManager
{
    public void Init() { }

    /// <summary>There are no guides yet: nothing is left to learn.</summary>
    public bool IsFinishedGuide(int guideId) => true;

    /// <summary>Starts a guide at a step; false when that can't be now.</summary>
    public bool StartGuide(int id, bool repeat) => false;

    /// <summary>Starts the guide that waits for something like this.</summary>
    /// <param name="tr">At what the guide points.</param>
    /// <param name="guideExecuteAction">What a tap does that the guide has asked for.</param>
    public void TriggerWorldGuide(WorldGuideType worldGuideType, string triggerPara1, string triggerPara2, Node tr, Action guideExecuteAction) { }

    /// <summary>What a tap does that a guide has asked for.</summary>
    public Action? GuideExecuteActions { get; set; }

    /// <summary>Ends the guide that is running, if any.</summary>
    public void OnGuideEnded() { }

    public void Update() { }
    public void Clean() { }
}
