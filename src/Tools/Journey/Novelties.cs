namespace Dwellory.Tools;

/// <summary>
/// What a journey's player meets for the first time, and for how long each day brings nothing of the kind: buildings, looks, areas,
/// stories, restaurants, dishes, better equipment, a larger apple tree or candy maker, kinds of levels, events and features.
/// </summary>
sealed class Novelties
{
    /// <summary>So many minutes a new thing is new.</summary>
    const double Freshness = 5;

    const int FirstHours = 120;

    readonly HashSet<(string Kind, int Id)> known = [];
    readonly SortedDictionary<int, double> staleMinutes = [];
    double lastNews, lastLook, lastSuccess;
    int successes;

    /// <summary>The longest time in the first two hours for which nothing was built, won or opened.</summary>
    public double LongestLullMinutes { get; private set; }

    /// <summary>The minutes of each day, the first one first, in which nothing was new.</summary>
    public IEnumerable<double> StaleMinutes => staleMinutes.Values;

    public void Note(int day, double minute, int windowsSeen)
    {
        if (Learn(windowsSeen))
            lastNews = minute;
        var stale = minute - Math.Max(lastNews + Freshness, lastLook);
        staleMinutes[day] = staleMinutes.GetValueOrDefault(day) + Math.Max(0, stale);
        lastLook = minute;
        NoteLull(minute);
    }

    void NoteLull(double minute)
    {
        if (minute > FirstHours)
            return;
        LongestLullMinutes = Math.Max(LongestLullMinutes, minute - lastSuccess);
        var now = known.Count(static thing => thing.Kind is "point" or "look" or "area" or "restaurant")
            + UserDataMoudule.Instance.StorageCook.MaxPassedLevelId.Values.Sum(LevelIds.NumberOf);
        (successes, lastSuccess) = (now, now > successes ? minute : lastSuccess);
    }

    bool Learn(int windowsSeen)
    {
        var before = known.Count;
        var save = UserDataMoudule.Instance.StorageCook;
        // A window's first showing is that of a feature or an event.
        known.Add(("windows", windowsSeen));
        known.UnionWith(GameMain.App.DecorationMgr.Areas.Values.Where(static area => area.IsUnlock).Select(static area => ("area", area.Id)));
        known.UnionWith(GameMain.App.DecorationMgr.BuildingPoints.Values
            .Where(static point => point is { HasBuilding: true, IsUpgrade: false }).Select(static point => ("point", point.Id)));
        known.UnionWith(GameMain.App.DecorationMgr.BuildingPoints.Values.SelectMany(static point => point.BuildingDict.Values)
            .Where(static look => look is { IsUnlock: true, IsSold: true }).Select(static look => ("look", look.Id)));
        known.UnionWith(Config.Stories.StoryConfigDict.Values
            .Where(static row => row.TriggerType != StoryTriggerType.NONE && GameMain.App.StoryMgr.IsStoryFinished(row.Id))
            .Select(static row => ("story", row.Id)));
        known.Add(("candy maker", UserDataMoudule.Instance.CandyMakerLevel));
        known.Add(("apple tree", UserDataMoudule.Instance.FriendTreeLevel));
        foreach (var (map, shop) in save.UpgradeShop)
            known.UnionWith(shop.Items.Select(item => ($"equipment {map}-{item.Key}", item.Value.Level)));
        if (SceneFsm.mInstance.GetCurrSceneType() == SceneType.Game && GameGuideManager.Instance.LevelCollection is { } level)
        {
            var row = level.CopyConfig;
            known.Add(("restaurant", level.MapId));
            known.Add(($"level for {(GamePassTypeEnum)row.LevelPassType}, {(row.TimeOut > 0 ? "timed" : "untimed")}", row.LevelFailType));
            known.UnionWith(level.TimelineConfig.Infos.SelectMany(static customer => customer.Foods).Select(static food => ("dish", food)));
        }
        return known.Count > before;
    }
}
