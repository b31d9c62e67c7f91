/*
 * Keeps ads on hand from a mediation and translates its reports into the game's ad events.
 * Initialize reads the unit ids and starts the mediation, whose callback subscribes OnReport and
 * requests the first load of both kinds. After that the cycle feeds itself: a failed load, a
 * failed display or a hidden ad requests the next load. PlayAds only begins a show; its end
 * arrives in OnReport and goes on to the AdsEventDispatcher.
 */
namespace Nuvlet;

/// <summary>A mediation of ads. Each load gets one report; a show ends with "hidden" or "failed to display".</summary>
public interface IAdMediation
{
    event Action<AD_Type, AdReport>? Reported;

    void Start(string sdkKey, Action initialized);
    void Load(AD_Type kind, string unitId);
    bool IsReady(AD_Type kind, string unitId);
    void Show(AD_Type kind, string unitId, string? placement);
}

public enum AdReport { Loaded, LoadFailed, FailedToDisplay, Displayed, Clicked, RewardReceived, Hidden }

/// <summary>The provider over the mediation: it keeps one video and one interstitial loaded.</summary>
public sealed class MaxPlugin(IAdMediation mediation) : IAdsProvider
{
    const int LoadDelay = 2000; // milliseconds

    /// <summary>
    /// Filled by Initialize. While a kind is missing, PlayAds and IsAdsReady answer false, but
    /// RequestLoad and OnReport index directly and need the entry.
    /// </summary>
    readonly Dictionary<AD_Type, string> unitIds = [];
    /// <summary>
    /// Carries the reward from RewardReceived to Hidden. One flag serves both kinds, so shows must
    /// not overlap; PlayAds clears it so that nothing is left over from an earlier show.
    /// </summary>
    bool m_Need_Reward;

    static AdsEventDispatcher Reports => SDK.GetInstance().m_AdsDispather;

    /// <exception cref="InvalidDataException">The configuration names no unit for one of the kinds.</exception>
    public override void Initialize()
    {
        // Without a configuration the ids stay empty and the mediation is not started, so later
        // calls to PlayAds return false.
        if (PluginsInfoManager.Instance.GetPluginConfig<MAXConfigInfo>(Constants.MAX) is not { } config)
        {
            DebugUtil.LogError("MAX config is null. please check SDKEditor");
            return;
        }
        m_PluginDefine = new PluginDefine(config.SDKKey ?? "", Constants.MAX, "1.0");
        // Only the key of the first entry counts: [a, b] gives a. A null or empty list throws
        // here, before the mediation has started.
        unitIds[AD_Type.Interstitial] = FirstOf(config.AndroidInterstitialPlacementsWithEcpmFloor);
        unitIds[AD_Type.RewardVideo] = FirstOf(config.AndroidRewardedPlacementsWithEcpmFloor);
        mediation.Start(m_PluginDefine.m_PluginParam, OnInitialized);

        static string FirstOf(KVPair[]? units) =>
            units is [var first, ..] ? first.key : throw new InvalidDataException("The mediation lacks an ad unit.");
    }

    public override bool PlayAds(AdsUnitDefine unit, string? placement)
    {
        m_Need_Reward = false;
        if (!unitIds.TryGetValue(unit.m_Type, out var id))
            return false;
        if (!IsAdsReady(unit))
        {
            // The unit that was reported has lapsed, and no other comes by itself.
            RequestLoad(unit.m_Type);
            return false;
        }
        // The show can still fail after this. That comes as FailedToDisplay and ends in
        // ProcessAdsPlayFinished with an error, so true is right either way.
        mediation.Show(unit.m_Type, id, placement);
        return true;
    }

    public override bool IsAdsReady(AdsUnitDefine unit) =>
        unitIds.TryGetValue(unit.m_Type, out var id) && mediation.IsReady(unit.m_Type, id);

    /// <summary>The loads begin when the mediation has started.</summary>
    public override List<AdsUnitDefine>? PreloadAds() => null;

    public override bool DisposeAd(AdsUnitDefine unit) => throw new NotImplementedException();
    public override void DisposePlugin(string pluginName) => throw new NotImplementedException();

    void OnInitialized()
    {
        DebugUtil.Log("Max SDK init successfully");
        // Subscribes before the first loads are requested, so that none of their reports is
        // missed. A second run would handle each report twice.
        mediation.Reported += OnReport;
        RequestLoad(AD_Type.Interstitial);
        RequestLoad(AD_Type.RewardVideo);
    }

    /// <summary>
    /// A failed load leads back here through OnReport with no limit on the tries; the delay keeps
    /// that loop from spinning while nothing can be loaded.
    /// </summary>
    void RequestLoad(AD_Type kind) =>
        DelayActionManager.Instance.DebounceInMainThread(unitIds[kind], LoadDelay, () => mediation.Load(kind, unitIds[kind]));

    void OnReport(AD_Type kind, AdReport report)
    {
        DebugUtil.Log("MaxPlugin : adUnit {0} {1}.", unitIds[kind], report);
        var unit = new AdsUnitDefine { m_Type = kind, m_PluginName = Constants.MAX };
        var isVideo = kind == AD_Type.RewardVideo;
        // First: whoever hears of the end may fail, and then no other unit would ever come.
        if (report is AdReport.LoadFailed or AdReport.FailedToDisplay or AdReport.Hidden)
            RequestLoad(kind);
        switch (report)
        {
            case AdReport.Loaded:
                Reports.ProcessAdsLoaded(unit, null);
                break;
            case AdReport.LoadFailed:
                Reports.ProcessAdsLoaded(unit, Failure("load"));
                break;
            case AdReport.FailedToDisplay:
                Reports.ProcessAdsPlayFinished(unit, Failure("display"));
                break;
            // These two go to the login service alone and raise no dispatcher event; without a
            // login service they are dropped.
            case AdReport.Displayed or AdReport.Clicked:
                SDK.GetInstance().loginService?.LogAdEvent(
                    kind, report == AdReport.Clicked ? AD_Event_Type.Click : AD_Event_Type.Impression);
                break;
            case AdReport.RewardReceived:
                m_Need_Reward = true;
                break;
            case AdReport.Hidden:
                // A video carries the same text that Initialize gave to the mediation as its key;
                // an interstitial carries null.
                unit.m_PluginParam = isVideo ? m_PluginDefine.m_PluginParam : null;
                Reports.ProcessAdsPlayFinished(unit, null);
                // The reward is paid only once the ad is hidden, and after the end of play has
                // been reported, so subscribers hear onAdsPlayFinish before onAdsWatched.
                if (m_Need_Reward)
                    Reports.ProcessAdsWatched(unit);
                m_Need_Reward = false;
                break;
        }

        // A rewarded video that could not be loaded gives "max rewarded load fail".
        SDKError Failure(string step) => new(Constants.kErrorUnknown, 0, $"max {(isVideo ? "rewarded" : "interstitial")} {step} fail");
    }
}
