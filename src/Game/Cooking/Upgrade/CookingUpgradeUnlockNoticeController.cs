namespace Dwellory;

/// <summary>Says with which level something opens.</summary>
public sealed class CookingUpgradeUnlockNoticeController : UIWindow
{
    const string Notice = "CookingUpgradeUnlockNotice";

    Node panel = null!;

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        panel = this.Part(Notice);
        this.Part<Button>(Notice + "/Button").OnClick(this, OnCloseClick);
        this.Part<Button>(Notice + "/TitleImageGroup/CloseButton").OnClick(this, OnCloseClick);
    }

    protected override void OnOpenWindow(object[] objs) => CommonUtils.TweenOpen(panel);

    public void InitWindow(string tip, string name)
    {
        this.Part<LocalizeTextLabel>(Notice + "/Text1").SetText(tip);
        this.Part<LocalizeTextLabel>(Notice + "/Title").SetText(name);
    }

    void OnCloseClick() => CommonUtils.TweenClose(panel, () => CloseWindowWithinUIMgr(true));
}
