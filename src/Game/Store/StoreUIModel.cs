using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

namespace Dwellory;

/// <summary>What the player can buy, and what happens when they do.</summary>
public sealed partial class StoreUIModel : Manager<StoreUIModel>
{
    public void RefreshDailyDealRedPoint() { }

    /// <summary>From where the latest purchase came.</summary>
    public BIIAPExtra biExtraData { get; set; } = new();

    /// <summary>Draws the goods of the day anew when their time is over.</summary>
    public void CheckGenerateDailySale() { }

    /// <summary>What a product costs, as the player reads it.</summary>
    public string GetPriceText(ShopConfig product) => "$" + product.Price;

    /// <summary>Begins the purchase of a product of the store.</summary>
    public void Purchase(int purchaseId, BIIAPExtra biExtraData) { }

    /// <summary>Where in the game the store was opened, for the makers.</summary>
    public sealed class BIIAPExtra
    {
        public string data1 { get; set; } = "";
        public string data2 { get; set; } = "";
        public MonetizationIAPEventPlacement placement { get; set; }
    }
}
