/*
 * Opens the store and its offers. The promotions run only while their job has time left, so
 * Promote starts the job before it opens the window.
 */
using Dwellory.Tools;

namespace Game.Tests.Samples;

/// <summary>The store, its promotions and first pay.</summary>
static class StoreSamples
{
    public static readonly WindowSample[] All =
    [
        new(StoreUIController.Path, static () => StoreUIController.Open(null)),
        new(UIStoreGetXBuyXMainController.Path, static () => Promote(JobType.StoreActivity_BUY_GET_FREE)),
        new(UISroreSaleDiscountMainController.Path, static () => Promote(JobType.StoreActivity_SECOND_DISCOUNT)),
        new(FirstShopRechargeMainController.Path, static () =>
        {
            // The switch and the building that unlocks the shop come before the check, which looks
            // at whether first pay may open.
            FirstPayModel.Instance.IsSwitchedOn = true;
            HomeMap.BuildUpTo(Config.Common.GlobalConfig.ShopUnlockCondition);
            FirstPayModel.Instance.CheckFirstPayOpen();
            FirstPayModel.Instance.OpenFirstPayWindowWithCheck();
        }),
    ];

    static void Promote(JobType job)
    {
        // The job takes milliseconds: 54 hours are 194,400,000, which leaves 2 days and 6 hours to
        // count down.
        JobModule.Instance.UpdateJob(job, (ulong)TimeSpan.FromHours(54).TotalMilliseconds);
        StorePromotionWindow.Open(job);
    }
}
