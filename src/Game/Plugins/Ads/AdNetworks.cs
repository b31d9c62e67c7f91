/*
 * Holds one settings class per ad network, each passing its constant name to the shared base.
 * AdConfig asks the plugin manager for a network by such a name and reads it as AdsPluginInfoBase,
 * so only the weights and floors of the base count there.
 */
namespace Nuvlet;

/// <summary>What an ad network needs to know. In the lists a key is an ad unit's id, and its value the unit's floor.</summary>
public abstract class AdsPluginInfoBase(string name) : PluginsInfoBase(name)
{
    /// <summary>
    /// A weight of 0, the default, keeps the network out of that table when AdConfig fills it from
    /// the plugin configs. The two are judged apart: 5 and 0 means videos only.
    /// </summary>
    public int adsWeight, interstitialWeight;
    public KVPair[]? AndroidInterstitialPlacementsWithEcpmFloor, AndroidRewardedPlacementsWithEcpmFloor;
    [NotUsed] public KVPair[]? iOSInterstitialPlacementsWithEcpmFloor, iOSRewardedPlacementsWithEcpmFloor;
}

public sealed class AdmobConfigInfo() : AdsPluginInfoBase(Constants.Admob)
{
    [NotUsed] public string? iOSAppID, AndroidAppID;
}

public sealed class ChartboostConfigInfo() : AdsPluginInfoBase(Constants.Chartboost)
{
    [NotUsed] public string? iOSAppID, iOSAppSecret, AndroidAppID, AndroidAppSecret;
    [NotUsed] public bool supportRewardVideo, supportInterstitial;
}

public sealed class IronSourceConfigInfo() : AdsPluginInfoBase(Constants.IronSource)
{
    [NotUsed] public string? iOSAppKey, AndroidAppKey;
}

public sealed class EngineAdsConfigInfo() : AdsPluginInfoBase(Constants.EngineAds)
{
    [NotUsed] public string? iOSAppID, AndroidAppID;
}

public sealed class AdColonyConfigInfo() : AdsPluginInfoBase(Constants.AdColony)
{
    [NotUsed] public string? iOSAppID, iOSZoneID, AndroidAppID, AndroidZoneID;
}

public sealed class AudienceConfigInfo() : AdsPluginInfoBase(Constants.Audience);

public sealed class AppLovinConfigInfo() : AdsPluginInfoBase(Constants.AppLovin)
{
    [NotUsed] public string? SDKKey;
}

public sealed class MAXConfigInfo() : AdsPluginInfoBase(Constants.MAX)
{
    public string? SDKKey;
}
