namespace Dwellory;

/// <summary>Offers that come with a step of the player's progress.</summary>
public sealed class SalePackModel : Manager<SalePackModel>
{
    public void OnUnlockBuildingPoint(int pointId) { }
}
