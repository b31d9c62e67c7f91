namespace Dwellory;

/// <summary>First pay: while it runs, the first purchase of each pack of diamonds brings twice the plain amount.</summary>
public sealed class FirstPayModel : Manager<FirstPayModel>
{
    const ulong Duration = 3 * TimeSpan.MillisecondsPerDay;

    /// <summary>The game leaves the offer off. A product that an older save has cached is still doubled.</summary>
    public bool IsSwitchedOn { get; set; }

    static StorageFirstPay Saved => StorageManager.Instance.GetStorage<StorageCook>().FirstPay;

    public override void InitImmediately() => this.Listen<JobCompleteEvent>(OnJobComplete);

    public void OnJobComplete(JobCompleteEvent done)
    {
        if (done.Job.JobType == JobType.FirstPay)
            EventDispatcher.Instance.DispatchEvent(new FirstPayCloseEvent());
    }

    public bool IsRunning => IsSwitchedOn && JobModule.Instance.GetJob(JobType.FirstPay)?.IsRuning() == true;

    [NotUsed] public bool IsOpening() => IsRunning;

    /// <summary>Starts the offer, once, when the store has opened. It tells whether it did.</summary>
    public bool CheckFirstPayOpen()
    {
        if (!IsSwitchedOn || JobModule.Instance.GetJob(JobType.FirstPay) is not null
            || GameMain.App.DecorationMgr.FindBuildingPoint(Config.Common.GlobalConfig.ShopUnlockCondition)?.HasAndUnlockedBuilding != true)
            return false;
        JobModule.Instance.UpdateJob(JobType.FirstPay, Duration);
        EventDispatcher.Instance.DispatchEvent(new FirstPayOpenEvent());
        return true;
    }

    public bool OpenFirstPayWindowWithCheck() => IsRunning && StorePromotionWindow.PopUp(JobType.FirstPay, JobType.FirstPayPopCD);

    /// <summary>The pack that is being bought as a first-pay purchase; 0 for none.</summary>
    public int GetCachedPurchasingProductId() => Saved.CachedPurchasingProductId;

    public void SetCachedPurchasingProductId(int shopConfigId) => Saved.CachedPurchasingProductId = shopConfigId;
    public void ClearCachedPurchasingProductId() => SetCachedPurchasingProductId(0);

    public int CalculateAmount(ShopConfig config) => 2 * config.PlainAmount();

    public int GetPurchaseCount(int shopConfigId) => Saved.ProductPurchaseCountDict.GetValueOrDefault(shopConfigId);

    /// <summary>Counts a first-pay purchase. The offer ends with the last pack of diamonds.</summary>
    public void AddPurchaseCount(int shopConfigId)
    {
        Saved.ProductPurchaseCountDict[shopConfigId] = GetPurchaseCount(shopConfigId) + 1;
        if (Config.Common.ShopConfigs.Exists(row => row.ProductType == (int)ProductType.Diamonds && GetPurchaseCount(row.Id) == 0))
            return;
        JobModule.Instance.UpdateJob(JobType.FirstPay, 0);
        EventDispatcher.Instance.DispatchEvent(new FirstPayCloseEvent());
    }
}
