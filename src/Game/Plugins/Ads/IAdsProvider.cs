/*
 * Sets the contract for an ad provider and the channel through which its results travel. A caller
 * asks a provider whether a unit is ready and tells it to play; PlayAds answers only whether a
 * show began, and the outcome comes through the AdsEventDispatcher, whose Process methods raise
 * the matching event for the subscribers. GroupAdsProvider puts several providers behind the same
 * calls.
 */
namespace Nuvlet;

/// <summary>A service that loads and shows ads. It reports through the <see cref="AdsEventDispatcher"/>.</summary>
public abstract class IAdsProvider : IServiceProvider
{
    [NotUsed] public int m_RewardWeight { get; protected set; }
    [NotUsed] public int m_InterstitialWeight { get; protected set; }
    [NotUsed] public int m_MaxRetryTimes { get; protected set; }
    [NotUsed] public float m_RetryCacheWaitSeconds { get; protected set; }
    [NotUsed] public float m_StartPlayAdsTime { get; protected set; }
    [NotUsed] public AD_PlayingProgress m_VideoPlayProgress { get; protected set; }

    public abstract void Initialize();

    /// <summary>True when the show has begun; then its end is reported, whatever becomes of it.</summary>
    public abstract bool PlayAds(AdsUnitDefine unit, string? placement);

    [NotUsed] public abstract bool DisposeAd(AdsUnitDefine unit);
    public abstract bool IsAdsReady(AdsUnitDefine unit);
    /// <summary>
    /// Null is an allowed answer: MaxPlugin gives it, since its loads start by themselves, and the
    /// group ignores the result.
    /// </summary>
    public abstract List<AdsUnitDefine>? PreloadAds();

    public override string ToString() => $"[AdProvider.Config myDefine:{m_PluginDefine}]";
}

[NotUsed]
public sealed class GroupAdsProvider : GroupServiceProvider
{
    /// <summary>
    /// Evaluated anew at each use; a service that is no IAdsProvider throws InvalidCastException
    /// when the loop reaches it.
    /// </summary>
    IEnumerable<IAdsProvider> Providers => m_AllService.Cast<IAdsProvider>();

    /// <summary>
    /// Any stops at the first provider that returns true, so one call begins at most one show, and
    /// an empty group gives false.
    /// </summary>
    public bool PlayAds(AdsUnitDefine param) => Providers.Any(provider => provider.PlayAds(param, null));
    public bool IsAdsReady(AdsUnitDefine adsUnit) => Providers.Any(provider => provider.IsAdsReady(adsUnit));

    public void PreloadAds(PreloadAdsParam preParams)
    {
        foreach (var provider in Providers)
            provider.PreloadAds();
    }
}

/// <summary>Tells the <see cref="AdsManager"/> what the providers report. An error is null when all went well.</summary>
public sealed class AdsEventDispatcher
{
    public event Action<AdsUnitDefine?, SDKError?>? onAdsLoadFinish;
    public event Action<AdsUnitDefine, bool>? onAdsAvailabilityChanged;
    public event Action<AdsUnitDefine>? onAdsImpression;
    public event Action<AdsUnitDefine>? onAdsWatched;
    public event Action<AdsUnitDefine, SDKError?>? onAdsPlayFinish;
    public event Action<AdsUnitDefine>? onAdsClick;

    /// <summary>
    /// Handlers run at once on the caller's thread, and what one throws reaches the provider that
    /// reported. Without subscribers the report is dropped.
    /// </summary>
    public void ProcessAdsLoaded(AdsUnitDefine? unit, SDKError? error) => onAdsLoadFinish?.Invoke(unit, error);
    [NotUsed]
    public void ProcessAdsAvailabilityChanged(AdsUnitDefine unit, bool newState) => onAdsAvailabilityChanged?.Invoke(unit, newState);
    [NotUsed] public void ProcessAdsImpression(AdsUnitDefine unit) => onAdsImpression?.Invoke(unit);
    public void ProcessAdsWatched(AdsUnitDefine unit) => onAdsWatched?.Invoke(unit);
    public void ProcessAdsPlayFinished(AdsUnitDefine unit, SDKError? error) => onAdsPlayFinish?.Invoke(unit, error);
    [NotUsed] public void ProcessAdsClick(AdsUnitDefine unit) => onAdsClick?.Invoke(unit);
}
