namespace Dwellory;

/// <summary>Shows a building that an offer holds at its place on the map.</summary>
static class BuildingPreview
{
    /// <param name="makeWay">Closes the offer's windows, once it is sure that the building can be shown.</param>
    public static void Open(int buildingId, EActivityType activityType, Action makeWay)
    {
        if (GameMain.App.DecorationMgr.FindBuilding(buildingId)?.BuildingPoint is not { } point)
            return;
        if (!point.IsUnlocked)
            NoticeController.Tell("&key.UI_activity_beach_party_txt1");
        else if (ActivityArt.Require(point.Area))
        {
            makeWay();
            UIManager.Instance.OpenWindow<UIExitPreviewActivityStateController>()?.SetData(activityType, point.Id, buildingId, null);
        }
    }
}
