namespace Dwellory;

/// <summary>The point on which the player is building, and the buildings that stand somewhere for a try.</summary>
public sealed partial class DecorationManager
{
    /// <summary>A selected point stands this far above the middle of the screen, clear of the cards and their bubble.</summary>
    const float AboveShelf = 110;

    DecorationBuildingPoint? previewPoint, selectedPoint;

    void ListenToEvents()
    {
        host.Listen<ShowBuildPointEvent>(signs => CurrentWorld?.RefreshBuildSign(signs.m_IsShow));
        host.Listen<SelectBuildingPointEvent>(OnSelect);
        host.Listen<UnselectBuildingPointEvent>(OnUnselect);
        host.Listen<ChooseBuildingEvent>(OnChoose);
        host.Listen<JobCompleteEvent>(OnJobComplete);
    }

    void OnSelect(SelectBuildingPointEvent selection)
    {
        var point = FindBuildingPoint(selection.m_BuildingPointId);
        // A tap on the building that is being tried leaves its card chosen, so the building must stay, too.
        if (point != previewPoint || selection.m_SwitchMode)
            EndPreviewBuildingPoint();
        if (selectedPoint != point)
            selectedPoint?.RefreshSelectEffect(false);
        selectedPoint = point;
        if (point is null || CurrentWorld is null)
            return;
        UIRoot.Instance.AddTouchBlock();
        CurrentWorld.FocusBuildingPoint(point, () =>
        {
            // A purchase that was quicker than the camera holds the block now.
            if (IsBuilding)
                return;
            UIRoot.Instance.RemoveTouchBlock();
            if (selectedPoint == point)
                point.RefreshSelectEffect(true);
        }, lift: AboveShelf);
    }

    void OnUnselect(UnselectBuildingPointEvent selection)
    {
        EndPreviewBuildingPoint();
        FindBuildingPoint(selection.m_BuildingPointId)?.RefreshSelectEffect(false);
        selectedPoint = null;
    }

    void OnChoose(ChooseBuildingEvent choice)
    {
        if (FindBuilding(choice.m_BuildingId) is { HasArt: true })
            Preview(choice.m_BuildingPointId, choice.m_BuildingId);
    }

    public static void OnJobComplete(JobCompleteEvent finished)
    {
        if (finished.Job.JobType == JobType.Candy)
            CandyMakerModule.Instance.AddCandy();
        else if (finished.Job.JobType == JobType.FriendTreeCoin)
            GameNetConnection.Instance.RequestRestoreStatus(true, true);
    }

    void Preview(int pointId, int buildingId)
    {
        EndPreviewBuildingPoint();
        if (FindBuildingPoint(pointId) is not { } point ||
            point.FindBuilding(point.AtShownLevel(buildingId)) is not { HasArt: true } building)
            return;
        point.PreviewBuilding(building, showSelectEffect: true, checkDepend: true);
        previewPoint = point;
    }

    public void EndPreviewBuildingPoint()
    {
        previewPoint?.EndPreview();
        previewPoint = null;
    }

    /// <summary>Shows a building on its point for a window that offers it. The map takes no taps meanwhile.</summary>
    public void EnterPreviewSingleBuilding(int buildingPointId, int buildingId)
    {
        Preview(buildingPointId, buildingId);
        PauseTouch();
    }

    public void ExitPreviewSingleBuilding()
    {
        ResumeTouch();
        EndPreviewBuildingPoint();
    }

    /// <summary>Shows all buildings of a live event in their places. The map takes no taps meanwhile.</summary>
    /// <param name="limit">The event's section; 0 for any.</param>
    public void EnterPreviewActivityState(EActivityType type, int limit)
    {
        EndPreviewBuildingPoint();
        PauseTouch();
        CurrentWorld?.EnterPreviewActivityState(type, limit);
        DebugUtil.Log("EnterPreviewActivityState: " + type);
    }

    public void ExitPreviewActivityState()
    {
        CurrentWorld?.ExitPreviewActivityState();
        DebugUtil.Log("ExitPreviewActivityState");
        ResumeTouch();
    }
}
