/*
 * Lists deeds that buy, watch a video, open a letter or a coupon, or tap the candy maker and its
 * signs. Buy, Watch and Pick are thin layers over AtHome: the window or stock is made ready in
 * Prepare, and Play makes the purchase, the viewing or the tap. Buy is decided when the reward
 * window is on top, Watch when the video has been seen and has gone, and Pick never. Watch relies
 * on the shared hasWatched, which its own IsDecided sets.
 */
using static Dwellory.Tables.ConstDefine;

namespace Dwellory.Tools;

partial record Deed
{
    /// <summary>
    /// Shared by the Watch deeds, so Prepare clears it before each run.
    /// </summary>
    static bool hasWatched;

    static Deed[] StoreDeeds =>
    [
        Buy("diamonds", 0, static () => StoreUIController.Open(null), "StoreUIBaseCommodityCell4/BgImage/PriceButtonGroup/PriceButton"),
        Buy("a hut and more shells", Summer, static () =>
            UIManager.Instance.OpenWindow<UIBeachPartyActivityBuildingSaleController>(), "Card1/BuyButton"),
        Buy("shells that bring a hut", Summer, static () =>
            UIManager.Instance.OpenWindow<UIBeachPartyActivitySaleController>(), "Card1/BuyButton"),
        Buy("a piggy bank", PiggyBank, static () =>
        {
            // The bank is filled before its window opens, so that there is something in it to buy.
            PiggyBankActivityModel.Instance.AddFreeDiamonds();
            PiggyBankActivityModel.Instance.AddRandomDiamondData(1000);
            UIManager.Instance.OpenWindow<PiggyBankMainUIController>();
        }, "BuyButton"),
        Buy("the second pumpkin, and the tent", CollectionRun.CloverChests, static () =>
        {
            UIManager.Instance.OpenWindow<UIHalloweenBundleController>();
            // The first card is bought and collected in Prepare, which leaves only the second
            // purchase to be interrupted.
            StoreRun.Buy("Card1/BuyButton");
            StoreRun.Collect();
        }, "Card2/BuyButton"),
        AtHome("the tent for two pumpkins", CollectionRun.CloverChests, static () =>
        {
            UIManager.Instance.OpenWindow<UIHalloweenBundleController>();
            // Both cards are bought beforehand, so that the extra reward is waiting. The deed is
            // decided when HasExtraReward turns false, which the claim brings about.
            foreach (var card in (string[])["Card1", "Card2"])
            {
                StoreRun.Buy(card + "/BuyButton");
                StoreRun.Collect();
            }
        }, static () => GameRun.Tap("Extra/ClaimButton"), static () => !HalloweenBundleModel.Instance.HasExtraReward),
        Watch("a gift for a video", static () => UIManager.Instance.OpenWindow<UIMysteryGiftController>(), static () => { }),
        Watch("a boost for a video, and no level", static () => GameMain.App.WorldMgr.OpenNextStartUI(), static () =>
        {
            // The video was offered by a level's start window. Closing that keeps the player at
            // home, where Accept can take what is left.
            GameRun.Tap("CookingLevelStartUI/close");
            GameRun.Play(60);
            Interruption.Accept();
        }),
        AtHome("a letter", 0, static () => MailModel.Instance.RequestMailList(), static () =>
        {
            // Stay lets a day pass on the server before Prepare asks for the mail list.
            GameRun.Tap("FunctionGroup/MailButton/ButtonBg");
            GameRun.Tap("Scroll View/Button");
        }) with { Stay = TimeSpan.FromDays(1) },
        AtHome("a coupon", 0, static () => { }, static () =>
        {
            LinkSource.Instance.Open("dwellory://open?route=coupon&couponId=FIREFLY");
            GameRun.Tap("Coupon/Button");
        }),
        Pick("candy", BUILDING_POINT_CANDY),
        Pick("a bigger tree", BUILDING_POINT_FRIEND_TREE_UPGRADE),
        Pick("a bigger candy maker", BUILDING_POINT_CANDY_UPGRADE),
    ];

    static Deed Buy(string name, int day, Action open, string price) => AtHome($"a purchase: {name}", day, open, () =>
    {
        StoreRun.Buy(price);
        GameRun.Play(90);
        // One act of an incurious player answers whatever window the purchase has brought up.
        new Habits(isCurious: false).Act();
    }, static () => Habits.TopWindow is CommonGetRewardController);

    /// <summary>Watches the video that a window offers. What it earns is the player's from the frame in which it has gone.</summary>
    static Deed Watch(string name, Action open, Action goOn) => AtHome(name, 0, () =>
    {
        GameRun.PlayUntil(static () => AdsManager.Instance.IsRewardReady());
        open();
        hasWatched = false;
    }, () =>
    {
        GameRun.Tap("PlayAdButton");
        // hasWatched is set only inside IsDecided, which Interruption calls at the end of each
        // frame. Without that polling this wait would not end.
        GameRun.PlayUntil(static () => hasWatched && Sheet.Shown is null);
        goOn();
    }, static () => (hasWatched |= Sheet.Shown is BreakSheet) && Sheet.Shown is null) with
    { Chance = ["userResourceDic"] };

    /// <summary>Taps the candy maker, or the sign of that or of the apple tree.</summary>
    static Deed Pick(string name, int point) => AtHome(name, 0, static () =>
    {
        CandyMakerModule.Instance.RefreshShow();
        // Stock for the upgrades, given before the first moment so that it does not count as part
        // of the outcome.
        UserDataMoudule.Instance.SetResourceAmount(RESOURCE_FRIENDTREE_UPGRADE_COST, 14, true);
        UserDataMoudule.Instance.SetResourceAmount(RESOURCE_GEM_ID, 500, true);
    }, () =>
    {
        HomeMap.TapPoint(point);
        GameRun.Play(60);
        // The result is ignored, so the same steps serve a point whose window has no upgrade
        // button.
        Finger.Tap("UpgradeGroup/UpgradeButton");
        GameRun.Play(300);
    });
}
