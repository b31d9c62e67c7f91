/*
 * Shows one coupon in a pop-up and hands it over at a tap. DeepLinkModel opens the window and
 * passes the coupon to SetData, which fills the texts and reward cells; the button has
 * DeepLinkModel grant it, lets the cells fly and closes.
 */
namespace Dwellory;

/// <summary>Shows a coupon. Its one button grants it.</summary>
public sealed class CouponController : UIWindow
{
    public const string Path = "UICommon/Coupon";

    sealed class Cell() : RewardView("Image", "Text", AmountStyle.Plain);

    List<Cell> cells = [];
    CouponData? coupon;

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        this.Bind("Coupon/Button", OnClickButton);
    }

    // Its link may stand in a mail that is open.
    protected override void OnOpenWindow(object[] objs) => Node.GetOrAdd<Canvas>().Order = MailController.Order + 2;

    protected override void OnRecycle() => RewardView.Recycle(cells);

    public void SetData(CouponData data)
    {
        coupon = data;
        this.Part<Label>("Coupon/Title").SetName(data.title.IsEmptyString() ? Texts.Get("&key.UI_coupon_title") : data.title);
        this.Part<Label>("Coupon/Text").SetName(data.desc.IsEmptyString() ? Texts.Get("&key.UI_coupon_text") : data.desc);
        RewardView.Recycle(cells);
        cells = RewardView.Spawn<Cell>(
            "UI/UICommon/CommonRewardItem", this.Part("Coupon/goods/Content"), DeepLinkModel.LinesOf(data));
    }

    void OnClickButton()
    {
        // Grant checks the save and ignores a coupon granted before, so a second tap adds nothing.
        if (coupon is not null)
            DeepLinkModel.Instance.Grant(coupon);
        cells.ForEach(static cell => cell.FlyReward());
        Close();
    }
}
