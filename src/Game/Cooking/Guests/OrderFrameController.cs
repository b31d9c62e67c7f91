namespace Dwellory;

/// <summary>A guest's wishes in their bubble.</summary>
public sealed class OrderFrameController : Component
{
    /// <summary>Wishes that are promised to a food on its way.</summary>
    public List<int> FreezedOrderFoodIndexList { get; private set; } = [];

    /// <summary>Makes the pictures of the level's foods.</summary>
    public void PreloadOrderFood(LevelCollection levelCollection) { }

    /// <summary>The picture of a wish.</summary>
    public Node GetFoodNodeByIndex(int index) => Node;
}
