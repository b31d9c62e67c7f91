namespace Dwellory;

/// <summary>How long the streak is, on the windows before and after a level.</summary>
public sealed class WinStreakStartUiScheduleController : Component
{
    /// <summary>A tap on it opens the event's window.</summary>
    public bool IsCloseEnable { get; set; } = true;

    /// <summary>Shows what the level just won has added.</summary>
    public bool IsLevelComplete { get; set; }
}

/// <summary>Tells in the kitchen which helper the streak has brought.</summary>
public sealed class WinStreakGameUIController : Component
{
    public void Init(LevelResult levelResult, BoostTypeEnum typeEnum, Node gameUIBoost, int levelId) { }
}

/// <summary>Reminds who gives up of the streak that ends with it.</summary>
public sealed class WinStreakWarningController : UIWindow
{
    /// <param name="actionOpenLastWindow">The way back, if there is one.</param>
    /// <param name="closeWarningCallback">The way on.</param>
    public void Init(Action? actionOpenLastWindow, Action closeWarningCallback, LevelCollection lc) { }

    protected override void PrivateAwake() { }
}
