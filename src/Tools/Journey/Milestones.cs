namespace Dwellory.Tools;

/// <summary>What a journey's player has reached, and when.</summary>
/// <param name="tell">Hears each new milestone.</param>
sealed class Milestones(Action<string> tell)
{
    const int TerraceLantern = 3101660, GreatLantern = 3110080, Ending = 11000301, FirstHours = 120;

    readonly HashSet<string> reached = [];
    readonly List<int> areaDays = [];
    readonly Dictionary<int, int> losses = [];
    int firstDay, today, tasksBefore, dailyTasks;
    (int Level, int Count) lostBefore;
    double lastBuilt;
    List<int>? levelsLeftAtEnding;

    public int Count => reached.Count;
    public int AreasComplete => areaDays.Count;

    /// <summary>The minute of play in which the Terrace lantern was lit.</summary>
    public double? TerraceMinute { get; private set; }

    /// <summary>The longest time in the first two hours that no building was new.</summary>
    public double LongestGapMinutes { get; private set; }

    /// <summary>How often the level was lost that was lost most.</summary>
    public int MostLosses => losses.Values.DefaultIfEmpty().Max();

    /// <summary>The daily tasks that were claimed, on average.</summary>
    public double DailyTasksADay => dailyTasks / (double)(today - firstDay + 1);

    /// <summary>The day on which the Great Lantern was lit and the ending was told.</summary>
    public int? EndingDay { get; private set; }

    /// <summary>The most days that one area took; that which is being built counts, too.</summary>
    public int LongestAreaDays
    {
        get
        {
            int[] days = [firstDay, .. areaDays, EndingDay ?? today];
            return days.Zip(days.Skip(1), static (from, to) => to - from).Max();
        }
    }

    /// <summary>The restaurants in which a level was won; the summer kitchen keeps its own record and is not among them.</summary>
    public SortedSet<int> Restaurants { get; } = [];

    /// <summary>The written levels of each restaurant that were still to be won at the ending, or are now.</summary>
    public IReadOnlyList<int> LevelsLeft => levelsLeftAtEnding ?? CountLevelsLeft();

    public void Note(int day, double minute)
    {
        (firstDay, today) = (firstDay == 0 ? day : firstDay, day);
        if (SceneFsm.IsAtHome)
            NoteHill(minute);
        if (minute <= FirstHours)
            LongestGapMinutes = Math.Max(LongestGapMinutes, minute - lastBuilt);
        NoteLosses();
        NoteDailyTasks();
        foreach (var level in UserDataMoudule.Instance.StorageCook.MaxPassedLevelId.Values.Where(static id => LevelIds.NumberOf(id) > 0))
            if (Restaurants.Add(LevelIds.MapOf(level)) || LevelIds.NumberOf(level) % 5 == 0)
                Reach($"level {LevelIds.NameOf(level)} is won");
    }

    /// <summary>The golden apple tree needs no event to be planted, but its piece comes from one.</summary>
    static bool IsOfEvent(DecorationBuilding building) =>
        building.IsActivityBuilding || Config.Common.GetFragementConfig(building.Config.OpenResource) is { Type: 0 };

    void NoteHill(double minute)
    {
        foreach (var area in GameMain.App.DecorationMgr.Areas.Values)
        {
            foreach (var point in area.BuildingPointDict.Values
                .Where(static point => point is { HasBuilding: true, IsUpgrade: false, IsNeedSelectButton: true }))
                if (Reach($"point {point.Id} is built"))
                {
                    lastBuilt = minute;
                    TerraceMinute = point.Id == TerraceLantern ? minute : TerraceMinute;
                }
            foreach (var building in area.BuildingPointDict.Values.SelectMany(static point => point.BuildingDict.Values)
                .Where(static building => IsOfEvent(building) && (building.IsUnlock || building.CanBuildingWithBuildingResource())))
                Reach($"building {building.Id} of an event is won");
            if (area.Storage.State == (int)DecorationAreaState.Complete && Reach($"area {area.Id} is complete"))
                areaDays.Add(today);
        }
        if (reached.Contains($"point {GreatLantern} is built") && GameMain.App.StoryMgr.IsStoryFinished(Ending)
            && Reach("the ending is told"))
            (EndingDay, levelsLeftAtEnding) = (today, CountLevelsLeft());
    }

    static List<int> CountLevelsLeft() =>
    [
        .. GameMain.App.DecorationMgr.BuildingPoints.Values.Select(static point => point.Config.UnlockMapId)
            .Where(static map => map > 0).Order()
            .Select(static map => Math.Max(0, Config.Maps.MapConfigDict[map].CopyConfigs.Count
                - LevelIds.NumberOf(UserDataMoudule.Instance.GetMaxPassedLevelId(map)))),
    ];

    void NoteLosses()
    {
        var info = UserDataMoudule.Instance.StorageCook.FailedLevelInfo;
        var (level, count) = (info.LevelId, info.FailedNumber);
        if (count > 0 && (level, count) != lostBefore)
        {
            losses[level] = losses.GetValueOrDefault(level) + 1;
            tell($"level {LevelIds.NameOf(level)} is lost, {losses[level]} in all");
        }
        lostBefore = (level, count);
    }

    void NoteDailyTasks()
    {
        var claimed = GameMain.App.DailyTaskManager.GetDailyTaskStorage().TodayCompeleteCount;
        dailyTasks += Math.Max(0, claimed - tasksBefore);
        tasksBefore = claimed;
    }

    bool Reach(string milestone)
    {
        if (!reached.Add(milestone))
            return false;
        tell($"{milestone}, {UserDataMoudule.Instance.BuildCoin} coins");
        return true;
    }
}
