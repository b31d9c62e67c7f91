/*
 * Gates, plays and books videos and interstitials. Each kind has a table of rules that Passes
 * tries in order until one refuses; the refusal is logged and, if asked for, reported. When none
 * refuses, the Try methods hand over to AdsManager, and an accepted ad goes through OnShow, which
 * reports it, pauses the music and marks the next interstitial to be left out. That mark and the
 * time of the last video let a video hold interstitials back. RecordBackgroundTime has to be
 * called before an interstitial is asked for on the player's return.
 */
using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types.MonetizationAdEventReason;
using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types.MonetizationAdEventType;

namespace Quenlo;

/// <summary>Decides whether a video or an interstitial may show at a place, shows it, and reports shows and refusals.</summary>
public sealed class AdLogicManager : Manager<AdLogicManager>
{
    // Milliseconds.
    public const long INTERSTITAIL_GLOBAL_CD = 360_000, REWARD_GLOBAL_CD = 0, INTERSTITAIL_BLOCK_BY_REWARD_TIME = 120_000;
    const long ShortestBackground = 30_000;

    /// <summary>One test of a gate. The first that refuses decides.</summary>
    /// <param name="Reason">What analytics hears; null for nothing.</param>
    /// <param name="Debounce">Milliseconds within which refusals at one place are reported as one.</param>
    sealed record Rule<TPlace>(string Text, Func<TPlace, bool> Refuses, MonetizationAdEventReason? Reason = null, int Debounce = 0);

    /// <summary>
    /// The lambdas reach the manager through Instance only when they run, so building this static
    /// table needs no manager. The loading test also refuses while there is no ads manager, which
    /// lets the caller use Ads once the gate has passed.
    /// </summary>
    static readonly Rule<RewardedVideoPositionEnum>[] videoGate =
    [
        new("videos are locked", static pos => !Instance.IsRVUnlocked(pos), MonetizationEventReasonAdNewuserlevel, 10_100),
        new("videos are banned", static _ => Instance.isRewardedVideoBanned),
        new("it cools down", static pos => Instance.IsRewardVideoInCD(pos), MonetizationEventReasonAdSeperateCooldown),
        new("it has reached the limit today", static pos => Model.IsRewardedVideoMeetCap(pos),
            MonetizationEventReasonAdOverdisplay, 10_100),
        new("the store was not left often enough", IsStoreOfferEarly, MonetizationEventReasonAdSeperateCooldown),
        new("none is loaded", static pos => !Instance.IsRewardVideoReady(pos), MonetizationEventReasonAdNofill, 500),
    ];

    /// <summary>
    /// Order matters, since the second rule uses up the mark it tests. Within 120 seconds of a
    /// video the first rule refuses and the mark stays; a refusal further down, such as a paid
    /// player's, comes after it is spent. The return from the background ignores the six-minute
    /// cool-down and needs 30 seconds away instead.
    /// </summary>
    static readonly Rule<InterstitialEnumeration>[] interstitialGate =
    [
        new("a video has just played", static _ => Now - Instance.lastRewardTime <= INTERSTITAIL_BLOCK_BY_REWARD_TIME),
        new("this one is left out", static _ => Instance.TakeSkip(), MonetizationEventReasonAdMysteryPower, 1000),
        new("the player has paid", static _ => StoreUIModel.Instance.GetNoADSState(), MonetizationEventReasonAdPaid),
        new("interstitials are locked", static pos => !Instance.IsIntersititailUnlocked(pos), MonetizationEventReasonAdNewuserlevel),
        new("interstitials are banned", static _ => Instance.isInterstitialBanned),
        new("the player was hardly away", static pos => IsReturn(pos) && Now - Instance.backgroundStartTime < ShortestBackground,
            MonetizationEventReasonAdCommonCooldown),
        new("it cools down", static pos => !IsReturn(pos) && Instance.IsIntersititailInCD(pos), MonetizationEventReasonAdSeperateCooldown),
        new("none is loaded", static pos => !Instance.IsInterstitialReady(pos), MonetizationEventReasonAdNofill),
    ];

    bool isInit;
    /// <summary>
    /// Times as Now gives them. 0 stands for never and makes the elapsed time so long that no
    /// cool-down holds.
    /// </summary>
    long lastInterstitialTime, lastRewardTime, backgroundStartTime;

    /// <summary>An interstitial is due when the world is next entered.</summary>
    public bool IsDueInWorld { get; set; }

    [NotUsed] public static bool ReturnChooseSceneState { get => Instance.IsDueInWorld; set => Instance.IsDueInWorld = value; }

    public bool isInterstitialBanned { get; set; }
    public bool isRewardedVideoBanned { get; set; }
    [NotUsed] public long interstitailBannedTime { get; set; }
    [NotUsed] public long rewardedVideoBannedTime { get; set; }

    /// <summary>The next interstitial is left out. Set it before sending the player out of the game.</summary>
    public bool SkipsNextInterstitial { get; set; }

    /// <summary>
    /// Reading this clears the mark, so a second read gives false.
    /// </summary>
    [NotUsed] public bool specialOrder { get => TakeSkip(); set => SkipsNextInterstitial = value; }

    /// <summary>
    /// How often the player leaves the store without buying before a video is offered there: the more they have paid, the
    /// more often.
    /// </summary>
    public static int StoreVisitsBeforeVideo => StorageManager.Instance.GetStorage<StorageCommon>()?.RevenueUSDCents switch
    {
        null or < 199 => 0,
        < 499 => 5,
        < 4999 => 10,
        _ => 20,
    };

    static AdLogicModel Model => AdLogicModel.Instance;
    static AdsManager? Ads => SDK.GetInstance().m_AdsManager;
    static StorageCook? Save => StorageManager.Instance.GetStorage<StorageCook>();
    static long Now => Time.UtcMilliseconds;

    bool TakeSkip()
    {
        (var was, SkipsNextInterstitial) = (SkipsNextInterstitial, false);
        return was;
    }

    [NotUsed]
    public bool Init()
    {
        if (!isInit)
            return isInit = true;
        DebugUtil.LogError("AdManager already inited");
        return false;
    }

    public void RecordBackgroundTime() => backgroundStartTime = Now;
    /// <summary>
    /// Also ends the 120-second hold after a video. The cool-downs of video places are the model's
    /// and stay, and so does SkipsNextInterstitial.
    /// </summary>
    public void ResetAdCD() => (lastInterstitialTime, lastRewardTime) = (0, 0);
    [NotUsed] public string GetAdsStatus() => "";

    // ---- videos

    public bool IsRVUnlocked(RewardedVideoPositionEnum pos) =>
        Model.AdConfig is { } from && UserDataMoudule.Instance.IsLevelUnlocked(from.ADRewardLevel);
    public bool IsRewardVideoInCD(RewardedVideoPositionEnum pos) => Model.IsRewardedVideoInCD(pos);
    public bool IsRewardVideoReady(RewardedVideoPositionEnum pos) => Ads?.IsRewardReady() ?? false;
    [NotUsed]
    public int GetRewardVideoWatchCount(RewardedVideoPositionEnum pos) =>
        Save?.AdVideoWatchCount.GetValueOrDefault(Model.GetStringKeyViaEnum(pos)) ?? 0;

    /// <summary>Whether a video may be offered at a place now.</summary>
    public bool ShouldShowRV(RewardedVideoPositionEnum pos, bool withBI) =>
        Passes(videoGate, pos, withBI, MonetizationEventRewardVideoNotDisplay, RewardedVideoPositionToMonetizationAdEventPlacement(pos));

    /// <summary>Plays a video and then tells, once, whether it was earned. False: there is none, and nobody is called.</summary>
    public bool TryShowRewardedVideo(RewardedVideoPositionEnum pos, Action<bool, string>? cb)
    {
        // The gate's last rule has shown that Ads is there. If PlayReward declines, nothing below
        // is booked.
        if (!ShouldShowRV(pos, withBI: false) || !Ads!.PlayReward(isEarned => RewardedVideoCallBack(pos, isEarned, cb), $"{pos}"))
            return false;
        // Booked as soon as PlayReward accepts, whether or not the video is earned. The 120-second
        // hold on interstitials counts from here too, not from the callback.
        OnShow(MonetizationEventRewardVideoDisplay, RewardedVideoPositionToMonetizationAdEventPlacement(pos));
        Model.AddRewardedVideoWatchCount(pos);
        lastRewardTime = Now;
        return true;
    }

    /// <summary>
    /// The cast works by number, so the members of both enums have to keep matching values. An
    /// undefined place is reported as PlacementRv11.
    /// </summary>
    public static MonetizationAdEventPlacement RewardedVideoPositionToMonetizationAdEventPlacement(RewardedVideoPositionEnum pos) =>
        Enum.IsDefined(pos) ? (MonetizationAdEventPlacement)pos : MonetizationAdEventPlacement.PlacementRv11;

    static void RewardedVideoCallBack(RewardedVideoPositionEnum pos, bool isEarned, Action<bool, string>? cb)
    {
        DebugUtil.Log("Ad: the video at {0} has ended at {1}, earned: {2}", pos, Now, isEarned);
        cb?.Invoke(isEarned, "");
    }

    /// <summary>
    /// A player who has paid 500 cents needs 10 visits: with 9 this refuses, with 10 it doesn't.
    /// Below 199 cents the need is 0, so a count of 0 is enough. Without a save the comparison is
    /// false, and the video isn't held back.
    /// </summary>
    static bool IsStoreOfferEarly(RewardedVideoPositionEnum pos) =>
        pos == RewardedVideoPositionEnum.E_CloseStore && Save?.OpenStoreTimesWithoutPayment < AdLogicManager.StoreVisitsBeforeVideo;

    // ---- interstitials

    public bool IsIntersititailUnlocked(InterstitialEnumeration pos) =>
        Model.AdConfig is { } from && UserDataMoudule.Instance.IsLevelUnlocked(from.ADSettingLevel);
    /// <summary>
    /// The place plays no part: an interstitial at one starts the cool-down for the others. It is
    /// over at exactly 360,000 ms.
    /// </summary>
    public bool IsIntersititailInCD(InterstitialEnumeration pos) => Now - lastInterstitialTime < INTERSTITAIL_GLOBAL_CD;
    public bool IsInterstitialReady(InterstitialEnumeration pos) => Ads?.IsInterstitialReady() ?? false;
    [NotUsed] public int GetIntersititailWatchCount() => Save?.AdSettingWatchCount ?? 0;

    /// <summary>Seconds until the cool-down is over.</summary>
    public int GetIntersititailCDCountDown() => (int)(Math.Max(0, INTERSTITAIL_GLOBAL_CD - (Now - lastInterstitialTime)) / 1000);

    /// <summary>
    /// Asking has an effect: it can use up SkipsNextInterstitial, so the first of two calls may
    /// refuse and the second pass.
    /// </summary>
    public bool ShouldShowInterstitial(InterstitialEnumeration pos, bool withBI) =>
        Passes(interstitialGate, pos, withBI, MonetizationEventInterstitialAdNotDisplay,
            InterstitialEnumerationToMonetizationAdEventPlacement(pos));

    /// <summary>Shows an interstitial if it may; tells whether it did.</summary>
    public bool TryShowInterstitial(InterstitialEnumeration pos)
    {
        if (!ShouldShowInterstitial(pos, withBI: true) || !Ads!.PlayInterstitial(() => EmptyInCallBack(pos), $"{pos}"))
            return false;
        OnShow(MonetizationEventInterstitialAdDisplay, InterstitialEnumerationToMonetizationAdEventPlacement(pos));
        lastInterstitialTime = Now;
        return true;
    }

    /// <summary>
    /// Places count on from PlacementIntAd1: value 2 gives the second one after it, and an
    /// undefined value gives PlacementIntAd1 itself.
    /// </summary>
    public static MonetizationAdEventPlacement InterstitialEnumerationToMonetizationAdEventPlacement(InterstitialEnumeration pos) =>
        MonetizationAdEventPlacement.PlacementIntAd1 + (Enum.IsDefined(pos) ? (int)pos : 0);

    static void EmptyInCallBack(InterstitialEnumeration pos) => DebugUtil.Log("Ad: the interstitial at {0} has ended", pos);

    static bool IsReturn(InterstitialEnumeration pos) => pos == InterstitialEnumeration.E_Background;

    // ---- both

    static bool Passes<TPlace>(
        Rule<TPlace>[] gate, TPlace pos, bool withBI, MonetizationAdEventType type, MonetizationAdEventPlacement placement)
    {
        // Rules after the first refusal don't run, so their effects don't happen either. Null
        // means that none refused.
        if (Array.Find(gate, rule => rule.Refuses(pos)) is not { } refusal)
            return true;
        DebugUtil.Log("Ad: none at {0}: {1}", pos, refusal.Text);
        // A refusal without a reason, such as a ban, is only logged.
        if (!withBI || refusal.Reason is not { } reason)
            return false;
        // The key is the place's name, so refusals for different reasons at one place share it.
        if (refusal.Debounce > 0)
            DelayAction.Debounce($"{pos}", refusal.Debounce, () => Report(type, reason, placement));
        else
            Report(type, reason, placement);
        return false;
    }

    // The ads manager gives the music back.
    void OnShow(MonetizationAdEventType type, MonetizationAdEventPlacement placement)
    {
        Report(type, MonetizationEventReasonAdNone, placement);
        // After a video at 0 s, a request at 60 s falls to the hold and leaves this mark; one at
        // 121 s uses it up and is refused; the next is judged by the remaining rules. After an
        // interstitial with no recent video, the very next request uses it up, even within the
        // cool-down.
        SkipsNextInterstitial = true;
        AudioManager.PauseAllMusic();
    }

    static void Report(MonetizationAdEventType type, MonetizationAdEventReason reason, MonetizationAdEventPlacement placement) =>
        DIZE.SendEvent(new MonetizationAdEvent { MonetizationEventType = type, Reason = reason, Placement = placement });
}
