namespace Dwellory.Tables;

/// <summary>Something that is sold for a time: a product of the store with its own contents and conditions.</summary>
public abstract class OfferConfig
{
    /// <summary>Diamonds that come in place of a building that the player has already.</summary>
    public const int BuildingWorth = 100;

    public int Id { get; set; }
    public int ShopItemId { get; set; }
    public List<int> OpenType { get; set; } = []; // conditions that must hold, each with a parameter
    public List<int> OpenTypeParam { get; set; } = [];
    public float Price { get; set; } // US dollars
    public float OriginalPrice { get; set; } // of the same goods elsewhere in the store, if that is higher
    public int Discount { get; set; } // percent
    public List<int> RewardItemList { get; set; } = [];
    public List<int> RewardItemCountList { get; set; } = [];
}

/// <summary>A row of an activity bundle. Which of these columns count, the rules of its bundle say.</summary>
public abstract class ActivityBundleConfig : OfferConfig
{
    public int MaxBuyCount { get; set; }
    public int BindActivityType { get; set; }
    public int BindActivitySection { get; set; } // below 1: every section
}

/// <summary>The offers of one kind that the server has sent.</summary>
public abstract class OfferConfigManager<T>(string error) : ServerConfig<T>(error) where T : OfferConfig
{
    public IReadOnlyList<T> All => Rows;

    public T? GetFirstConfig() => Rows.FirstOrDefault();
    public T? FindConfig(int shop_id) => Rows.Find(offer => offer.ShopItemId == shop_id);
}
