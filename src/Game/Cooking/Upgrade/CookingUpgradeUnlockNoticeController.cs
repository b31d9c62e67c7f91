/*
 * Shows a pop-up with a title and a line of text, both passed to InitWindow once the window is
 * open; its two buttons do nothing but close it.
 */
namespace Dwellory;

/// <summary>Says with which level something opens.</summary>
public sealed class CookingUpgradeUnlockNoticeController : UIWindow
{
    public const string Path = CookGameUIPath.CookingUpgradeUnlockNotice;

    const string Notice = "CookingUpgradeUnlockNotice";

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        this.Bind(Notice + "/Button", Close);
        this.Bind(Notice + "/TitleImageGroup/CloseButton", Close);
    }

    public void InitWindow(string tip, string name)
    {
        this.Part<LocalizeTextLabel>(Notice + "/Text1").SetText(tip);
        this.Part<LocalizeTextLabel>(Notice + "/Title").SetText(name);
    }
}
