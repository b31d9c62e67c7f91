namespace Dwellory;

/// <summary>The stock of boosts has changed.</summary>
public sealed class RefreshBoostStoreEvent() : BaseEvent("REFRESH_BOOST_STORE");

/// <summary>A purchase has been granted.</summary>
public sealed class RefreshPurchaseStoreEvent() : BaseEvent("REFRESH_PURCHASE_STORE");
