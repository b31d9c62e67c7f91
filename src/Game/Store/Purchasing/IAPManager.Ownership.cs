/*
 * Works out which subscriptions and non-consumables the player owns, by combining flags kept per
 * product, the store's receipts and the server's answer. CheckSubscriptionAndNonConsumableState
 * asks the server, either once for the player or once per receipt, and hands the ids in
 * _checkProductIds to its callback. Restoring purchases ends in the same check by receipts.
 * Receipts are first filtered locally, so only products that the store shows as owned or still
 * running are sent.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace TorvikSDK;

/// <summary>What the player owns for good or by subscription. The game sells only consumables, so this rests.</summary>
public sealed partial class IAPManager
{
    readonly Dictionary<string, bool> ownedProducts = [];
    /// <summary>
    /// The ids from the last check that brought an answer. A check replaces the list as a whole, so
    /// after a failure the callback still gets the earlier ids.
    /// </summary>
    List<string> _checkProductIds = [];
    Action<List<string>>? _restoreCompleted;
    /// <summary>
    /// Set while CheckByPlayer waits for its reply. A check of either kind that starts meanwhile
    /// skips the server and reports the stored ids.
    /// </summary>
    bool isCheckRequestLocked;

    /// <summary>The latest check of ownership was answered.</summary>
    public bool DidCheckSubscribeState { get; private set; }

    /// <summary>Null until the store has started. A consumable is owned between its payment and its confirmation.</summary>
    [NotUsed]
    public Dictionary<string, EProductType>? GetOwnedProducts() => !isInitialized
        ? null
        : Definitions.Where(known => ownedProducts.GetValueOrDefault(known.Id)).GroupBy(static known => known.Id)
            .ToDictionary(static kinds => kinds.Key, static kinds => kinds.Last().Type);

    /// <summary>
    /// Before the store has started the dictionary is null, which gives false here.
    /// </summary>
    [NotUsed] public bool HasOwnedProduct(string productId) => GetOwnedProducts()?.ContainsKey(productId) == true;

    [NotUsed]
    public string GetOwnedProductsFormatString() =>
        string.Concat((GetOwnedProducts() ?? []).Select(static owned => $"{owned.Key} : {owned.Value}\n"));

    /// <summary>
    /// A non-consumable needs only a receipt, while a subscription must also be running now.
    /// Consumables are left out even if they have a receipt.
    /// </summary>
    public List<StoreProduct> GetAvailableSubscriptionAndNonConsumableProducts() =>
    [
        .. (GetAllProductInfo() ?? []).Where(product => product.HasReceipt && product.Type switch
        {
            EProductType.NONCONSUMABLE => true,
            EProductType.SUBSCRIPTION => RunningSubscription(product) is not null,
            _ => false,
        }),
    ];

    [NotUsed]
    public SubscriptionInfo? GetAvailableSubscriptionInfo(string productId) =>
        FindProduct(productId) is { HasReceipt: true } product ? RunningSubscription(product) : null;

    /// <summary>In milliseconds.</summary>
    [NotUsed]
    public double GetRemainingTime(string productId) => GetAvailableSubscriptionInfo(productId)?.RemainingTime.TotalMilliseconds ?? 0;

    [NotUsed] public bool IsSubscribed(string productId) => GetAvailableSubscriptionInfo(productId) is not null;

    /// <summary>
    /// The receipt's form is checked before the store is asked to read a subscription from it; a
    /// subscription that has expired gives null.
    /// </summary>
    SubscriptionInfo? RunningSubscription(StoreProduct product) =>
        CheckIfProductIsAvailableForSubscriptionManager(product.Receipt)
        && Store.GetSubscriptionInfo(product) is { IsSubscribed: true, IsExpired: false } info ? info : null;

    /// <summary>Whether a receipt is of a kind from which a subscription can be read.</summary>
    public static bool CheckIfProductIsAvailableForSubscriptionManager(string receipt)
    {
        if (Decode(receipt) is not { } top || !top.ContainsKey("Payload"))
            return false;
        // Google's receipt is JSON nested as text: Payload holds json, which holds
        // developerPayload, and that must contain both trial keys. If any layer is missing or
        // unreadable, Decode passes null along and the result is false. For the other stores
        // listed, the name and the presence of Payload are enough.
        return top["Store"]?.ToString() switch
        {
            "GooglePlay" => Decode(Decode(Decode(top["Payload"])?["json"])?["developerPayload"]) is { } payload
                && payload.ContainsKey("is_free_trial") && payload.ContainsKey("has_introductory_price_trial"),
            "AppleAppStore" or "AmazonApps" or "MacAppStore" or TestStore.Name => true,
            _ => false,
        };

        // ToString gives the bare text of a JSON string and the JSON of an object, so a layer may
        // come in either form. Valid JSON that isn't an object, such as an array, becomes null
        // like broken text does.
        static JsonObject? Decode(JsonNode? text)
        {
            try
            {
                return text is null ? null : JsonNode.Parse(text.ToString()) as JsonObject;
            }
            catch (JsonException)
            {
                return null;
            }
        }
    }

    /// <summary>
    /// Asks the server which products are owned. When it doesn't answer, the callback gets those of the check before.
    /// </summary>
    /// <param name="ignoreReceipt">Ask by the player, not by the store's receipts.</param>
    [NotUsed]
    public void CheckSubscriptionAndNonConsumableState(bool ignoreReceipt, Action<List<string>>? checkCompleted) => Run(async () =>
    {
        if (Machine.IsOnline && !isCheckRequestLocked)
            await (ignoreReceipt ? CheckByPlayer() : CheckByReceipts());
        // Also reached when the check was skipped, offline or locked, so the caller still gets a
        // list.
        checkCompleted?.Invoke(_checkProductIds);
    });

    async Task CheckByPlayer()
    {
        isCheckRequestLocked = true;
        var (reply, _, _) = await Ask<CCheckSubPayments, SCheckSubPayments>(new());
        (isCheckRequestLocked, DidCheckSubscribeState) = (false, reply is not null);
        if (reply is not null)
            _checkProductIds = [.. LiveIn(reply).Distinct()];
    }

    async Task CheckByReceipts()
    {
        var products = GetAvailableSubscriptionAndNonConsumableProducts();
        var (open, isLastAnswered, owned) = (products.Count, true, new List<string>());
        // The requests go out together without waiting for each other. Each reply or error lowers
        // open by one, so three products bring it from 3 to 0.
        foreach (var product in products)
            APIManager.Instance.Send<CCheckSubPayments, SCheckSubPayments>(
                new()
                {
                    ProductId = product.Id,
                    Receipt = product.Receipt,
                    PurchaseType = (CCheckSubPayments.Types.PurchaseType)product.Type,
                },
                reply =>
                {
                    // The id that was asked about is recorded, not the one in the reply; the reply
                    // only has to contain something live.
                    if (LiveIn(reply).Any())
                        owned.Add(product.Id);
                    (open, isLastAnswered) = (open - 1, true);
                },
                (_, _, _) => (open, isLastAnswered) = (open - 1, false));
        await Wait.Until(() => open == 0);
        DidCheckSubscribeState = isLastAnswered;
        // Without products nothing is sent and open is 0 at once. The check then counts as
        // answered, but the stored ids stay as they were.
        if (isLastAnswered && products.Count > 0)
            _checkProductIds = owned;
    }

    /// <summary>
    /// An entry with an empty id or no time left doesn't count as owned.
    /// </summary>
    static IEnumerable<string> LiveIn(SCheckSubPayments reply) =>
        reply.Subscriptions.Where(static one => one.ProductId != "" && one.RemainingTime != 0).Select(static one => one.ProductId);

    [NotUsed]
    public void RestorePurchases(Action<List<string>>? restoreCompleted)
    {
        // Null keeps the callback of an earlier call. It is not cleared after use, so a later
        // OnTransactionsRestored reports to it again.
        _restoreCompleted = restoreCompleted ?? _restoreCompleted;
        OnTransactionsRestored(true);
    }

    [NotUsed]
    public void OnTransactionsRestored(bool success) => Stage.Post(() =>
    {
        // A failed restore reports an empty list and leaves the stored ids untouched.
        if (success)
            CheckSubscriptionAndNonConsumableState(false, ids => _restoreCompleted?.Invoke(ids));
        else
            _restoreCompleted?.Invoke([]);
    });
}
