namespace Dwellory;

/// <summary>What one card of an offer window shows. Its goods travel with the purchase, so that it pays what was shown.</summary>
public sealed record Offer(int ShopItemId, PurchaseGoods Goods)
{
    /// <summary>In US dollars, for the reports.</summary>
    public float Price { get; init; }

    /// <summary>In place of the product's price.</summary>
    public string? PriceText { get; init; }

    /// <summary>The price that is struck through; empty for none.</summary>
    public string OldPriceText { get; init; } = "";

    /// <summary>Such as "50%"; empty for none.</summary>
    public string Discount { get; init; } = "";

    public bool IsSoldOut { get; init; }

    /// <summary>What the product is called after has no use any more: the card goes by what it holds.</summary>
    public bool IsNamesakeGone { get; init; }

    /// <summary>So many of the last lines are a bonus.</summary>
    public int ExtraLines { get; init; }

    /// <summary>Of its building; without one, in place of the product's own picture.</summary>
    public Sprite? Picture { get; init; }

    /// <summary>A special sale lays out its lines and names their pictures itself.</summary>
    public SaleConfig? Sale { get; init; }

    public static Sprite? SpinEnergyPicture =>
        ResourcesManager.Instance.GetSpriteVariant("CommonIconsAtlas", "Common_Currency_Energy_2");

    /// <summary>A product that holds nothing but its amount of spin energy.</summary>
    public static Offer OfSpinEnergy(ShopConfig product) =>
        new(product.Id, new([new(ConstDefine.RESOURCE_SPIN_ENERGY_ID, product.Amount)])) { Price = product.Price };

    public static string Percent(float discount) => discount > 0 ? FormattableString.Invariant($"{discount}%") : "";
}
