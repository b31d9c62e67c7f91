namespace Dwellory;

/// <summary>
/// The invisible wall that swallows taps while something plays. It never stays for good: two taps or fifteen seconds remove it.
/// </summary>
public sealed partial class UIRoot
{
    const int REMOVE_TOUCH_COUNT = 2;
    static readonly TimeSpan longestBlock = TimeSpan.FromSeconds(15);

    Node touchBlock = null!;
    int blockedTaps;
    DateTime blockedSince;

    public bool IsTouchBlocked => touchBlock.Active;

    public void AddTouchBlock()
    {
        touchBlock.Active = true;
        blockedTaps = 0;
        blockedSince = Time.UtcNow;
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

    // By the wall clock: game time may stand still.
    protected override void OnLateUpdate(float seconds)
    {
        if (touchBlock.Active && Time.UtcNow - blockedSince >= longestBlock)
            RemoveTouchBlock();
    }
}
