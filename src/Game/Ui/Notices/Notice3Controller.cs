/*
 * Looks up the level text and binds the button to Close in PrivateAwake; OnOpenWindow then writes
 * the localized level line, so it relies on the lookup having run and reads nothing from its
 * arguments.
 */
namespace Dwellory;

/// <summary>Tells of a boost that a level brings.</summary>
[NotUsed]
public sealed class Notice3Controller : UIWindow
{
    public const string Path = CookGameUIPath.UnlockBoostNotice;

    public Button ButtonButton { get; private set; } = null!;
    public LocalizeTextLabel LevelText { get; private set; } = null!;

    protected override void PrivateAwake()
    {
        LevelText = this.Part<LocalizeTextLabel>("Notice3/Text1");
        ButtonButton = this.Bind("Notice3/Button", Close);
    }

    protected override void OnOpenWindow(object[] objs)
    {
        LevelText.SetText(LocalizationManager.Instance.GetLocalizedString("&key.UI_common_text_LevelLabel") + " 9999");
    }
}
