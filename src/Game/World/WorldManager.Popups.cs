namespace Dwellory;

/// <summary>What greets the player in the world: all that is due, then at most one popup.</summary>
public sealed partial class WorldManager
{
    /// <summary>A step of the popup chain.</summary>
    /// <param name="Run">True when it has opened a window, which ends the chain.</param>
    public sealed record PopupStep(string Name, Func<Task<bool>> Run)
    {
        /// <summary>A step that answers at once, as nearly all do.</summary>
        public PopupStep(string name, Func<bool> opens) : this(name, () => Task.FromResult(opens())) { }

        /// <summary>A place in the order that no feature has taken.</summary>
        public PopupStep(string name) : this(name, static () => false) { }
    }

    /// <summary>Each pays what an event that is over has left unclaimed, and writes down that the player shall hear of it.</summary>
    static readonly Action[] leftovers =
    [
        static () => BeachPartyActivityModel.Instance.PayLeftBuildings(),
        CollectionActivities.PayLeftRewards,
    ];

    /// <summary>Each hands out a reward that waits in its own window, and calls back when that closes; false when it has none.</summary>
    static readonly Func<Action, bool>[] pendingRewards =
    [
        static closed => GameMain.App.MainTaskManager.OpenFullLine(closed),
        static closed => LevelPassGuideModel.Instance.CheckAutoReward(closed),
        static closed => LevelRushActivityModel.Instance.CheckClaimReward(closed),
        static closed => PropsRushActivityModel.Instance.CheckClaimReward(closed),
    ];

    /// <summary>What the chain starts in the background, even when a story or guide then keeps all popups away.</summary>
    static readonly Action[] chores =
    [
        static () => GameMain.App.MainTaskManager.GetTaskLineReward(dispatchEvent: true),
        static () => AdLogicModel.Instance.GetRemotoConfig(),
        static () => GameNetConnection.Instance.RequestSyncBagData(isForce: false),
        static () => AdShowModel.Instance.CheckClaimAdBonus(),
        static () => StoreUIModel.Instance.CheckVerifyUnfulfilledPayments(),
    ];

    /// <summary>The popup chain, in the order in which it asks.</summary>
    public List<PopupStep> PopupSteps => field ??=
    [
        new("CheckDay7Bonus", static () => Day7BonusModel.Instance.OpenDay7BonusWithCheck(showFailMessage: false, checkClaim: true)),
        new("CheckFirstPay", static () => FirstPayModel.Instance.OpenFirstPayWindowWithCheck()),
        new("CheckStoreActivity", static () => StoreActivityManager.Instance.OpenStoreActivityWithCheck()),
        new("CheckCouponList", static () => DeepLinkModel.Instance.GiveCoupon()),
        new("CheckLevelFailedAd", CheckLevelFailedAd),
        new("CheckServerAnnouncement", static () => GameMain.App.AnnouncementMgr.ShouldPopAnnouncement() && Opens<NewEventController>()),
        new("CheckDailyBonus"),
        new("CheckFBLogin"),
        new("CheckFacebookLike", static () => FBModel.Instance.ShouldPopUpFBLikeUs() && Opens<FBLikeController>()),
        new("CheckRateLikeBind", static () => RateUsModel.Instance.ShouldPopUpRateUs() && RateUsModel.Instance.PopUpRateUs()),
        new("CheckSpringChallengeActivity", static () => SpringChallengeModel.Instance.TryPopNotice()),
        new("CheckEasterChallengeActivity", static () => EasterChallengeModel.Instance.TryPopNotice()),
        new("CheckGreenbackActivity", static () => GreenbackTreasureModel.Instance.TryPopNotice()),
        new("CheckLanternFestival", static () => LanternFestivalModel.Instance.TryPopNotice()),
        new("CheckAotuOpenPiggyBank", static () => PiggyBankActivityModel.Instance.TryPopNotice()),
        new("CheckWinStreak", static () => WinStreakActivityModel.Instance.CheckActivityNoticePop()),
        new("CheckLevelPassGuide", static () => LevelPassGuideModel.Instance.OpenWithCheck()),
        new("CheckLevelRush", static () => LevelRushActivityModel.Instance.TryPopNotice()),
        new("CheckBeachPartyBuildingSale", static () => BeachPartyActivityBuildingSaleModel.Instance.OpenActivityWindowWithCheck()),
        new("CheckBeachPartyActivity", static () => BeachPartyActivityModel.Instance.TryPopNotice()),
        new("CheckActivityRestaurant", static () => ActivityRestaurantModel.Instance.TryPopNotice()),
        new("CheckPropsRush", static () => PropsRushActivityModel.Instance.TryPopNotice()),
        new("CheckStarterPack", static () =>
            StarterPackModel.Instance.OpenWindowWithCheck(isAuto: true) is not null
            || LevelPropRushBundleModel.Instance.OpenWindowWithCheck()),
        new("CheckSaleBag", () => WasLastLevelWon && SaleModel.Instance.OpenWindowWithCheck()),
        new("CheckShowAds", CheckShowAds),
        new("CheckPromotion", static () => PromotionManager.Instance.CheckPromotion()),
        new("CheckHomeNews", UIHomeNewsListController.OpenWithCheck),
    ];

    [NotUsed] public void SaveSaleBagLastPopTime() => SaleModel.Instance.CountAsShown();

    static bool Opens<T>() where T : UIWindow => UIManager.Instance.OpenWindow<T>() is not null;

    /// <summary>Runs the popup chain up to the first window that opens.</summary>
    public async Task Check()
    {
        await Wait.EndOfFrame;
        if (!IsShown)
            return;
        foreach (var chore in chores)
            Guard.Call(chore);
        var (stories, guides) = (GameMain.App.StoryMgr, GameMain.App.WorldGuideMgr);
        if (stories.IsRunning || guides.IsRunning || stories.HasDue || guides.HasDue)
            return;
        foreach (var step in PopupSteps)
            if (await step.Run() || !IsShown)
                return;
    }

    /// <summary>After a level that was given up, and after the kitchen shop.</summary>
    async Task<bool> CheckLevelFailedAd()
    {
        var gaveUp = m_isFinishLevelJustNow && AdLogicManager.Instance.IsDueInWorld;
        if (gaveUp)
            AdLogicManager.Instance.IsDueInWorld = false;
        if ((gaveUp || m_isBackFromUpgrade) && await RefusesMysteryGift())
            AdLogicManager.Instance.TryShowInterstitial(InterstitialEnumeration.E_ReturnChooseScene);
        return false;
    }

    /// <summary>After a won level whose coins no video has doubled.</summary>
    async Task<bool> CheckShowAds()
    {
        const InterstitialEnumeration Place = InterstitialEnumeration.E_ReturnChooseScene;
        var doubled = ReadOnce(ref m_isDoubleCoin);
        if (WasLastLevelWon && !doubled && await RefusesMysteryGift()
            && AdLogicManager.Instance.ShouldShowInterstitial(Place, withBI: false))
            AdLogicManager.Instance.TryShowInterstitial(Place);
        return false;
    }

    /// <summary>Offers a gift for a video, if there is one, and tells whether an interstitial may come in its place.</summary>
    async Task<bool> RefusesMysteryGift()
    {
        if (!UIMysteryGiftController.CanOpen() || UIManager.Instance.OpenWindow<UIMysteryGiftController>() is not { } gift)
            return true;
        await Wait.Until(() => gift.CurPhase != UIMysteryGiftController.GiftPhase.Waiting);
        return IsShown && gift.CurPhase != UIMysteryGiftController.GiftPhase.WatchedAd;
    }
}
