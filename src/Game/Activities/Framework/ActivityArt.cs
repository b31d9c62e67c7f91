namespace Dwellory;

/// <summary>The art of an activity's buildings comes with their area. Who would show one without it asks first.</summary>
public static class ActivityArt
{
    static DecorationManager Map => GameMain.App.DecorationMgr;

    /// <summary>False when the art is missing: the player is offered the download, and taps again afterwards.</summary>
    public static bool Require(DecorationArea area)
    {
        if (!area.ActivityResourceLoaded)
            Ask(area.Id);
        return area.ActivityResourceLoaded;
    }

    public static void Ask(int areaId) =>
        NoticeController.Tell("&key.UI_activity_building_download_txt", () => Map.DownloadAreaResource(areaId, false, false));
}
