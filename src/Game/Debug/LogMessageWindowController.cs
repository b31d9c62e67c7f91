namespace Dwellory;

/// <summary>Shows log texts to the makers.</summary>
public sealed class LogMessageWindowController : UIWindow
{
    public const string Path = "UICommon/LogMessageWindow";

    LocalizeTextLabel text = null!;
    ScrollView scroll = null!;

    protected override void PrivateAwake()
    {
        scroll = this.Part<ScrollView>("Panel/Scroll View");
        text = this.Part<LocalizeTextLabel>("Panel/Scroll View/Content/Text");
        this.Bind("Panel/Close", Close);
    }

    /// <summary>Shows a text with its end in view.</summary>
    public void SetMessage(string message)
    {
        text.SetText(message);
        scroll.NormalizedPosition = default;
    }
}
