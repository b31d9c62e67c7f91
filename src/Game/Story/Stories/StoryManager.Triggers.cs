using static Dwellory.Tables.StoryTriggerType;

namespace Dwellory;

/// <summary>
/// What starts a story. What happens only once makes its story due: it stands in the save until it is told. After anything else
/// a start that is refused is not tried again, and the story waits for its next trigger.
/// </summary>
public sealed partial class StoryManager
{
    const float SecondsBetweenBuildStories = 1;

    readonly Subscriptions subscriptions = new();

    public StoryManager()
    {
        subscriptions.Listen<EnterWorldEvent>(OnEnterWorldTrigger);
        subscriptions.Listen<LackBuildingResourceEvent>(OnLackResourceTrigger);
        subscriptions.Listen<ExitSpinEvent>(OnExitSpin);
        subscriptions.Listen<LevelResultEvent>(OnLevelResult);
        subscriptions.Listen<StoryFinishWorldGuideEvent>(OnFinishWorldGuide);
        subscriptions.Listen<StoryCommonTriggerEvent>(OnCommonTrigger);
    }

    public void OnEnterWorldTrigger(EnterWorldEvent evt) => Trigger(ENTER_WORLD);
    public void OnLackResourceTrigger(LackBuildingResourceEvent evt) => Trigger(LACK_RESOURCES, evt.m_BuildingPointId);
    public void OnExitSpin(ExitSpinEvent evt) => Trigger(EXIT_SPIN, evt.ExitSpinId);
    public void OnLevelResult(LevelResultEvent evt) => _ = evt.Success && OnResumeLevelResult(evt.LevelId);

    /// <summary>What the guide's tap has picked still flies: the home tells the story once it is quiet.</summary>
    public void OnFinishWorldGuide(StoryFinishWorldGuideEvent evt) => KeepForResume(FINISH_WORLD_GUIDE, evt.WorldGuideId);

    public void OnCommonTrigger(StoryCommonTriggerEvent evt) => Trigger(evt.StoryTriggerType);

    static DecorationManager Map => GameMain.App.DecorationMgr;

    /// <summary>The first rows of the stories that are still to be told, in the table's order.</summary>
    public List<StoryConfig> GetWaitingTriggerList() =>
    [
        .. Config.Stories.StoryConfigDict.Values
            .Where(row => row.TriggerType != NONE && !IsStoryFinished(row.Id) && !IsBuilt(row.RetiredByPoint)),
    ];

    public bool OnResumeLevelResult(int levelId) => Trigger(FINISH_LEVEL, levelId);

    /// <summary>
    /// Makes the story due that waits for this, in the frame in which it is decided. The home tells it as soon as it is quiet.
    /// </summary>
    public void KeepForResume(int type, int? param)
    {
        if (DebugSkipAll || FindWaiting(type, param) is not { } first)
            return;
        KeepForResume(first.Id);
        if (first.AfterPoint > 0)
            Save.LastOfDay = Countdown.OfDay(Time.UtcMilliseconds);
    }

    bool Trigger(int type, int? param = null)
    {
        if (FindWaiting(type, param) is not { } first)
            return false;
        var covered = StoryStart.Of(type).WhenCovered;
        if (covered == WhenCovered.Waits)
            KeepForResume(type, param);
        return (covered == WhenCovered.IsTold || !UIManager.Instance.IsExistWindowExceptMainUI()) && StartStory(first, null);
    }

    StoryConfig? FindWaiting(int type, int? param) =>
        GetWaitingTriggerList().Find(row => row.TriggerType == type && (row.AfterPoint > 0
            ? IsBuilt(row.AfterPoint) && !Save.LastOfDay.IsToday(Time.UtcMilliseconds)
            : param is null || row.TriggerParam1 == param.ToString()));

    /// <summary>Starts the story of a new building. Further ones of the same build follow one by one.</summary>
    public bool OnBuildTrigger(int buildingPointId, int buildingId)
    {
        var fitting = GetWaitingTriggerList().FindAll(row => row.TriggerType switch
        {
            DECORATE_BUILDING => Lists(row, buildingId, static id => Map.FindBuilding(id) is not { IsUnlock: false }),
            DECORATE_BUILDING_POINT => Lists(row, buildingPointId, static id => Map.FindBuildingPoint(id) is not { HasBuilding: false }),
            _ => false,
        });
        // A story about this building alone comes before those about several.
        if ((fitting.FindLast(static row => !row.TriggerParam1.Contains('#')) ?? fitting.FirstOrDefault()) is not { } first)
            return false;
        GameMain.App.WorldMgr.SwitchBuildUIMode(BuildUIMode.Normal);
        return StartStory(first, () => UIRoot.Instance.Run(async () =>
        {
            UIRoot.Instance.AddTouchBlock();
            await Wait.RealSeconds(SecondsBetweenBuildStories);
            UIRoot.Instance.RemoveTouchBlock();
            if (GameMain.App.StoryMgr == this)
                OnBuildTrigger(buildingPointId, buildingId);
        }));
    }

    /// <summary>Whether a row waits for this id, and all that it waits for is there.</summary>
    static bool Lists(StoryConfig row, int id, Predicate<int> isThere)
    {
        List<int> ids = [.. row.TriggerParam1.Split('#').Select(static word => int.TryParse(word, out var number) ? number : 0)];
        return ids.Contains(id) && ids.TrueForAll(isThere);
    }

    static bool IsBuilt(int pointId) => Map.FindBuildingPoint(pointId) is { HasBuilding: true };
}
