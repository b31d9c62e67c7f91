namespace Dwellory;

/// <summary>A place of the home map on which a building stands.</summary>
public sealed class DecorationBuildingPoint;
