namespace Dwellory;

/// <summary>Helpers used in the event's kitchen win prizes. There is no such event yet.</summary>
public sealed class PropsRushActivityModel : Manager<PropsRushActivityModel>
{
    public bool IsActivityOpened() => false;

    /// <summary>Whether a level has used what the event counts.</summary>
    public bool AlreadyUsedTargetBoost(LevelResult levelResult) => false;

    public void AddPropsProgress(LevelResult levelResult) { }
}

/// <summary>Reminds who gives up of the helpers that then don't count.</summary>
public sealed class UIPropsRushConfirmNoticeController : UIWindow
{
    /// <param name="actionOpenLastWindow">The way back, if there is one.</param>
    /// <param name="closeWarningCallback">The way on.</param>
    public void Init(Action? actionOpenLastWindow, Action closeWarningCallback, LevelCollection lc) { }

    protected override void PrivateAwake() { }
}
