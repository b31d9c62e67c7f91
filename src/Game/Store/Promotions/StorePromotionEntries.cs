namespace Dwellory;

/// <summary>The main screen's button of a running promotion.</summary>
public sealed class StoreActivityEntryController(JobType jobType) : EntryButton
{
    protected override bool IsDue => StoreActivityManager.Instance.IsRunning(jobType);
    protected override string Caption => StorePromotionWindow.TimeLeftOf(jobType);

    /// <summary>The column's row for the promotion of a job.</summary>
    public static Entry EntryOf(JobType jobType) => new(
        () => StoreActivityManager.Instance.IsRunning(jobType),
        jobType == JobType.StoreActivity_BUY_GET_FREE
            ? "UI/UIStoreGetXBuyX/UIStoreGetXBuyXButton"
            : "UI/UISroreSaleDiscount/UISroreSaleDiscountButton",
        node => node.Add(new StoreActivityEntryController(jobType)),
        Goes: true);

    protected override void OnClicked()
    {
        if (StorePromotionWindow.Open(jobType) is not null)
            StoreActivityManager.Instance.SendBI(jobType, OpsEventAction.Play);
    }
}

/// <summary>The main screen's button of first pay.</summary>
public sealed class FirstPayEntryController : EntryButton
{
    public const string Template = "UI/UIFirstShopRecharge/FirstShopRechargeButton";

    protected override bool IsDue => FirstPayModel.Instance.IsRunning;
    protected override string Caption => StorePromotionWindow.TimeLeftOf(JobType.FirstPay);

    [NotUsed] public void OnJobUpdate(BaseEvent? evt) => Refresh();

    /// <summary>Shows the time that the offer has left, whatever is told.</summary>
    [NotUsed] public void UpdateTime(ulong remainingTime) => Refresh();

    protected override void OnClicked() => StorePromotionWindow.Open(JobType.FirstPay)?.SendBI(isAuto: false);
}
