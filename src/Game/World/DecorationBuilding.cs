namespace Dwellory;

/// <summary>One of the buildings that can stand on a point of the home map.</summary>
public sealed class DecorationBuilding;
