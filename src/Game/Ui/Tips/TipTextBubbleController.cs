namespace Dwellory;

/// <summary>Explains something in a sentence.</summary>
public sealed class TipTextBubbleController : TipBubble
{
    LocalizeTextLabel text = null!;
    Node back = null!;

    protected override void PrivateAwake()
    {
        back = this.Part("Input");
        text = this.Part<LocalizeTextLabel>("Input/Image/Text2");
        CloseOnTapOutside(this.Part("Input/Image"));
    }

    public void ShowTipMsg(string msg, Node node, int offsetX, int offsetY)
    {
        text.SetText(msg);
        PlaceAt(back, node, offsetX, offsetY);
    }
}
