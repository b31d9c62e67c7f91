namespace Dwellory;

/// <summary>An area of the home map.</summary>
public sealed class DecorationArea
{
    /// <summary>The area's pictures are loaded.</summary>
    public bool resourceLoaded { get; private set; }
}
