namespace Dwellory;

/// <summary>Moves and zooms the home map's camera.</summary>
public sealed class PinchMapComponent : Component
{
    int locks;

    public bool IsLocked => locks > 0;

    /// <summary>The zoom, seen from the one at the start.</summary>
    public float CurrentCameraScale => 1;

    /// <summary>The player can't move the map until each of these calls was undone.</summary>
    public void DisableMove() => locks++;

    /// <summary>Shows the place where visitors of an area begin.</summary>
    public void FocusVisitPosition(int areaId) { }

    public void EnableMove() => locks = Math.Max(0, locks - 1);
}
