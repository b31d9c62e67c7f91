namespace Dwellory;

/// <summary>Whether anything may open by itself: the one place that knows.</summary>
public sealed partial class UIRoot
{
    /// <summary>Nothing that must not be interrupted holds the screen. Windows may be open.</summary>
    public bool IsFree =>
        !IsShowingCookingLoading() && Sheet.Shown is null
        && GameMain.App is null or { CGVideoMgr.IsVideoPlaying: false, StoryMgr.IsRunning: false, WorldGuideMgr.IsRunning: false }
        && !IsCooking;

    /// <summary>The player looks over the home, and no window lies over it.</summary>
    public bool IsHomeClear => IsFree && SceneFsm.IsAtHome && !UIManager.Instance.IsExistWindowExceptMainUI();

    /// <summary>Nor does anything happen there.</summary>
    public bool IsHomeQuiet =>
        IsHomeClear && !GameMain.App.StoryMgr.IsOccupied && !IsTouchBlocked
        && GameMain.App.WorldMgr.BuildUIMode == BuildUIMode.Normal && !GameMain.App.DecorationMgr.IsBuilding
        && !EffectManager.Instance.IsPlaying;

    /// <summary>Something that fills the screen lies over an object of the interface.</summary>
    public bool IsCovered(Node node)
    {
        while (node.Get<Canvas>() is not { Order: not null } && node.Parent is { } parent)
            node = parent;
        return Sheet.Shown is not null || IsShowingCookingLoading() || UIManager.Instance.HasCoverAbove(node.Get<Canvas>()?.Order ?? 0);
    }

    /// <summary>Customers don't wait for a notice to be read: a level runs, is about to, or teaches.</summary>
    static bool IsCooking =>
        SceneFsm.IsInLevel
        && GameGuideManager.Instance is not
        { IsRunning: false, LevelCollection: { SceneFsmGame.IsPause: true, GameUICtr.IsStarting: false } };
}
