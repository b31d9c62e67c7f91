namespace Dwellory.Tools;

// The store, offers and videos. Everybody takes the free deal, and pieces of looks for diamonds, and watches what helps with a lost
// level. Only the curious buy, for no money, and watch more.
sealed partial class Habits
{
    const int Week = 7 * Day, CancelsOneOf = 5, BreaksOffOneOf = 8;

    /// <summary>Diamonds that stay in the purse for help after a lost level, and what a deal of pieces costs.</summary>
    const int Reserve = 200, PriceOfPieces = 100;

    const string StoreButton = "StoreButton";

    Sheet? lastSheet;
    int purchases, videos;

    static Rows StoreRows => new()
    {
        [typeof(StoreUIController)] = static (player, window) =>
            TakeWhatIsFree(window) || player.BuyPieces(window) || player.Shop(window) || Leave(window),
        [typeof(OfferWindow)] = static (player, window) => player.TakeOffer(window) || Leave(window),
        [typeof(StorePromotionWindow)] = static (player, window) =>
            player.TapsOutOfCuriosity("BottomGroup/BuyButton", Day) || Leave(window),
        [typeof(BuyEnergyController)] = static (player, window) =>
            player.TapsOutOfCuriosity("MidImage2/VideoButton", Day) || player.TapsOutOfCuriosity("btn3Button/btn3Button", 3 * Day)
            || Leave(window),
        [typeof(RewardVideoController)] = static (player, window) =>
            player.TapsOutOfCuriosity("RewardVideo/sureButton", Hour) || Leave(window),
        [typeof(UIMysteryGiftController)] = static (player, window) =>
            player.TapsOutOfCuriosity("BottomGroup/PlayAdButton", Day) || Leave(window),
        [typeof(Notice4Controller)] = static (player, window) => player.TapsOutOfCuriosity("OneMoreButton", 3 * Day) || GoOn(window),
        [typeof(PromoController)] = static (player, window) => player.TapsOutOfCuriosity("Promotion/Play", Day) || Leave(window),
    };

    /// <summary>Not even the curious buy in their first hour.</summary>
    bool Buys => IsCurious && Player.GetMaxPassedLevelId() >= LevelIds.Of(1, 15);

    /// <summary>The curious take most test purchases and see most videos through, others all that they have begun. Every other sheet is left.</summary>
    bool AnswerSheet(Sheet sheet)
    {
        var isVideo = sheet is BreakSheet && sheet.Part("Sheet/Hint").Active;
        if (sheet != lastSheet)
            (lastSheet, purchases, videos) = (sheet, purchases + (sheet is PurchaseSheet ? 1 : 0), videos + (isVideo ? 1 : 0));
        if (Buys && sheet is PurchaseSheet && purchases % CancelsOneOf != 0)
            return Finger.Tap("Buttons/TakeButton");
        return !(isVideo && (!IsCurious || videos % BreaksOffOneOf != 0)) && Leave(sheet.Node);
    }

    bool StoreErrands() =>
        Map.FindBuildingPoint(Config.Common.GlobalConfig.ShopUnlockCondition) is { HasBuilding: true }
        && (IsDue("store", 20 * Hour) && Finger.Tap(StoreButton) || IsCurious && LookForVideos());

    bool LookForVideos() =>
        Wants(RewardedVideoPositionEnum.E_MainScene) && Finger.TapInTurn("MainGroup/SpinButton", "VideoButtonPoint/VideoButton")
        || !EnergyModel.Instance.IsEnergyFull() && !EnergyModel.Instance.IsEnergyUnlimited()
            && Wants(RewardedVideoPositionEnum.E_AskForEnergy) && Finger.Tap("LifeNum/BgImage/AddButton")
        || GameMain.App.DailyTaskManager.IsOpen && Wants(RewardedVideoPositionEnum.E_RefreshDailyTask)
            && Finger.TapInTurn(TaskButton, "ButtonGroup/RefreshButton", "ButtonObject/RetryButton")
        || Buys && IsDue("only looking", Week) && LookWithoutBuying()
        || BuildByVideo();

    bool Wants(RewardedVideoPositionEnum place) => AdLogicManager.Instance.ShouldShowRV(place, withBI: false) && IsDue($"{place}", Day / 2);

    /// <summary>Who leaves the store often enough with empty hands is offered a video.</summary>
    static bool LookWithoutBuying() => Finger.TapInTurn([
        .. Enumerable.Repeat<string[]>([StoreButton, "StoreUI/CloseButton"], AdLogicManager.StoreVisitsBeforeVideo + 1)
            .SelectMany(static look => look)]);

    /// <summary>Builds where a video stands for the last coins.</summary>
    bool BuildByVideo()
    {
        const RewardedVideoPositionEnum Place = RewardedVideoPositionEnum.E_UnlockBuilding;
        var reach = Player.BuildCoin + (AdLogicModel.Instance.GetAdRewardConfig((int)Place)?.arg1 ?? 0);
        var point = Map.BuildingPoints.Values.FirstOrDefault(point =>
            point is { Area.IsUnlock: true, EnableDecorate: true, HasBuilding: false, IsUpgrade: false, IsNeedSelectButton: true }
            && PriceOf(point) <= reach);
        if (point is null || !Wants(Place) || !Finger.TapInTurn("BuildButton") || !TapPoint(point))
            return false;
        GameRun.Play((int)(2 / GameRun.FrameSeconds));
        return Finger.Tap("DetermineButton");
    }

    static bool TakeWhatIsFree(Node store) => Finger.TapButton(store, static button =>
        button.Node.Find("StateGroup/FreeState") is { ActiveInTree: true } || button.Node.Name == "ClaimButton");

    static bool CanSpare(int diamonds) => Player.GetResourceAmount(ConstDefine.RESOURCE_GEM_ID) >= diamonds + Reserve;

    bool BuyPieces(Node store) => CanSpare(PriceOfPieces) && store.GetAllInTree<StoreUIDailyDealCell>(hidden: false).Exists(deal =>
        deal.Proceed is { m_ResourceId: var id } && ConstDefine.IsFragment(id)
        && TapsNowAndThen(deal.Part("BgImage"), $"pieces {id}", Day / 2));

    /// <summary>One of each kind of goods a week, and the smallest pack of a promotion each day.</summary>
    bool Shop(Node store) => Buys && (
        TapsOutOfCuriosity("InformationButton", Week)
        || BuysOne<StoreUIDailyDealCell>(store, "BgImage")
        || BuysOne<StoreUIDailySaleController>(store, "BgImage/PriceButtonGroup/PriceButton")
        || BuysOne<StoreUIBundleController>(store, "BgImage/PriceButtonGroup/PriceButton")
        || BuysOne<StoreUIBaseCellController>(store, "BgImage/PriceButtonGroup/PriceButton")
        || TapsOutOfCuriosity("StoreUIBaseCommodityCell3/BgImage/PriceButtonGroup/PriceButton", Week)
        || store.GetAllInTree<StoreUIBaseCellController>(hidden: false).Exists(pack =>
            pack.Part("BgImage/ActivitiesPoint/StoreGetXBuyX").Active
            && TapsNowAndThen(pack.Part("BgImage/PriceButtonGroup/PriceButton"), "promotion", Day / 2))
        || TapsOutOfCuriosity("OpenUpButton", Week));

    bool BuysOne<T>(Node store, string price) where T : Component =>
        store.GetAllInTree<T>(hidden: false).Exists(goods => TapsNowAndThen(goods.Part(price), typeof(T).Name, Week));

    /// <summary>Each card of an offer once in some days, after a look at its building.</summary>
    bool TakeOffer(Node window) =>
        Finger.Tap("Extra/ClaimButton")
        || Buys && window.GetAllInTree<OfferCard>(hidden: false).Exists(card =>
            card.Offer is { IsSoldOut: false, ShopItemId: var product }
            && (TapsNowAndThen(card.PreviewButton.Node, $"look at {product}", Week)
                || TapsNowAndThen(card.BuyButton.Node, $"buy {product}", 3 * Day)));

    bool TapsNowAndThen(Node node, string errand, int seconds) =>
        node.ActiveInTree && Aim.At(node) is { } point && IsDue(errand, seconds) && Finger.Tap(point);
}
