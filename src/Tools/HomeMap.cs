using System.Numerics;

namespace Dwellory.Tools;

/// <summary>Brings the home of a running game into a state without paying or waiting, and touches it as a player does.</summary>
static class HomeMap
{
    public static DecorationManager Map => GameMain.App.DecorationMgr;
    public static DecorationWorld World => Map.CurrentWorld!;

    public static DecorationBuildingPoint Point(int id) =>
        Map.FindBuildingPoint(id) ?? throw new ArgumentException($"There is no point {id}.");

    /// <summary>
    /// Lets the first choice stand on these points. Their areas are open and fetched; no story, task or notice hears of it.
    /// </summary>
    public static void Build(params IEnumerable<int> pointIds)
    {
        foreach (var point in pointIds.Select(Point).Where(point => point.IsNeedSelectButton && !point.IsUpgrade))
        {
            var building = point.FindBuilding(int.Parse(point.Config.ReplaceableBuildingList[0]))!;
            building.Unlock();
            point.Storage.BuildingId = building.Id;
            point.Area.Unlock();
        }
        foreach (var area in Map.Areas.Values.Where(area =>
            area.Config.CompleteConditionList is [_, ..] all && all.All(id => Point(id).HasBuilding)))
        {
            area.Storage.State = (int)DecorationAreaState.Complete;
            Map.FindArea(area.Config.NextAreaId)?.Unlock();
        }
        Show();
    }

    /// <summary>Builds all that must stand before a point can be built on: what it waits for, and the areas before its own.</summary>
    public static void OpenUp(int pointId) => Build(Before(Point(pointId), []));

    /// <summary>The same, and the point too.</summary>
    public static void BuildUpTo(int pointId) => Build([.. Before(Point(pointId), []), pointId]);

    /// <summary>Takes what a home that was built like this has earned. It would be paid in the middle of the run otherwise.</summary>
    public static void TakeRewards()
    {
        FriendTreeModule.Instance.CheckUnlock();
        var tasks = GameMain.App.MainTaskManager;
        for (tasks.RefreshTaskState(); tasks.CurTaskLineIsOnFinish(); tasks.RefreshTaskState())
            tasks.GetTaskLineReward(dispatchEvent: false);
    }

    /// <summary>The whole hill, finished.</summary>
    public static void BuildAll()
    {
        Map.UnlockToBestWorld(UserDataMoudule.Instance.StorageCook.WorldMap);
        Show();
    }

    /// <summary>Takes an area's art from the built content, as if it had been downloaded.</summary>
    public static void Fetch(DecorationArea area)
    {
        if (area.ResourceLoaded)
            return;
        foreach (var bundle in VersionManager.Instance.GetFilesInGroup($"Area{area.Id}"))
            GameRun.Link(Path.Combine(FilePathTools.streamingAssetsPath_Platform, bundle), FilePathTools.GetBundleLoadPath(bundle));
        Map.FindAreaGroupTask(area.Id)?.Status = AssetManager.GroupTaskStatus.Finished;
        area.SetAreaResourceLoaded(replaceSceneObject: true);
    }

    /// <summary>Brings a point into the middle of the screen and gives a place there at which a finger hits it.</summary>
    public static Vector2 AimAt(int pointId)
    {
        World.PinchMap!.FocusTargetPosition(Point(pointId).FocusTipTransform!.WorldPosition, 1, check_boundary: true);
        GameRun.Play(1);
        return FindOnScreen(Point(pointId)) ?? throw new InvalidOperationException($"Point {pointId} can't be tapped.");
    }

    /// <summary>A place of the screen at which a finger hits what stands on a point.</summary>
    public static Vector2? FindOnScreen(DecorationBuildingPoint point)
    {
        var middle = Map.GetCamera().WorldToScreen(point.FocusTipTransform!.WorldPosition);
        if (middle != Vector2.Clamp(middle, Vector2.Zero, 2 * Screen.Center))
            return null;
        var around = from x in Enumerable.Range(-20, 41) from y in Enumerable.Range(-20, 41) select new Vector2(x, y) * 8;
        foreach (var way in around.OrderBy(way => way.Length()))
            if (Pointer.AreaAt(middle + way)?.Node.IsUnder(point.SceneObject!) == true)
                return middle + way;
        return null;
    }

    /// <summary>A real click on what stands on a point.</summary>
    public static void TapPoint(int pointId)
    {
        Pointer.Tap(AimAt(pointId));
        GameRun.Play(2);
    }

    static void Show()
    {
        foreach (var area in Map.Areas.Values.Where(area => area.IsUnlock))
            Fetch(area);
        Map.RefreshWorld(World.Id, World.Storage, fromLogin: false);
        foreach (var area in Map.Areas.Values)
            area.RefreshMask(forceRefresh: true);
        GameRun.Play(1);
    }

    static List<int> Before(DecorationBuildingPoint point, List<int> found)
    {
        var earlier = Map.Areas.Values.Where(area => area.Config.NextAreaId == point.Area.Id)
            .SelectMany(area => area.Config.CompleteConditionList);
        foreach (var id in earlier.Concat(point.Config.OpenValueList.Select(int.Parse)).Where(id => !found.Contains(id)))
        {
            found.Add(id);
            Before(Point(id), found);
        }
        return found;
    }
}
