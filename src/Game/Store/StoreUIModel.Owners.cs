namespace Dwellory;

public sealed partial class StoreUIModel
{
    /// <summary>To whom the products of each type belong. A type without an owner brings nothing.</summary>
    static IProductOwner? OwnerOf(ShopConfig product) => (ProductType)product.ProductType switch
    {
        ProductType.Diamonds or ProductType.MoreDiamonds => new DiamondPacks(),
        ProductType.SpinEnergy or ProductType.SeasonalSpinEnergy or ProductType.SpinEnergyPack => new SpinEnergyPacks(),
        ProductType.Bundle => new FixedBundles(),
        _ => null,
    };
}
