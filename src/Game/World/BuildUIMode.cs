namespace Dwellory;

/// <summary>What the main screen is for at the moment.</summary>
public enum BuildUIMode
{
    /// <summary>The world is not shown.</summary>
    Non,

    Normal,

    /// <summary>The points that can be built on are marked.</summary>
    ShowBuildPoint,

    /// <summary>A point is selected and its buildings stand on the shelf.</summary>
    Decoration,
}
