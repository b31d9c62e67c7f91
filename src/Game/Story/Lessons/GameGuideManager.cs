using System.Numerics;

namespace Dwellory;

/// <summary>Runs the lessons inside cooking levels: groups of steps that an event of the level starts.</summary>
public sealed class GameGuideManager : Manager<GameGuideManager>
{
    /// <summary>The lesson that comes each time its level is played.</summary>
    public const int ComboGuideGroupId = 7;

    public const int ThrowFoodGuideGroupId = 9;

    /// <summary>So long the guest who was just served is seen to be happy before a mask darkens the kitchen.</summary>
    const float LightSeconds = 1.5f;

    // Events whose senders wait for an answer, and which came while a step was running.
    readonly List<GuideGameEvent> held = [];

    GuideKit? kit;
    double lightUntil;

    public GameGuideActionType GameGuideActionType { get; set; }

    /// <summary>The level being played.</summary>
    public LevelCollection? LevelCollection { get; set; }

    public bool IsRunning { get; private set; }
    public int CurrentGuideId { get; private set; }

    /// <summary>The index of the running step in <see cref="CurrentGuideSteps"/>.</summary>
    public int CurrentStepId { get; private set; }

    public GGGroup? CurrentGuideGroup { get; private set; }
    public List<GGStep> CurrentGuideSteps { get; private set; } = [];
    public GGStepExecutor? GuideStepExecutor { get; private set; }

    /// <summary>The event that has started the running group.</summary>
    public GuideGameEvent? TriggerEventData { get; private set; }

    /// <summary>Shows while a lesson runs, if somebody has set one.</summary>
    public GuideSkip? GuideSkipComponent { get; set; }

    public GuideKit Kit => kit.Alive() ? kit : kit = GuideKit.Create("Lesson", OnTouchMaskEvent);

    /// <summary>The player can do nothing but what the step asks. Meanwhile patience, burning and the clocks stand still.</summary>
    public bool HasMask => kit.Alive() && kit.Mask.IsShow;

    /// <summary>A guest is happy, and no mask may hide it yet. What fails a level is explained at once.</summary>
    public bool NeedsLight => Time.Now < lightUntil && TriggerEventData?.GuideEventType != GGEventTypeEnum.LevelFailed;

    static GGConfigManager Table => Config.Tables.GameGuides;

    GGGroup? Running => IsRunning ? CurrentGuideGroup : null;

    protected override void OnCreated() => this.Listen<GuideGameEvent>(OnGameEvent);

    [NotUsed] public void InitGameGuideManager(LevelCollection levelCollection) => LevelCollection = levelCollection;
    public void SetGameGuideActionType(GameGuideActionType type) => GameGuideActionType = type;

    /// <summary>Hears what happens in a level. What fails the level ends it, once nothing is left to explain.</summary>
    public void OnGameEvent(GuideGameEvent evt)
    {
        if (evt.GuideEventType == GGEventTypeEnum.ProvideFood)
            lightUntil = Time.Now + LightSeconds;
        if (GuideStepExecutor is { } step)
        {
            step.OnGameEvent(evt.GuideEventType, evt.ParamId);
            if (evt.EndAction is not null || evt.GuideEventType == GGEventTypeEnum.LevelFailed)
                held.Add(evt);
        }
        else if (FindGroup(evt) is { } group)
        {
            TriggerEventData = evt;
            InitNewGuide(group.Id);
        }
        else
            Answer(evt);
    }

    GGGroup? FindGroup(GuideGameEvent evt)
    {
        if (Tutorial.IsSkipped || LevelCollection is not { SceneFsmGame.IsReady: true } level)
            return null;
        // What was queued just before the level ended must not start a lesson over the window of its result.
        if (level.SceneFsmGame.IsPause && evt.GuideEventType != GGEventTypeEnum.PopLevelFailedUI)
            return null;
        return LessonTriggers.Find(Table.GuideGroups, evt, level.CopyConfig, GameGuideActionType, GameHelper.Instance.GetGameGuideState);
    }

    void Answer(GuideGameEvent evt)
    {
        evt.EndAction?.Invoke();
        if (evt.GuideEventType == GGEventTypeEnum.LevelFailed && LevelCollection is { SceneFsmGame.IsPause: false })
            GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GameEnd);
    }

    public bool InitNewGuide(int guideId)
    {
        CurrentGuideId = guideId;
        if (guideId <= 0 || LevelCollection is null || Table.GuideGroups.Find(row => row.Id == guideId) is not { } group)
            return false;
        CurrentGuideGroup = group;
        CurrentGuideSteps = [.. Table.GuideSteps.Where(step => step.GroupId == guideId).OrderBy(static step => step.StepId)];
        (CurrentStepId, IsRunning) = (0, true);
        GuideSkipComponent?.Show();
        ActionStep();
        return true;
    }

    void ActionStep()
    {
        if (CurrentStepId >= CurrentGuideSteps.Count)
        {
            OnGuideEnded();
            return;
        }
        GuideStepExecutor = new GGStepExecutor(CurrentGuideSteps[CurrentStepId], this);
        GuideStepExecutor.OnStepBegan();
    }

    // After the desk has read this frame's touches: the tap that ends a lesson must not also cook.
    protected override void OnLateUpdate(float seconds)
    {
        if (GuideStepExecutor is not { } step)
            return;
        step.ShowInTime();
        if (!step.IsFinished())
            return;
        step.OnStepEnded();
        CurrentStepId++;
        ActionStep();
    }

    /// <summary>Ends the running lesson, at whatever step.</summary>
    public void OnGuideEnded()
    {
        if (Running is not { } group || LevelCollection is not { } level)
            return;
        var trigger = TriggerEventData;
        GuideGameEvent[] waiting = trigger is null ? [.. held] : [trigger, .. held];
        Reset();
        if (trigger?.GuideEventType != GGEventTypeEnum.LevelFailed)
            GameHelper.Instance.SaveGameGuide(group.Id, true);
        EventDispatcher.Instance.DispatchEvent(new GuideGameEvent(GGEventTypeEnum.GuideFinished, group.Id));
        if (!level.SceneFsmGame.IsReady)
            return;
        foreach (var evt in waiting)
            Answer(evt);
        if (group.IsNeedResetTime)
            level.SceneFsmGame.ResetSceneTotalElapseTime();
    }

    /// <summary>Lessons report each of their steps, and nothing at their end.</summary>
    [NotUsed] public void SendBiEventOnGuideEnd() { }

    /// <summary>Drops the running lesson; nothing is stored or told.</summary>
    public void Reset()
    {
        (IsRunning, GuideStepExecutor, TriggerEventData, CurrentGuideId, CurrentStepId) = (false, null, null, 0, 0);
        held.Clear();
        GuideSkipComponent?.Hide();
        LevelCollection?.DeskCtr.SetAllowClickDesk(true);
        LevelCollection?.DeskCtr.SetAllowDoubleClickDesk(true);
        if (kit.Alive())
            kit.Hide();
    }

    void OnTouchMaskEvent(GGTouchMaskEnum result, Vector2 pos)
    {
        GuideStepExecutor?.OnTouchMaskEvent(result);
        if (result != GGTouchMaskEnum.Within || LevelCollection is not { DeskCtr: var desk, GameUICtr: var display })
            return;
        // The whole hole means what the step points at: a neighbour at its rim must not take the tap.
        var screen = Kit.ScreenPoint;
        if (!desk.AllowClickDesk || desk.IsPause)
            desk.CheckClickEvent(desk.ResponseRoot.ScreenToLocal(screen), force: true);
        display.CheckClickEvent(display.Node.ScreenToLocal(screen));
    }

    public bool IsComboGuideLevel(int levelId) =>
        Table.GuideGroups.Find(static group => group.Id == ComboGuideGroupId)?.TriggerValue1 == levelId.ToString();

    /// <summary>The lesson about combos comes each time its level is played.</summary>
    public void ResetSpecialGuide(int currentLevelId)
    {
        if (IsComboGuideLevel(currentLevelId))
            GameHelper.Instance.SaveGameGuide(ComboGuideGroupId, false);
    }

    /// <summary>Whether a place may serve a food now.</summary>
    public bool CheckIfCanProvideFood(int areaId, int foodId) => OnlyFoodOf(areaId) is not { } only || foodId == only;

    /// <summary>Whether a plate may take an ingredient now.</summary>
    public bool CheckIfCanAddChildFood(int areaId, int childFoodId) =>
        OnlyFoodOf(areaId) is not { } only
        || LevelCollection!.MapConfigSet.GetFoodConfigByFoodId(only)?.Ingredients.Contains(childFoodId) == true;

    int? OnlyFoodOf(int areaId) =>
        Running is { } group && group.AreaList.IndexOf(areaId) is >= 0 and var i && i < group.FoodList.Count ? group.FoodList[i] : null;

    /// <summary>Whether a place doesn't answer now.</summary>
    public bool IsAreaIdInBlackList(int areaId) => Running?.BlackAreaList.Contains(areaId) == true;

    /// <summary>Whether candies must not go out by themselves now.</summary>
    public bool IsBlockAutoUseSmallFood() => Running?.BlockAutoUseSmallFood == true;
}
