namespace Dwellory;

/// <summary>The window was turned or resized: screens lay themselves out anew.</summary>
public sealed class ScreenOrientationChangedEvent() : BaseEvent("SCREEN_ORIENTATION_CHANGED");

[NotUsed]
public sealed class ShowMainMenuEvent(bool isShow) : BaseEvent("SHOW_MAIN_MENU")
{
    public bool IsShow { get; } = isShow;
}
