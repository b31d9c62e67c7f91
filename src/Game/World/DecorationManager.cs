namespace Dwellory;

/// <summary>The home map.</summary>
public sealed class DecorationManager
{
    /// <summary>The world that is shown now; none outside the map's scenes.</summary>
    public DecorationWorld? currentWorld { get; private set; }

    public DecorationArea? FindArea(int areaId) => null;

    public DecorationBuildingPoint? FindBuildingPoint(int id) => null;

    /// <summary>The highest area that is open; 0 when there is none.</summary>
    public int GetMaxAreaId() => 0;

    /// <summary>Whether something can be built on a point.</summary>
    public bool IsPointUnlocked(int pointId) => false;

    /// <summary>The map moves. It stands still while it is loaded.</summary>
    public bool EnableUpdate { get; set; }

    /// <summary>Loads all worlds and tells how far it is, from 0 to 1.</summary>
    public async Task LoadDecorationWorld(Action<float> progress)
    {
        await Wait.Frame;
        progress(1);
    }

    /// <summary>Shows a world as a save has it, and hides all others.</summary>
    public void RefreshWorld(int worldId, StorageCookWorld storage, bool fromLogin) { }

    /// <summary>An atlas has come that something on the screen had asked for.</summary>
    public void OnHomeAtlasLoaded(string atlasName) { }

    public void PauseTouch() { }
    public void ResumeTouch() { }

    public void Update() { }

    /// <summary>Hides the current world.</summary>
    public void Clean() { }
}
