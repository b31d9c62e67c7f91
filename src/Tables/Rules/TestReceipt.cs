using System.Text.Json;

namespace Dwellory.Tables;

/// <summary>The payload of the test store's receipts, which the server reads too.</summary>
/// <param name="Kind">"CONSUMABLE", <see cref="NonConsumable"/> or <see cref="Subscription"/>.</param>
/// <param name="Time">Of the purchase, in milliseconds since 1970.</param>
public sealed record TestReceipt(string ProductId, string Kind, long Time)
{
    public const string Store = "DwelloryTestStore", NonConsumable = "NONCONSUMABLE", Subscription = "SUBSCRIPTION";

    public static readonly TimeSpan SubscriptionPeriod = TimeSpan.FromDays(30);

    /// <summary>Null for any text that is no receipt of the test store.</summary>
    public static TestReceipt? Read(string receipt)
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(receipt) is { } top && top.GetValueOrDefault("Store") == Store
                ? JsonSerializer.Deserialize<TestReceipt>(top.GetValueOrDefault("Payload") ?? "null")
                : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
