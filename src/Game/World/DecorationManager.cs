namespace Dwellory;

/// <summary>The home map.</summary>
public sealed class DecorationManager
{
    /// <summary>The world that is shown now; none outside the map's scenes.</summary>
    public DecorationWorld? currentWorld { get; private set; }

    public DecorationArea? FindArea(int areaId) => null;

    public void Update() { }

    /// <summary>Hides the current world.</summary>
    public void Clean() { }
}
