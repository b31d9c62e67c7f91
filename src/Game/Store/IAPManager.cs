namespace TorvikSDK;

/// <summary>Buys products of the platform's store.</summary>
public sealed class IAPManager
{
    /// <summary>Starts purchasing with the ids of the store's products.</summary>
    public void Init(IReadOnlyList<string>? consumableProductIds, IReadOnlyList<string>? nonconsumableProductIds, IReadOnlyList<string>? subProductIds) { }
}
