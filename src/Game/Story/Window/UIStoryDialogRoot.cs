/*
 * Switches the dialog's nodes off for a lone picture and back afterwards: Hide notes how each one
 * stood, and Resume restores that.
 */
namespace Dwellory;

/// <summary>The parts of the story window that make room while a picture stands alone.</summary>
sealed class UIStoryDialogRoot(Node window)
{
    const string MaskName = "MaskNode";

    static readonly string[] Frame = ["Left", "Right", "Sheet", "MaskButton", MaskName];
    static readonly string[] Names = [.. Frame, "Left_UI", "Right_UI", "ContentText", "ArrowImage", "LastImage", "SkipButton"];

    readonly Dictionary<Node, bool> remembered = [];

    public void ShowFrame()
    {
        foreach (var name in Frame)
            window.Part(name).Active = true;
    }

    public void Hide(bool keepsMask)
    {
        foreach (var child in Names.Select(name => window.Part(name)))
        {
            // Keeps the first note when a second picture follows without a Resume; by then the
            // nodes are already off, and that must not be remembered.
            remembered.TryAdd(child, child.Active);
            child.Active = keepsMask && child.Name == MaskName;
        }
    }

    public void Resume()
    {
        foreach (var (child, wasActive) in remembered)
            child.Active = wasActive;
        remembered.Clear();
    }
}
