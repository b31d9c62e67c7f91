namespace Dwellory;

/// <summary>
/// The invisible wall that swallows taps while something plays. It never stays for good: two taps or fifteen seconds remove it.
/// </summary>
public sealed partial class UIRoot
{
    const int REMOVE_TOUCH_COUNT = 2;
    const double LongestBlock = 15; // seconds

    Node touchBlock = null!;
    int blockedTaps;
    double blockedSince;

    /// <summary>The pointer is over the interface and not over the map.</summary>
    public bool IsUnderPointer => Pointer.Over is { } hit && hit.Node.IsUnder(Node);

    public bool IsTouchBlocked => touchBlock.Active;

    /// <summary>
    /// Swallows the taps on a window in which something plays. Whatever lies above it waits for the player and can be tapped.
    /// </summary>
    /// <param name="over">The window; the main screen when there is none.</param>
    public void AddTouchBlock(UIWindow? over = null)
    {
        over ??= UIManager.Instance.GetUIWindow<UIWorldMainController>();
        touchBlock.Get<Canvas>()!.Order = over?.Node.Get<Canvas>()?.Order + 1 ?? FirstFixedOrder;
        touchBlock.Active = true;
        blockedTaps = 0;
        blockedSince = Time.RealNow;
    }

    public void RemoveTouchBlock()
    {
        touchBlock.Active = false;
        blockedTaps = 0;
    }

    void PrepareTouchBlock(Node blocker)
    {
        touchBlock = blocker;
        touchBlock.GetOrAdd<TouchArea>().OnClick(this, OnClickTouchBlock);
        touchBlock.Active = false;
    }

    void OnClickTouchBlock()
    {
        if (++blockedTaps >= REMOVE_TOUCH_COUNT)
            RemoveTouchBlock();
    }

    // By real time: the game's own may stand still.
    protected override void OnLateUpdate(float seconds)
    {
        if (touchBlock.Active && Time.RealNow - blockedSince >= LongestBlock)
            RemoveTouchBlock();
    }
}
