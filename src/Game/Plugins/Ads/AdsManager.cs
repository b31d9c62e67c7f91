/*
 * Takes in ads as providers report them loaded, keeps them in one ready list per type, and plays
 * the best on request. Initialize has to run first: it registers the provider, subscribes to the
 * dispatcher and only then starts the loading. A show runs from Play to OnAdsPlayFinish and, for a
 * video that was watched, OnAdsWatched, and these two may come in either order. The Show object in
 * current joins them and calls the caller back.
 */
using static TorvikSDK.Network.API.Protocol.BiEventCommon.Types;

namespace Nuvlet;

/// <summary>Keeps the ads that the providers have loaded and shows one at a time. Each show that begins is answered once.</summary>
public sealed class AdsManager : Manager<AdsManager>
{
    static readonly string[] tooHeavyForWeakDevices =
        [Constants.IronSource, Constants.EngineAds, Constants.AppLovin, Constants.AdColony, Constants.Chartboost];

    readonly List<AdsUnitDefine> m_InterstitialReady = [], m_RewardReady = [];
    readonly Dictionary<string, IAdsProvider> m_PluginsMap = [];
    /// <summary>
    /// Null until the first show, and kept after the end, because OnAdsWatched may still have to
    /// mark it as earned. Whether a new show may begin therefore depends on IsOver.
    /// </summary>
    Show? current;

    static AdsEventDispatcher Reports => SDK.GetInstance().m_AdsDispather;

    /// <summary>
    /// Subscribes before PreloadAds, so that a load that finishes at once is not missed. Call it
    /// once: a second call would add each handler again, and a loaded unit would enter its list
    /// twice.
    /// </summary>
    public void Initialize(bool isLowPowerDevice)
    {
        InitializeAllPlugins(isLowPowerDevice);
        Reports.onAdsLoadFinish += OnAdsLoadFinish;
        Reports.onAdsPlayFinish += OnAdsPlayFinish;
        Reports.onAdsAvailabilityChanged += OnAdsAvailabilityChanged;
        Reports.onAdsWatched += OnAdsWatched;
        Reports.onAdsClick += OnAdsClick;
        Reports.onAdsImpression += OnAdsImpression;
        foreach (var provider in m_PluginsMap.Values)
            provider.PreloadAds();
    }

    /// <summary>Stops listening to loads and shows.</summary>
    [NotUsed]
    public void Clear()
    {
        Reports.onAdsLoadFinish -= OnAdsLoadFinish;
        Reports.onAdsPlayFinish -= OnAdsPlayFinish;
        Reports.onAdsAvailabilityChanged -= OnAdsAvailabilityChanged;
        Reports.onAdsWatched -= OnAdsWatched;
    }

    [NotUsed] public void OnDestroy() => Clear();

    public bool IsRewardReady() => Machine.IsOnline && m_RewardReady.Count > 0;
    public bool IsInterstitialReady() => Machine.IsOnline && m_InterstitialReady.Count > 0;
    [NotUsed] public bool IsOfferWallReady() => IsRewardReady();
    [NotUsed] public int RewardBufferCount() => m_RewardReady.Count;
    [NotUsed] public int InterstitialBufferCount() => m_InterstitialReady.Count;
    public string RewardVideoStatus() => Describe(m_RewardReady);
    public string InterstitialStatus() => Describe(m_InterstitialReady);

    /// <summary>Shows the best video. False: it has not begun, and nobody will be called.</summary>
    /// <param name="callback">Hears, after the music is back, whether the reward was earned.</param>
    public bool PlayReward(Action<bool>? callback, string? placement) => IsRewardReady() && Play(m_RewardReady, callback, placement);

    /// <summary>Shows the best interstitial. False: it has not begun, and nobody will be called.</summary>
    public bool PlayInterstitial(Action? callback, string? placement) =>
        Play(m_InterstitialReady, _ => callback?.Invoke(), placement);

    [NotUsed] public bool ShowOfferWall(Action<bool>? callback) => PlayReward(callback, null);

    void InitializeAllPlugins(bool isLowPowerDevice)
    {
        // The networks are reached through the mediation: none has a provider of its own.
        var weights = AdConfig.Instance;
        // The loop only logs. A network in both tables appears once, with its video weight, since
        // DistinctBy keeps the first entry: 5 for videos and 3 for interstitials logs 5.
        foreach (var (name, weight) in weights.AdWeight.Concat(weights.InterstitialWeight).DistinctBy(static entry => entry.Key))
            if (isLowPowerDevice && tooHeavyForWeakDevices.Contains(name))
                DebugUtil.Log("Plugin {0} is not started on a weak device", name);
            else
                DebugUtil.Log("Plugin {0} weight {1}", name, weight);

        var mediation = new MaxPlugin(LocalMediation.Instance);
        mediation.Initialize();
        // Play looks a provider up by the unit's m_PluginName, so the mediation's units must carry
        // this name to be shown.
        m_PluginsMap[Constants.MAX] = mediation;
    }

    bool Play(List<AdsUnitDefine> ready, Action<bool>? callback, string? placement)
    {
        // The order of the tests matters: while a show runs nothing is picked, and the list stays
        // whole. Picking takes the best unit out, and it is not put back if its provider is
        // unknown or refuses to play.
        if (current is { IsOver: false } || AdDispatcher.PickAdsUnitDefine(ready, removeOriginAdsUnit: true) is not { } unit
            || !m_PluginsMap.TryGetValue(unit.m_PluginName, out var provider) || !provider.PlayAds(unit, placement))
            return false;
        DebugUtil.Log("AdsManager: {0} of {1} plays at {2}, {3} left", unit.m_Type, unit.m_PluginName, placement, ready.Count);
        current = new Show(callback);
        OnAdsImpression(unit);
        SendAdEvent(unit, AdEventType.PlayStart);
        return true;
    }

    void OnAdsLoadFinish(AdsUnitDefine? unit, SDKError? error)
    {
        // No error at all and the codes for success and delay go on to the unit; another code only
        // raises the failure event.
        if (error is { err: not (Constants.kErrorSuccess or Constants.kErrorDelayed) })
            EventManager.Instance.Trigger<AdsLoadFailEvent>().Trigger();
        else if (unit is null)
            SDK.FormatDebug("the coming unit is nulllllllllllll");
        else
        {
            // A unit of another type has no list and is not kept, yet its fill is still reported.
            ReadyOf(unit)?.Add(unit);
            AdDispatcher.SortAdUnits(ReadyOf(unit));
            SendAdEvent(unit, AdEventType.Fill);
        }
    }

    void OnAdsPlayFinish(AdsUnitDefine unit, SDKError? error)
    {
        DebugUtil.Log("AdsManager.OnAdsPlayFinish ----> ads play finished for {0}, error is {1}", unit.m_Type, error?.errmsg ?? "null");
        if (error is null)
            SendAdEvent(unit, AdEventType.PlayFinish);
        Drop(unit);
        if (current is not { IsOver: false } show)
            return;
        // A provider tells of the reward right after the end: without one the answer is clear in the next frame.
        show.IsOver = true;
        // The post holds this show and not current: another may have begun by the time it runs,
        // and each still answers its own caller.
        Stage.Post(show.Answer);
    }

    /// <summary>
    /// When the reward comes before the end, only the mark is set, and the posted answer says true.
    /// When it comes between the end and the posted answer, the caller hears true from here, and
    /// the posted call then does nothing.
    /// </summary>
    void OnAdsWatched(AdsUnitDefine unit)
    {
        Drop(unit);
        if (unit.m_Type != AD_Type.RewardVideo || current is not { } show)
            return;
        show.IsEarned = true;
        // The player has seen the end: what it earns is paid in the same frame.
        if (show.IsOver)
            show.Answer();
    }

    static void OnAdsClick(AdsUnitDefine unit) => SDK.GetInstance().loginService?.LogAdEvent(unit.m_Type, AD_Event_Type.Click);
    static void OnAdsImpression(AdsUnitDefine unit) =>
        SDK.GetInstance().loginService?.LogAdEvent(unit.m_Type, AD_Event_Type.Impression);

    static void OnAdsAvailabilityChanged(AdsUnitDefine unit, bool newState) =>
        DebugUtil.Log("AdsManager.OnAdsAvailabilityChanged ----> ads availablility changed for {0}, new state is {1}",
            unit.m_Type, newState);

    /// <summary>
    /// Play has already taken its unit out of the list, and Remove does nothing for a unit that
    /// isn't there, so both the end and the reward may call this.
    /// </summary>
    void Drop(AdsUnitDefine unit)
    {
        if (unit.m_DestorySelf)
            ReadyOf(unit)?.Remove(unit);
    }

    List<AdsUnitDefine>? ReadyOf(AdsUnitDefine unit) => unit.m_Type switch
    {
        AD_Type.RewardVideo => m_RewardReady,
        AD_Type.Interstitial => m_InterstitialReady,
        _ => null,
    };

    static string Describe(List<AdsUnitDefine> units) =>
        string.Concat(units.Select(static unit => $"{unit.m_PluginName} | {unit.m_EcpmFloor} | {unit.m_Weight}\n"));

    static void SendAdEvent(AdsUnitDefine unit, AdEventType type) => Stage.Post(() => BIManager.Instance.SendCommonEvent(new AdEvent
    {
        AdEventType = type,
        Partner = unit.m_PluginName,
        AdUnitId = unit.GetKey(),
        AdUnitType = unit.m_Type.ToString(),
        PredictedEcpm = unit.m_EcpmFloor,
        Place = "TODO",
    }));

    sealed class Show(Action<bool>? callback)
    {
        bool isAnswered;

        public bool IsOver { get; set; }
        public bool IsEarned { get; set; }

        public void Answer()
        {
            if (isAnswered)
                return;
            // Set before the callback runs, so that a call coming back in from there cannot answer
            // twice.
            isAnswered = true;
            Quenlo.AudioManager.ResumeAllMusic();
            callback?.Invoke(IsEarned);
        }
    }
}
