namespace Dwellory;

/// <summary>The home map.</summary>
public sealed class DecorationManager
{
    /// <summary>The world that is shown now; none outside the map's scenes.</summary>
    public DecorationWorld? currentWorld { get; private set; }

    public DecorationArea? FindArea(int areaId) => null;

    /// <summary>The highest area that is open; 0 when there is none.</summary>
    public int GetMaxAreaId() => 0;

    /// <summary>Whether something can be built on a point.</summary>
    public bool IsPointUnlocked(int pointId) => false;

    public void PauseTouch() { }
    public void ResumeTouch() { }

    public void Update() { }

    /// <summary>Hides the current world.</summary>
    public void Clean() { }
}
