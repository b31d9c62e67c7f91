namespace Dwellory;

/// <summary>Shows what a special sale has brought. On OK the offer window behind it draws itself anew, or closes.</summary>
public sealed class SaleRewardController : CommonGetRewardController
{
    public new const string Path = "UICommon/SaleReward";

    public static SaleRewardController? Open(PurchaseGoods goods)
    {
        var window = UIManager.Instance.OpenWindow<SaleRewardController>();
        window?.SetData(
            goods.Lines.Where(static line => Config.Common.GetResourceConfig(line.m_ResourceId) is not null), OnConfirmed);
        return window;
    }

    protected override void OnOpenWindow(object[] objs)
    {
        base.OnOpenWindow(objs);
        AudioManager.PlaySound("sfx_purchase_success");
    }

    static void OnConfirmed()
    {
        StoreUIModel.Instance.CheckVerifyUnfulfilledPayments();
        EventDispatcher.Instance.DispatchEvent(new SaleBuySuccessEvent());
        if (!SaleModel.Instance.OpenSales.Any())
            EventDispatcher.Instance.DispatchEvent(new SaleWindowDestroyEvent());
    }
}

public sealed class SaleBuySuccessEvent() : BaseEvent("SALE_BUY_SUCCESS");

/// <summary>The last sale was bought.</summary>
public sealed class SaleWindowDestroyEvent() : BaseEvent("SALE_WINDOW_DESTROY");
