namespace Dwellory;

/// <summary>The stock of boosts has changed.</summary>
[NotUsed]
public sealed class RefreshBoostStoreEvent() : BaseEvent("REFRESH_BOOST_STORE");

/// <summary>A purchase has been granted.</summary>
public sealed class RefreshPurchaseStoreEvent() : BaseEvent("REFRESH_PURCHASE_STORE");

/// <summary>The daily deal was drawn anew.</summary>
public sealed class DailySaleRefreshEvent() : BaseEvent("DAILY_SALE_REFRESH");

/// <summary>A promotion or the daily sale has changed.</summary>
public sealed class StoreActivityRefreshEvent() : BaseEvent("STORE_ACTIVITY_REFRESH");

/// <summary>A first-pay purchase has been granted.</summary>
public sealed class RefreshStoreEvent() : BaseEvent("REFRESH_STORE");

public sealed class FirstPayOpenEvent() : BaseEvent("FIRST_PAY_OPEN");

public sealed class FirstPayCloseEvent() : BaseEvent("FIRST_PAY_CLOSE");
