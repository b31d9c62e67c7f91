/*
 * Shows a message in a scrollable text that either of two buttons closes; PrivateAwake has to find
 * the parts before SetMessage can use them.
 */
namespace Dwellory;

/// <summary>Shows logged errors to a developer.</summary>
public sealed class LogMessageWindowController : UIWindow
{
    public const string Path = "UICommon/LogMessageWindow";

    LocalizeTextLabel text = null!;
    ScrollView scroll = null!;

    protected override void PrivateAwake()
    {
        scroll = this.Part<ScrollView>("LogMessageWindow/MessageGroup");
        text = this.Part<LocalizeTextLabel>("LogMessageWindow/MessageGroup/Viewport/Content/MessageText");
        this.Bind("LogMessageWindow/CloseButton", Close);
        this.Bind("LogMessageWindow/ButtonObject/ConfirmButton", Close);
    }

    /// <summary>Shows a text with its end in view.</summary>
    public void SetMessage(string message)
    {
        text.SetText(message);
        // Zero is the bottom end. The text is set first, and StopMovement keeps leftover momentum
        // from moving the view away.
        scroll.NormalizedPosition = default;
        scroll.StopMovement();
    }
}
