namespace Dwellory;

public sealed partial class StoreUIModel
{
    /// <summary>To whom the products of each type belong. A type without an owner brings nothing.</summary>
    internal static IProductOwner? OwnerOf(ProductType type) => type switch
    {
        ProductType.Diamonds or ProductType.MoreDiamonds => new DiamondPacks(),
        ProductType.SpinEnergy or ProductType.SeasonalSpinEnergy or ProductType.SpinEnergyPack => new SpinEnergyPacks(),
        ProductType.Bundle => new FixedBundles(),
        ProductType.StarterPack => StarterPackModel.Instance,
        ProductType.SpecialSale => SaleModel.Instance,
        ProductType.BeachPartyBuildings => BeachPartyActivityBuildingSaleModel.Instance,
        ProductType.BeachParty => BeachPartyActivitySaleModel.Instance,
        ProductType.FailBundle => MoreguestBundleModel.Instance,
        ProductType.DoubleFlower => DoubleFlowerActivityModel.Instance,
        ProductType.DailySale => StoreDailySaleModel.Instance,
        ProductType.GreenNotes => GreenNotesModel.Instance,
        ProductType.SpinSpecialGift or ProductType.FriendTreeSpecialGift => SalePackModel.Instance,
        ProductType.PropRush => LevelPropRushBundleModel.Instance,
        ProductType.Halloween => HalloweenBundleModel.Instance,
        ProductType.PiggyBank => PiggyBankActivityModel.Instance,
        _ => null,
    };

    /// <summary>Each granted line is reported as a success of the purchase.</summary>
    static bool ReportsLines(ProductType type) => type is not (ProductType.FailBundle or ProductType.GreenNotes
        or ProductType.SpinSpecialGift or ProductType.FriendTreeSpecialGift or ProductType.PropRush or ProductType.Halloween);
}
