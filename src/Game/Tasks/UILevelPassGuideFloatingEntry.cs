namespace Dwellory;

/// <summary>The way to the rewards for the first levels.</summary>
public sealed class UILevelPassGuideFloatingEntry : Component
{
    public void PlayDisappearAnimation() { }
}
