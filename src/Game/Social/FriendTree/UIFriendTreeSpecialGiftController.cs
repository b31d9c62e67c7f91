/*
 * Presents a store product with its rewards, price and remaining time, and a tile that opens it.
 * Both the window and the tile read the static TimeLeft, which takes the time from the offer's
 * job, so they agree without sharing state of their own. Job updates redraw the time; buying hands
 * the product to StoreUIModel and closes the window.
 */
using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

namespace Dwellory;

/// <summary>An offer of friend coins and more, for as long as its job runs. The store grants it and ends the job.</summary>
public sealed class UIFriendTreeSpecialGiftController : UIWindow
{
    public const string Path = "UIFriendTreeSpecialGift/UIFriendTreeSpecialGift";

    const int GiftProductType = 18;

    /// <summary>
    /// Looked up anew on each use; First throws if the shop table has no row of this type.
    /// </summary>
    static ShopConfig Product => Config.Common.ShopConfigs.First(static row => row.ProductType == GiftProductType);

    /// <summary>How long the offer still runs; null when it never began.</summary>
    public static string? TimeLeft => JobModule.Instance.GetJob(JobType.FriendTreeSpecialGift) is { } job
        ? CommonUtils.FormatLongToTimeStr((long)job.RemainingTime * 1000)
        : null;

    protected override void PrivateAwake()
    {
        this.Bind("Root/CloesButton", Close);
        this.Bind("Root/BuyButton", Buy);
        // A job update changes only the countdown, while an activity update redraws rewards and
        // price too.
        this.ListenWhileShown<JobUpdateEvent>(_ => RefreshTime());
        this.ListenWhileShown<ActivityUpdateEvent>(_ => Refresh());
    }

    protected override void OnOpenWindow(object[] objs) => Refresh();

    public void Refresh()
    {
        // The index starts at 0 and the cells at Number1, so rewards 0 and 1 fill Number1 and
        // Number2. Further rewards are not shown, and with fewer than two the leftover cell keeps
        // its content.
        foreach (var (i, reward) in CommonUtils.GetProceedsList(Config.Common.GlobalConfig.FriendTreeSpecialGiftReward).Take(2).Index())
        {
            var cell = this.Part($"Root/MiddleGrou/NumberGroup/Number{i + 1}");
            cell.Part<LocalizeTextLabel>("NumberText").SetText("x" + reward.m_Amount);
            GameMain.App.ClientHelper.SetRewardItemIcon(cell.Part<Image>("Icon"), reward.m_ResourceId);
        }
        this.Part<LocalizeTextLabel>("Root/BuyButton/__Label").SetText(StoreUIModel.Instance.GetPriceText(Product));
        RefreshTime();
    }

    public void RefreshTime() => this.Part<LocalizeTextLabel>("Root/MiddleGrou/TimerImage/TimerText").SetText(TimeLeft);

    public void SendBI(bool isAuto) =>
        DIZE.SendEvent(new OpsEvent { EventType = OpsEventType.AppleStarterPack, Data2 = "lobby", IsAuto = isAuto });

    void Buy()
    {
        StoreUIModel.Instance.Purchase(Product.Id, StoreUIModel.Instance.biExtraData);
        Close();
    }
}

/// <summary>The offer's tile in the main screen's column of bundles.</summary>
public sealed class UIFriendTreeSpecialGiftEntry : Component
{
    public const string Template = "UI/UIFriendTreeSpecialGift/UIFriendTreeSpecialGiftButton";

    protected override void OnCreated()
    {
        this.Bind("Root", OnClicked);
        this.Listen<JobUpdateEvent>(_ => Refresh());
        // Fills in the time at once, so that the tile need not wait for the first job update.
        Refresh();
    }

    public void Refresh() => this.Part<LocalizeTextLabel>("Root/BottomGroup/TimerText").SetText(UIFriendTreeSpecialGiftController.TimeLeft);

    /// <summary>
    /// Reports a player's own click, hence isAuto is false; if no window comes back, nothing is
    /// reported.
    /// </summary>
    public void OnClicked() => UIManager.Instance.OpenWindow<UIFriendTreeSpecialGiftController>()?.SendBI(isAuto: false);
}
