namespace Dwellory;

/// <summary>The parts of a tab's button. Of its two captions one shows, as the tab is open or not.</summary>
public sealed class ListButton
{
    public required Button Button { get; init; }
    public required Node Text1 { get; init; }
    public required Node Text2 { get; init; }
    public Image? ButtonImage { get; init; }
}
