namespace Dwellory;

/// <summary>
/// Why something would change nothing for the player now. The rule that grants a thing answers so, or null when it would help;
/// whoever takes a price, a boost or a video for it asks first.
/// </summary>
/// <param name="Text">The key of the text that says so.</param>
public sealed record NoNeed(string Text)
{
    public void Tell() => NoticeController.Tell(Text);
}
