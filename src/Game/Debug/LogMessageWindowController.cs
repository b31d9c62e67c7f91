namespace Dwellory;

/// <summary>Shows log texts to the makers.</summary>
public sealed class LogMessageWindowController : UIWindow
{
    LocalizeTextLabel text = null!;
    ScrollView scroll = null!;

    protected override void PrivateAwake()
    {
        scroll = this.Part<ScrollView>("Panel/Scroll View");
        text = this.Part<LocalizeTextLabel>("Panel/Scroll View/Content/Text");
        this.Part<Button>("Panel/Close").OnClick(this, () => CloseWindowWithinUIMgr(true));
    }

    /// <summary>Shows a text with its end in view.</summary>
    public void SetMessage(string message)
    {
        text.SetText(message);
        scroll.NormalizedPosition = default;
    }
}
