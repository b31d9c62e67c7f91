namespace Dwellory;

/// <summary>The way back while the map previews what an event offers. The other windows wait meanwhile.</summary>
public sealed class UIExitPreviewActivityStateController : UIWindow
{
    public const string Path = "UIWorld/UIExitPreviewActivityState";

    bool isSingleBuilding;
    Action? onClosed;

    static DecorationManager Map => GameMain.App.DecorationMgr;

    protected override void PrivateAwake()
    {
        CurrentUIType.IsLockMapMove = false;
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.HideOther;
        this.Bind("GoBackButton", OnBtnReturn);
    }

    /// <summary>Shows all buildings of an event, around a named place of the map; a number names a building point.</summary>
    public void SetData(EActivityType activityType, string focusMapPointName, Action? closeCallBack)
    {
        onClosed = closeCallBack;
        if (int.TryParse(focusMapPointName, out var pointId))
            Map.CurrentWorld?.FocusBuildingPoint(pointId, null);
        else
            Map.CurrentWorld?.PinchMap?.FocusCustomPosition(focusMapPointName);
        Map.EnterPreviewActivityState(activityType, 0);
    }

    /// <summary>The same around a building point.</summary>
    public void SetData(EActivityType activityType, int focusBuildingPointId, Action? closeCallBack)
    {
        onClosed = closeCallBack;
        Map.CurrentWorld?.FocusBuildingPoint(focusBuildingPointId, null);
        Map.EnterPreviewActivityState(activityType, 0);
    }

    /// <summary>Shows one building on its point.</summary>
    public void SetData(EActivityType activityType, int focusBuildingPointId, int buildingId, Action? closeCallBack)
    {
        (isSingleBuilding, onClosed) = (true, closeCallBack);
        Map.CurrentWorld?.FocusBuildingPoint(focusBuildingPointId, () =>
        {
            if (IsWindowOpened)
                Map.EnterPreviewSingleBuilding(focusBuildingPointId, buildingId);
        });
    }

    // A guide or a change of scene closes the window too, and must not leave the map deaf.
    protected override void OnCloseWindow(bool destroy)
    {
        if (isSingleBuilding)
            Map.ExitPreviewSingleBuilding();
        else
            Map.ExitPreviewActivityState();
    }

    void OnBtnReturn()
    {
        Close();
        onClosed?.Invoke();
    }
}
