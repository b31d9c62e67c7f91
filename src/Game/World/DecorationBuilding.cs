namespace Dwellory;

/// <summary>One of the buildings that can stand on a point of the home map.</summary>
public sealed class DecorationBuilding
{
    public DecorationBuildingConfig Config { get; } = new();
    public Node? TipTransform => null;
    public System.Numerics.Vector3 CollectTipUIPosition => default;
}
