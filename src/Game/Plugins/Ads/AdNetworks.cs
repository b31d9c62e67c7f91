namespace Nuvlet;

/// <summary>What an ad network needs to know. In the lists a key is an ad unit's id, and its value the unit's floor.</summary>
public abstract class AdsPluginInfoBase(string name) : PluginsInfoBase(name)
{
    public int adsWeight, interstitialWeight;
    public KVPair[]? iOSInterstitialPlacementsWithEcpmFloor, AndroidInterstitialPlacementsWithEcpmFloor;
    public KVPair[]? iOSRewardedPlacementsWithEcpmFloor, AndroidRewardedPlacementsWithEcpmFloor;
}

public sealed class AdmobConfigInfo() : AdsPluginInfoBase(Constants.Admob)
{
    public string? iOSAppID, AndroidAppID;
}

public sealed class ChartboostConfigInfo() : AdsPluginInfoBase(Constants.Chartboost)
{
    public string? iOSAppID, iOSAppSecret, AndroidAppID, AndroidAppSecret;
    public bool supportRewardVideo, supportInterstitial;
}

public sealed class IronSourceConfigInfo() : AdsPluginInfoBase(Constants.IronSource)
{
    public string? iOSAppKey, AndroidAppKey;
}

public sealed class EngineAdsConfigInfo() : AdsPluginInfoBase(Constants.EngineAds)
{
    public string? iOSAppID, AndroidAppID;
}

public sealed class AdColonyConfigInfo() : AdsPluginInfoBase(Constants.AdColony)
{
    public string? iOSAppID, iOSZoneID, AndroidAppID, AndroidZoneID;
}

public sealed class AudienceConfigInfo() : AdsPluginInfoBase(Constants.Audience);

public sealed class AppLovinConfigInfo() : AdsPluginInfoBase(Constants.AppLovin)
{
    public string? SDKKey;
}

public sealed class MAXConfigInfo() : AdsPluginInfoBase(Constants.MAX)
{
    public string? SDKKey;
}
