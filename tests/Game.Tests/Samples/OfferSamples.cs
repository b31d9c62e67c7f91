/*
 * Opens the windows that sell something, mostly by the same calls that the game's models offer for
 * it. Bundles and sales first make the player a regular one through OfferRun, and the day then
 * settles what is on sale.
 */
using Dwellory.Tools;

namespace Game.Tests.Samples;

/// <summary>Sales, packs and bundles, each on a day on which it runs.</summary>
static class OfferSamples
{
    public static readonly WindowSample[] All =
    [
        new(UISpinSpecialGiftMianController.Path, static () =>
        {
            // The time is in milliseconds, so the spin job has 420,000 / 1,000 / 60 = 7 minutes
            // left when the energy runs short.
            JobModule.Instance.UpdateJob(JobType.Spin, 420_000);
            SalePackModel.Instance.OnSpinEnergyNotEnough(null);
        }),
        new(UICommonNoticeBuyPropsController.Path, static () =>
        {
            JobModule.Instance.UpdateJob(JobType.Spin, 420_000);
            SpinOffers.OfferPack(static () => { });
        }),
        new(UIFriendTreeSpecialGiftController.Path, static () =>
            SalePackModel.Instance.OnUnlockBuildingPoint(Config.Common.GlobalConfig.FriendTreeSpecialGiftUnlockCondition)),
        new(UIStarterPackController.Path, static () =>
        {
            OfferRun.MakeRegular(withStarterPack: true);
            StarterPackModel.Instance.OpenWindowWithCheck(isAuto: false);
        }),
        new(SpecialOffer1Controller.Path, OpenSale, Day: 5),
        new(SpecialOffer2Controller.Path, OpenSale, Day: 11),
        new(SaleRewardController.Path, static () => SaleRewardController.Open(new([new(101, 250), new(1, 3), new(302, 7200)]))),
        Bundle(UIDoubleFlowerActivityController.Path, day: 0),
        Bundle(UINewYearBuyEnergyController.Path, day: 17),
        Bundle(UIGreenNotesSaleController.Path, day: 21),
        Bundle(UIHalloweenBundleController.Path, day: 21),
        Bundle(UIBeachPartyActivityBuildingSaleController.Path, day: 35),
        Bundle(UIBeachPartyActivitySaleController.Path, day: 35),
        Bundle(UILevelPropRushController.Path, day: 35),
    ];

    /// <summary>
    /// SampleTests counts a window as part of an event only if its day is above 0, so the bundle of
    /// day 0 has to show its own end.
    /// </summary>
    static WindowSample Bundle(string window, int day) => new(window, () =>
    {
        OfferRun.MakeRegular();
        UIManager.Instance.OpenWindow(window);
    }, Day: day);

    /// <summary>
    /// Names no window: the sale that runs on the sample's day decides which one opens. Day 5 must
    /// therefore bring SpecialOffer1Controller and day 11 SpecialOffer2Controller, or the samples
    /// fail.
    /// </summary>
    static void OpenSale()
    {
        OfferRun.MakeRegular();
        OfferRun.WaitForSale();
        SaleModel.Instance.OpenSaleSpecialOfferUI();
    }
}
