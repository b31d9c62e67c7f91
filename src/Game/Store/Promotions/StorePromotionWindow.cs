/*
 * Shows the pop-ups that advertise two store promotions and first pay, each bound to the job whose
 * remaining time it counts down. Open picks the window class for a job, and PopUp wraps it with a
 * second job that serves as a cool-down. The base class does the wiring, the reports and the way
 * into the store. The subclasses supply the job, the path of the close button and, for first pay,
 * another place to jump to.
 */
namespace Dwellory;

/// <summary>Explains a promotion or first pay, counts its job down and leads into the store.</summary>
public abstract class StorePromotionWindow(JobType jobType, string closeButton) : UIWindow
{
    /// <summary>
    /// 86,400,000, passed to UpdateJob as the length of the cool-down job.
    /// </summary>
    const ulong CoolDown = TimeSpan.MillisecondsPerDay;

    protected override bool IsDue => JobModule.Instance.GetJob(jobType)?.IsRuning() == true;

    static string LevelText => UserDataMoudule.Instance.GetMaxUnlockLevelId().ToString();

    /// <summary>Opens the window that belongs to a job; null for a job without one.</summary>
    public static StorePromotionWindow? Open(JobType jobType) => jobType switch
    {
        JobType.StoreActivity_BUY_GET_FREE => UIManager.Instance.OpenWindow<UIStoreGetXBuyXMainController>(),
        JobType.StoreActivity_SECOND_DISCOUNT => UIManager.Instance.OpenWindow<UISroreSaleDiscountMainController>(),
        JobType.FirstPay => UIManager.Instance.OpenWindow<FirstShopRechargeMainController>(),
        _ => null,
    };

    /// <summary>Opens it unasked, unless it has done so in the last 24 hours.</summary>
    public static bool PopUp(JobType jobType, JobType coolDown)
    {
        // The cool-down is tested first, because Open already puts the window on screen. A job
        // without a window returns false here and starts no cool-down.
        if (JobModule.Instance.GetJob(coolDown)?.IsRuning() == true || Open(jobType) is not { } window)
            return false;
        window.SendBI(isAuto: true);
        JobModule.Instance.UpdateJob(coolDown, CoolDown);
        return true;
    }

    /// <summary>The time that a job has left, in the short form.</summary>
    public static string TimeLeftOf(JobType jobType) =>
        CountdownText.Of((long)(JobModule.Instance.GetJob(jobType)?.RemainingTime ?? 0) * 1000);

    public void SendBI(bool isAuto) => DIZE.SendGameEvent(GameEventType.GameEventNewChefGemAutopop, LevelText, isAuto: isAuto);

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        this.Bind("Root/BottomGroup/BuyButton", OnBuyClicked);
        this.Bind(closeButton, Close);
        this.Follow(OnJobUpdate);
    }

    protected override void Dismiss()
    {
        Close();
        ActivityWindow.Tell("&key.UI_offer_over");
    }

    /// <summary>
    /// Runs once the store is open; first pay overrides it to land on its own cell instead of a
    /// sale.
    /// </summary>
    protected virtual void Jump(StoreUIController store) => store.JumpToStoreSale(jobType);

    /// <summary>
    /// A job that is missing counts as no time left, so the label then shows the text for zero.
    /// </summary>
    public void OnJobUpdate() => this.Part<LocalizeTextLabel>("Root/TimerGroup/TimerText").SetText(TimeLeftOf(jobType));

    void OnBuyClicked()
    {
        var from = new StoreUIModel.BIIAPExtra { placement = MonetizationIAPEventPlacement.PlacementNewChefGem, data1 = LevelText };
        if (StoreUIController.Open(from) is { } store)
        {
            store.SendBI("new_chef_gem");
            Jump(store);
        }
        // The window closes even if the store didn't open; only the report and the jump depend on
        // that.
        Close();
    }
}

public sealed class UIStoreGetXBuyXMainController()
    : StorePromotionWindow(JobType.StoreActivity_BUY_GET_FREE, "Root/TopGroup/CloseButton")
{
    public const string Path = "UIStoreGetXBuyX/UIStoreGetXBuyXMain";
}

public sealed class UISroreSaleDiscountMainController()
    : StorePromotionWindow(JobType.StoreActivity_SECOND_DISCOUNT, "Root/TopGroup/CloseButton")
{
    public const string Path = "UISroreSaleDiscount/UISroreSaleDiscountMain";
}

/// <summary>
/// Its close button sits directly under Root, not in TopGroup as in the other two.
/// </summary>
public sealed class FirstShopRechargeMainController() : StorePromotionWindow(JobType.FirstPay, "Root/CloseButton")
{
    public const string Path = "UIFirstShopRecharge/FirstShopRechargeMain";

    /// <summary>Shows the time that the offer has left, whatever is told.</summary>
    [NotUsed] public void UpdateTime(ulong remainingTime) => OnJobUpdate();

    protected override void Jump(StoreUIController store) => store.JumpToFirstPayBaseCell();
}
