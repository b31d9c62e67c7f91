namespace Dwellory;

/// <summary>
/// Two offers that come once in a player's life and last as long as their job: the spin gift and the friend tree's gift.
/// </summary>
public sealed class SalePackModel : Manager<SalePackModel>, IProductOwner
{
    /// <summary>The numbers are those of the product types.</summary>
    public enum ActivityType { SpinSpecialGift = 17, FriendTreeSpecialGift = 18 }

    /// <summary>Hidden resources: 1 once the offer has begun.</summary>
    const int SpinGiftFlag = 990007, FriendTreeGiftFlag = 990008;

    static GlobalConfig Constants => Config.Common.GlobalConfig;

    public override void InitImmediately() => this.Listen<JobCompleteEvent>(static ended =>
    {
        if (ended.Job.JobType is JobType.SpinSpecialGift or JobType.FriendTreeSpecialGift)
            EventDispatcher.Instance.DispatchEvent(new ActivityUpdateEvent());
    });

    public bool IsRunning(ActivityType type) => SecondsLeft(type) > 0;

    [NotUsed] public bool IsOpening(ActivityType type) => IsRunning(type);

    public string GetLeftTimeString(ActivityType type) => CountdownText.Of((long)SecondsLeft(type) * 1000);

    /// <summary>None for a catalogue without its product.</summary>
    public IEnumerable<Offer> OffersOf(ActivityType type) => Config.Common.ShopConfigs
        .Where(product => product.ProductType == (int)type).Take(1)
        .Select(product => new Offer(product.Id, FindGoods(product)) { Picture = Offer.SpinEnergyPicture });

    /// <summary>Neither of them pops up on entering the world.</summary>
    [NotUsed] public bool OpenWindowWithCheck(ActivityType type) => false;

    /// <summary>Starts the spin gift the first time, and shows it while it runs.</summary>
    public bool OnSpinEnergyNotEnough(Action? closeCallback)
    {
        StartOnce(SpinGiftFlag, JobType.SpinSpecialGift, Constants.SpinSpecialGiftTime);
        if (!IsRunning(ActivityType.SpinSpecialGift)
            || UIManager.Instance.OpenWindow<UISpinSpecialGiftMianController>() is not { } window)
            return false;
        window.SendBI(isAuto: true);
        window.CloseCallback += closeCallback;
        return true;
    }

    public bool OnUnlockBuildingPoint(int pointId)
    {
        if (pointId != Constants.FriendTreeSpecialGiftUnlockCondition
            || !StartOnce(FriendTreeGiftFlag, JobType.FriendTreeSpecialGift, Constants.FriendTreeSpecialGiftTime))
            return false;
        UIManager.Instance.OpenWindow<UIFriendTreeSpecialGiftController>()?.SendBI(isAuto: true);
        return true;
    }

    public PurchaseGoods FindGoods(ShopConfig product) => (ActivityType)product.ProductType == ActivityType.SpinSpecialGift
        ? Offer.OfSpinEnergy(product).Goods
        : new(Proceeds.Parse(Constants.FriendTreeSpecialGiftReward));

    public void OnGetPurchaseReward(ShopConfig product, string transactionId, PurchaseGoods goods)
    {
        JobModule.Instance.StopJob(JobOf((ActivityType)product.ProductType));
        EventDispatcher.Instance.DispatchEvent(new ActivityUpdateEvent());
    }

    static JobType JobOf(ActivityType type) =>
        type == ActivityType.SpinSpecialGift ? JobType.SpinSpecialGift : JobType.FriendTreeSpecialGift;

    static ulong SecondsLeft(ActivityType type) =>
        Enum.IsDefined(type) ? JobModule.Instance.GetJob(JobOf(type))?.RemainingTime ?? 0 : 0;

    static bool StartOnce(int flag, JobType job, int seconds)
    {
        if (UserDataMoudule.Instance.GetResourceAmount(flag) != 0)
            return false;
        JobModule.Instance.UpdateJob(job, (ulong)seconds * 1000);
        UserDataMoudule.Instance.SetResourceAmount(flag, 1, true);
        EventDispatcher.Instance.DispatchEvent(new ActivityUpdateEvent());
        return true;
    }
}
