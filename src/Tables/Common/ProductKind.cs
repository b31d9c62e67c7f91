namespace Dwellory.Tables;

/// <summary>
/// What a product of each type holds. A new type is a row here, and an owner in the game's store that hands it out.
/// </summary>
/// <param name="Resource">The column Amount says how much of this it holds; 0 when an offer or a constant says what is in it.</param>
/// <param name="Offer">The rows that say what is in it.</param>
public sealed record ProductKind(ProductType Type, int Resource, Type? Offer = null)
{
    public static IReadOnlyList<ProductKind> All { get; } =
    [
        new(ProductType.Diamonds, ConstDefine.RESOURCE_GEM_ID),
        new(ProductType.SpinEnergy, ConstDefine.RESOURCE_SPIN_ENERGY_ID),
        new(ProductType.MoreDiamonds, ConstDefine.RESOURCE_GEM_ID),
        new(ProductType.Bundle, 0, typeof(BundleConfig)),
        new(ProductType.StarterPack, 0, typeof(SpecialOfferConfig)),
        new(ProductType.PiggyBank, 0, typeof(PiggyBankActivityConfig)),
        new(ProductType.SpecialSale, 0, typeof(ServerSaleConfig)),
        new(ProductType.SeasonalSpinEnergy, ConstDefine.RESOURCE_SPIN_ENERGY_ID),
        new(ProductType.BeachPartyBuildings, 0, typeof(BeachPartyActivityBuildingSaleConfig)),
        new(ProductType.BeachParty, 0, typeof(BeachPartyActivitySaleConfig)),
        new(ProductType.FailBundle, 0, typeof(MoreguestBundleConfig)),
        new(ProductType.DoubleFlower, 0, typeof(DoubleFlowerActivityConfig)),
        new(ProductType.DailySale, 0, typeof(StoreDailySaleConfig)),
        new(ProductType.SpinEnergyPack, ConstDefine.RESOURCE_SPIN_ENERGY_ID),
        new(ProductType.GreenNotes, 0, typeof(GreenNotesConfig)),
        new(ProductType.SpinSpecialGift, ConstDefine.RESOURCE_SPIN_ENERGY_ID),
        new(ProductType.FriendTreeSpecialGift, 0), // the constant FriendTreeSpecialGiftReward
        new(ProductType.PropRush, 0, typeof(LevelPropRushBundleConfig)),
        new(ProductType.Halloween, 0, typeof(HalloweenBundleConfig)),
    ];

    public static ProductKind? Of(ShopConfig product) => All.FirstOrDefault(kind => (int)kind.Type == product.ProductType);

    /// <summary>The kind of what a row of an offer sells.</summary>
    public static ProductKind OfOffer(object row) => All.First(kind => kind.Offer?.IsInstanceOfType(row) == true);
}
