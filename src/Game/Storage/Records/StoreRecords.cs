/*
 * Keeps the shop's side of the save: daily sales, granted purchases, sale counters, first payment
 * data and the store activity. The records only store values and count their changes; the rules of
 * a sale lie with their callers. The store activity keeps what a sale offers apart from how far
 * the player has come with it, in two dictionaries with text keys.
 */
namespace TorvikSDK;

public sealed class StorageStore : StorageBase
{
    public StorageList<StorageDailySale> DailySaleData { get; } = new();
    public StorageList<StorageDailySale> DailySalePurchaseData { get; } = new();
    public int DailySalePurchaseCount { get; set => Set(ref field, value); }

    /// <summary>The latest purchases whose goods are in this save.</summary>
    public StorageList<string> GrantedTransactions { get; } = new();
}

public sealed class StorageDailySale : StorageBase
{
    public int Id { get; set => Set(ref field, value); }
    public int State { get; set => Set(ref field, value); }
}

public sealed class StorageCookSale : StorageBase
{
    /// <summary>
    /// The one value of this record that forces a write on the next frame; a lost pop-up time costs
    /// less than a lost purchase count.
    /// </summary>
    public int BuyCount { get; set => SetNow(ref field, value); }
    public Countdown LastPopTime { get; set => Set(ref field, value); }
    public bool IsIgnoreOpenType { get; set => Set(ref field, value); }
}

public sealed class StorageFirstPay : StorageBase
{
    public StorageDictionary<int, int> ProductPurchaseCountDict { get; } = new();
    /// <summary>
    /// Zero is the value of a new or cleared record. It stays in the save, so it outlasts a restart
    /// during a purchase.
    /// </summary>
    public int CachedPurchasingProductId { get; set => Set(ref field, value); }
    public int OpenCount { get; set => Set(ref field, value); }
}

public sealed class StorageStoreActivity : StorageBase
{
    public string BaseConfig { get; set => Set(ref field, value); } = "";
    public StorageDictionary<string, StorageStoreActivityConfig> SaleConfigDict { get; } = new();
    /// <summary>
    /// Nothing here keeps the keys in step with SaleConfigDict, so code that adds or removes a sale
    /// must handle both.
    /// </summary>
    public StorageDictionary<string, StorageStoreActivityState> SaleStateDict { get; } = new();
}

public sealed class StorageStoreActivityConfig : StorageBase
{
    public string SaleId { get; set => Set(ref field, value); } = "";
    public int ProductId { get; set => Set(ref field, value); }
    public string SaleType { get; set => Set(ref field, value); } = "";
    public int SaleData1 { get; set => Set(ref field, value); }
    public int SaleData2 { get; set => Set(ref field, value); }
    public int SaleData3 { get; set => Set(ref field, value); }
    /// <summary>
    /// Start and end are plain numbers, so ForEachTime, which changes only Countdown values, leaves
    /// the sale's period alone.
    /// </summary>
    public ulong StartTime { get; set => Set(ref field, value); }
    public ulong EndTime { get; set => Set(ref field, value); }
    public bool ManualEnd { get; set => Set(ref field, value); }
    public int DisplayStyle { get; set => Set(ref field, value); }
    public string OpenType { get; set => Set(ref field, value); } = "";
    public string OpenParam { get; set => Set(ref field, value); } = "";
    public string Config { get; set => Set(ref field, value); } = "";
}

public sealed class StorageStoreActivityState : StorageBase
{
    public int State { get; set => Set(ref field, value); }
    public int ProductId { get; set => Set(ref field, value); }
    public int PurchaseCount { get; set => Set(ref field, value); }
}
