/*
 * Shows one text in a bubble, which the base class places beside a given object and closes on a
 * tap elsewhere.
 */
namespace Dwellory;

/// <summary>Explains something in a sentence.</summary>
public sealed class TipTextBubbleController : TipBubble
{
    public const string Path = "UICommon/TipTextBubble";

    LocalizeTextLabel text = null!;

    protected override void PrivateAwake()
    {
        text = this.Part<LocalizeTextLabel>("Input/Image/Text2");
        Bind(this.Part("Input"), this.Part("Input/Image"));
    }

    public void ShowTipMsg(string msg, Node node, int offsetX, int offsetY)
    {
        // Set before placing, which lays out and measures the bubble.
        text.SetText(msg);
        PlaceAt(node, offsetX, offsetY);
    }
}
