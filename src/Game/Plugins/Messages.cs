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
public sealed record MSGPayment(PaymentInfo? paymentInfo = null) : MessageBase;
[NotUsed]
public sealed record MSGPaymentArray(PaymentInfo[]? paymentInfos = null) : MessageBase;
[NotUsed]
public sealed record MSGProductArray(ProductInfo[]? productInfos = null) : MessageBase;

/// <param name="newStatus">One of the network states of <see cref="Constants"/>.</param>
[NotUsed]
public sealed record MSGNetworkStatusChanged(int newStatus = 0) : MessageBase;

[NotUsed]
public readonly record struct SDKPluginError(string? pluginId, SDKError? error);
[NotUsed]
public sealed record DataStatLogin(string? userId = null);

// What the game asks of a plug-in, and its answer.
[NotUsed]
public sealed record PARAMLogin(int[]? permissions = null, string? context = null);
[NotUsed]
public sealed record PARAMProductArray(ProductInfo[]? infos = null);
[NotUsed]
public sealed record PARAMPay(string? productId = null, string? desc = null, string? payload = null, int count = 0);
[NotUsed]
public sealed record RETPluginArray(PluginDefine[]? allPlugins = null);

/// <summary>Which plug-ins a build has: those of the game and those of the system.</summary>
[NotUsed]
public sealed record SDKJsonConfig(SDKJsonConfig.PluginJsonConfig[]? managed = null, SDKJsonConfig.PluginJsonConfig[]? native = null)
{
    /// <param name="services">Kinds of services of <see cref="Constants"/>.</param>
    public sealed record PluginJsonConfig(string? id = null, string? className = null, int[]? services = null, string? appId = null);
}

// Ads, as a provider in the system's own code would tell of them.
[NotUsed]
public sealed record MSGAdsLoaded(AdsUnitDefine? adsUnit = null) : MessageBase;
[NotUsed]
public sealed record MSGAdsWatched(AdsUnitDefine? adsUnit = null) : MessageBase;
[NotUsed]
public sealed record MSGAdsPlayFinished(AdsUnitDefine? adsUnit = null) : MessageBase;
[NotUsed]
public sealed record MSGAdsAvailabilityChanged(AdsUnitDefine? adsUnit = null, bool newAvailability = false) : MessageBase;
[NotUsed]
public sealed record PreloadAdsParam(string? m_Placement = null, AD_Type m_Type = AD_Type.Unknown);
[NotUsed]
public sealed record RETAdsUnitArray(AdsUnitDefine[]? units = null);
[NotUsed]
public sealed record AdPlacement(string? m_PlacementId = null, float m_EcpmFloor = 0, AdUnit? m_AdUnit = null);
