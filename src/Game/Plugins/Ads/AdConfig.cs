/*
 * Fills two tables of weights by network, one for videos and one for interstitials, and a table of
 * floors by ad unit. ReloadConfigs takes each weight table from the stored settings when Read
 * returns some, otherwise from the plugin configs, and then stores both. Later changes come
 * through the two Update methods, pass the same filter in Replace and are stored at once. The
 * tables are refilled in place, so whoever holds one sees the change.
 */
using System.Globalization;
using System.Text.Json;

namespace Nuvlet;

/// <summary>The weights of the ad networks, for videos and for interstitials, and the floors of their units.</summary>
public sealed class AdConfig : Manager<AdConfig>
{
    public const string AdGlobalKey = "ad/global", InterstitialKey = "ad/globalinterstitial";

    // The mediation stands above the networks and has no weight among them.
    static readonly string[] networks =
    [
        Constants.Admob, Constants.Chartboost, Constants.IronSource, Constants.EngineAds,
        Constants.AdColony, Constants.Audience, Constants.AppLovin,
    ];

    public Dictionary<string, int> AdWeight { get; } = [];
    public Dictionary<string, int> InterstitialWeight { get; } = [];
    public Dictionary<string, float> AdUnitPlacementEcpmDic { get; } = [];

    public override void InitImmediately() => ReloadConfigs();

    /// <summary>
    /// Each table is decided on its own: the video weights may come from storage while the
    /// interstitial weights come from the plugins.
    /// </summary>
    public void ReloadConfigs()
    {
        Reload(AdWeight, AdGlobalKey, static network => network.adsWeight);
        Reload(InterstitialWeight, InterstitialKey, static network => network.interstitialWeight);
        SyncAdConfig();
    }

    [NotUsed] public Dictionary<string, int> GetAdWeight() => AdWeight;
    [NotUsed] public Dictionary<string, int> GetInterstitialWeight() => InterstitialWeight;
    [NotUsed] public int GetAdWeightByPluginName(string? name) => AdWeight.GetValueOrDefault(name ?? "");
    [NotUsed] public int GetInterstitialWeightByPluginName(string? name) => InterstitialWeight.GetValueOrDefault(name ?? "");
    [NotUsed] public float GetEcpmFloorByAdPlacementID(string? placement) => AdUnitPlacementEcpmDic.GetValueOrDefault(placement ?? "");

    public void UpdateAdConfig(Dictionary<string, int>? newConfig) => Update(AdWeight, newConfig);
    public void UpdateInterstitialConfig(Dictionary<string, int>? newConfig) => Update(InterstitialWeight, newConfig);

    public void SyncAdConfig()
    {
        Utils.SaveToLocal(AdGlobalKey, JsonSerializer.Serialize(AdWeight));
        Utils.SaveToLocal(InterstitialKey, JsonSerializer.Serialize(InterstitialWeight));
    }

    /// <summary>
    /// Parses with the invariant culture, so that "0.5" is the same floor on a device that writes
    /// decimals with a comma. A null config or list counts as empty, and a value that is no number
    /// costs only its own entry.
    /// </summary>
    public void ProcessEcpmInfo(AdsPluginInfoBase? config)
    {
        foreach (var (placement, value) in config?.AndroidInterstitialPlacementsWithEcpmFloor ?? [])
            if (float.TryParse(value, CultureInfo.InvariantCulture, out var floor))
                AdUnitPlacementEcpmDic[placement] = floor;
            else
                DebugUtil.LogError("placement {0} ecpm value format error. value is {1}.", placement, value);
    }

    /// <exception cref="JsonException">The text is no table of weights.</exception>
    public static Dictionary<string, int>? ParseWeights(string json) => JsonSerializer.Deserialize<Dictionary<string, int>>(json);

    void Reload(Dictionary<string, int> table, string key, Func<AdsPluginInfoBase, int> weightOf)
    {
        // Stored weights end the reload even when Replace turns them down because none is above 0:
        // the table then keeps what it had, and the plugins are not asked.
        if (StoredAdSettings.Read(key, ParseWeights) is { } stored)
        {
            Replace(table, stored);
            return;
        }
        table.Clear();
        var plugins = PluginsInfoManager.Instance;
        foreach (var name in networks.Where(plugins.UsePlugin))
            if (plugins.GetPluginConfig<AdsPluginInfoBase>(name) is { } network && weightOf(network) > 0)
            {
                table[name] = weightOf(network);
                ProcessEcpmInfo(network);
            }
    }

    void Update(Dictionary<string, int> table, Dictionary<string, int>? weights)
    {
        if (weights is not null && Replace(table, weights))
            SyncAdConfig();
    }

    /// <summary>Only weights above 0 count, and without any the table stays.</summary>
    static bool Replace(Dictionary<string, int> table, Dictionary<string, int> weights)
    {
        // The list is built before the table is cleared, so passing the table itself as the
        // weights loses nothing. {A: 3, B: 0} leaves only A; {A: 0} returns false and changes
        // nothing.
        if (weights.Where(static entry => entry.Value > 0).ToList() is not { Count: > 0 } kept)
            return false;
        table.Clear();
        foreach (var (name, weight) in kept)
            table[name] = weight;
        return true;
    }
}
