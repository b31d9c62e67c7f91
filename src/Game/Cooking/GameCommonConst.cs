namespace Dwellory;

/// <summary>Fixed values of the kitchens.</summary>
public static class GameCommonConst
{
    /// <summary>Marks objects that pulse when they are tapped.</summary>
    public const string C_DoScaleTag = "DoScale";
}
