namespace Nuvlet;

/// <summary>What a plug-in tells the game.</summary>
[NotUsed]
public record MessageBase
{
    /// <summary>One of the kinds of messages of <see cref="Constants"/>.</summary>
    public int msg { get; set; }

    public string? pluginId { get; set; }
    public string? context { get; set; }
    public SDKError? error { get; set; }

    public void Clear() => (msg, pluginId, context, error) = (0, "", "", null);
}

[NotUsed]
public sealed record MSGPayment(PaymentInfo? paymentInfo) : MessageBase;
[NotUsed]
public sealed record MSGPaymentArray(PaymentInfo[] paymentInfos) : MessageBase;
[NotUsed]
public sealed record MSGProductArray(ProductInfo[] productInfos) : MessageBase;

/// <param name="newStatus">One of the network states of <see cref="Constants"/>.</param>
[NotUsed]
public sealed record MSGNetworkStatusChanged(int newStatus) : MessageBase;

[NotUsed]
public readonly record struct SDKPluginError(string pluginId, SDKError error);
[NotUsed]
public sealed record DataStatLogin(string userId);

// What the game asks of a plug-in, and its answer.
[NotUsed]
public sealed record PARAMLogin(int[] permissions, string context);
[NotUsed]
public sealed record PARAMProductArray(ProductInfo[] infos);
[NotUsed]
public sealed record PARAMPay(string productId, string desc, string payload, int count);
[NotUsed]
public sealed record RETPluginArray(PluginDefine[] allPlugins);

/// <summary>Which plug-ins a build has: those of the game and those of the system.</summary>
[NotUsed]
public sealed record SDKJsonConfig(SDKJsonConfig.PluginJsonConfig[] managed, SDKJsonConfig.PluginJsonConfig[] native)
{
    /// <param name="services">Kinds of services of <see cref="Constants"/>.</param>
    public sealed record PluginJsonConfig(string id, string className, int[] services, string appId);
}

// Ads, as a provider in the system's own code would tell of them.
[NotUsed]
public sealed record MSGAdsLoaded(AdsUnitDefine adsUnit) : MessageBase;
[NotUsed]
public sealed record MSGAdsWatched(AdsUnitDefine adsUnit) : MessageBase;
[NotUsed]
public sealed record MSGAdsPlayFinished(AdsUnitDefine adsUnit) : MessageBase;
[NotUsed]
public sealed record MSGAdsAvailabilityChanged(AdsUnitDefine adsUnit, bool newAvailability) : MessageBase;
[NotUsed]
public sealed record PreloadAdsParam(string m_Placement, AD_Type m_Type);
[NotUsed]
public sealed record RETAdsUnitArray(AdsUnitDefine[] units);
[NotUsed]
public sealed record AdPlacement(string m_PlacementId, float m_EcpmFloor, AdUnit m_AdUnit);
