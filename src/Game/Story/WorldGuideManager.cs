namespace Dwellory;

/// <summary>Leads the player's first steps on the home map.</summary>
public sealed class WorldGuideManager
{
    public void Init() { }

    /// <summary>There are no guides yet: nothing is left to learn.</summary>
    public bool IsFinishedGuide(int guideId) => true;

    /// <summary>Starts a guide at a step; false when that can't be now.</summary>
    public bool StartGuide(int id, bool repeat) => false;

    public void Update() { }
    public void Clean() { }
}
