namespace Dwellory;

/// <summary>The place of a button that skips a lesson. Lessons can't be skipped, so it does nothing.</summary>
public sealed class GuideSkip : Component
{
    public void Show() { }
    public void Hide() { }
    [NotUsed] public void OnSkip() { }
}
