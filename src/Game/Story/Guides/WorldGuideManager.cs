using System.Numerics;
using static Dwellory.Tables.WorldGuideStartActionType;

namespace Dwellory;

/// <summary>Leads the player's first steps outside the cooking levels, along chains of steps that each point at one thing.</summary>
public sealed class WorldGuideManager
{
    const int TreeUpgradeGuide = 1011501;

    /// <summary>The chains of the two guided wheels.</summary>
    public enum WorldGuideTypes { FirstSpinGuide = 1005201, SecondSpinGuide = 1015001 }

    const int None = -1;

    GuideKit? kit;
    Node? touch;

    /// <summary>Every start is refused.</summary>
    public bool DebugSkipAll { get => field || Tutorial.IsSkipped; set; }

    public bool IsRunning { get; private set; }

    /// <summary>The step that was begun last; 0 when idle.</summary>
    public int CurrentGuideId { get; private set; }

    /// <summary>The step with which the running chain was started. It stands for the chain in the save.</summary>
    public int OriginGuideId { get; private set; }

    public WorldGuideStepExecutor? StepExecutor { get; private set; }

    /// <summary>Made when the first guide needs it: most runs have none.</summary>
    public GuideKit Kit => kit ??= GuideKit.Create("WorldGuide", OnTouchMaskEvent);

    /// <summary>Takes all touches while a step is being set up.</summary>
    public Node GuideTouchObject => touch ??= GuideTemplates.Create("Guide/Prefabs/GuideTouch", Kit.Node);

    /// <summary>What a step points at that <see cref="TriggerWorldGuide"/> has started.</summary>
    public Node? TransformForGuide { get; set; }

    /// <summary>Runs once at the end of the current step.</summary>
    public Action? GuideExecuteActions { get; set; }

    /// <summary>Runs once when the chain ends.</summary>
    public Action? WorldGuideEndActions { get; set; }

    /// <summary>A chain that follows the news of the tasks is running, or waits for its turn.</summary>
    public bool LeadsToTasks => !DebugSkipAll && Save.WorldGuideResumeData.Keys.Any(static key =>
        int.TryParse(key, out var id) && Steps.GetValueOrDefault(id) is { WaitsForQuiet: true });

    static StorageCook Save => StorageManager.Instance.GetStorage<StorageCook>();
    static Dictionary<int, WorldGuideStep> Steps => Config.Tables.WorldGuides.GuideSteps;
    static StoryManager Story => GameMain.App.StoryMgr;

    /// <summary>Makes the <see cref="Kit"/> now.</summary>
    [NotUsed] public void Init() => _ = Kit;

    public void Clean()
    {
        Reset();
        kit?.Node.Destroy();
    }

    /// <summary>Starts the chain that begins with a step. One that can resume and must wait its turn starts later by itself.</summary>
    /// <param name="repeat">Also if it was finished before.</param>
    public bool StartGuide(int id, bool repeat)
    {
        if (!MayStart(id, repeat))
            return false;
        if (Steps.GetValueOrDefault(id) is { } step && (step.WaitsForQuiet || UIRoot.Instance.IsLeavingHome || WorldGuideStepExecutor.IsConflictUIExits(step)))
            return KeepForResume(step);
        Begin(id);
        return true;
    }

    bool MayStart(int id, bool repeat)
    {
        var refusal = DebugSkipAll ? "all guides are skipped"
            : IsRunning ? $"step {GetIsRunningGuideId()} is running"
            : !repeat && IsFinishedGuide(id) ? "it is finished"
            : null;
        if (refusal is not null)
            DebugUtil.LogWarning($"Guide {id} does not start: {refusal}.");
        return refusal is null && IsDue(id);
    }

    static bool IsDue(int id) => id switch
    {
        // Nobody is led to the wheel that they are at.
        (int)WorldGuideTypes.SecondSpinGuide => SpinModule.Instance is { DueGuidedWheel: 2, IsGuided: false },
        TreeUpgradeGuide => FriendTreeModule.Instance.IsUnlock(), // without the server's answer there is nothing to point at
        _ => true,
    };

    static bool KeepForResume(WorldGuideStep step) => step.CanResume == 1 && (Save.WorldGuideResumeData[step.Id.ToString()] = true);

    void Begin(int id)
    {
        OriginGuideId = id;
        StartSubStep(id);
    }

    void StartSubStep(int id)
    {
        CurrentGuideId = id;
        if (!Steps.TryGetValue(id, out var step))
        {
            Log.Error($"The guide table has no step {id}.");
            OnGuideEnded();
            return;
        }
        KeepForResume(step);
        ReportOnce(FirstSteps.Moment.GuideStarted, id);
        if (!IsRunning)
            Story.AddStoryOccupy();
        IsRunning = GuideTouchObject.Active = true;
        StepExecutor = new WorldGuideStepExecutor(step, this);
        StepExecutor.OnStepBegan();
    }

    /// <param name="seconds">The time since the last call.</param>
    public void Update(float seconds)
    {
        if (StepExecutor is not { } executor)
            return;
        executor.Update(seconds);
        if (StepExecutor != executor || !executor.IsStepFinished)
            return;
        executor.OnStepEnded();
        // What the tap did may have ended the chain.
        if (StepExecutor != executor)
            return;
        SubReset();
        ReportOnce(FirstSteps.Moment.GuideEnded, executor.Step.Id);
        if (executor.Step.NextId < 1)
            OnGuideEnded();
        else
            StartSubStep(executor.Step.NextId);
    }

    /// <summary>A chain waits for its turn.</summary>
    public bool HasDue => !DebugSkipAll && Save.WorldGuideResumeData.Count > 0
        && Save.WorldGuideResumeData.Keys.Any(static key => int.TryParse(key, out var id) && Steps.ContainsKey(id));

    /// <summary>Starts the next chain that is due: one in which the game was closed, or that had to wait.</summary>
    /// <param name="isQuiet">The home is quiet, so that it need not wait any longer.</param>
    public bool CheckResume(bool isQuiet = false)
    {
        foreach (var key in Save.WorldGuideResumeData.Keys.ToList())
        {
            if (!int.TryParse(key, out var id))
                continue;
            if (!Steps.TryGetValue(id, out var step))
                DebugUtil.LogError("resume world guide error: guide[{0}] not found config", id);
            else if (!IsDue(id) || GameMain.App.DecorationMgr.FindBuildingPoint(step.RetiredByPoint) is { HasBuilding: true })
                FinishGuide(id);
            else if (!isQuiet || !MayStart(id, repeat: true))
                return StartGuide(id, true);
            else
            {
                Begin(id);
                return true;
            }
        }
        return false;
    }

    /// <summary>Starts the chain that waits for a wheel's slot, a bet or an upgrade item like this one.</summary>
    /// <param name="worldGuideType">A value of <see cref="WorldGuideStartActionType"/>.</param>
    /// <param name="tr">At what the guide points.</param>
    /// <param name="guideExecuteAction">What the tap on it does.</param>
    public void TriggerWorldGuide(int worldGuideType, string triggerPara1, string triggerPara2, Node? tr, Action? guideExecuteAction)
    {
        if (IsRunning || Story.IsRunning)
            return;
        var step = Steps.Values.Where(row => row.ActionType == worldGuideType && worldGuideType switch
        {
            SPIN_ITEM_GUIDE or UPGRADE_COOKER_ITEM => row.ActionParm1 == triggerPara1 && row.ActionParm2 == triggerPara2,
            SPIN_BET => row.ActionParm4.ToString() == triggerPara1,
            _ => false,
        }).MinBy(static row => row.Id);
        if (step is not null && StartGuide(step.Id, false) && IsRunning && worldGuideType != SPIN_BET)
            (TransformForGuide, GuideExecuteActions) = (tr, GuideExecuteActions + guideExecuteAction);
    }

    /// <summary>Ends the running chain, at whatever step. It counts as finished.</summary>
    public void OnGuideEnded()
    {
        if (!IsRunning)
            return;
        FinishGuide(OriginGuideId);
        Reset();
        var actions = WorldGuideEndActions;
        WorldGuideEndActions = null;
        actions?.Invoke();
    }

    /// <summary>Drops the running chain; nothing is stored.</summary>
    public void Reset()
    {
        if (IsRunning)
            Story.SubStoryOccupy();
        SubReset();
        kit?.Hide();
        (IsRunning, CurrentGuideId, OriginGuideId) = (false, 0, None);
    }

    /// <summary>Drops the current step. What shows of it stays until the next one is set up, or the screen would flash brightly.</summary>
    void SubReset()
    {
        StepExecutor?.Drop();
        (StepExecutor, GuideExecuteActions, TransformForGuide) = (null, null, null);
        touch?.Active = false;
    }

    public bool IsFinishedGuide(int id) => Tutorial.IsSkipped || Save.WorldGuideData.GetValueOrDefault(id.ToString());

    public void FinishGuide(int id)
    {
        var key = id.ToString();
        Save.WorldGuideData[key] = true;
        if (Save.WorldGuideResumeData.ContainsKey(key))
            Save.WorldGuideResumeData.Remove(key);
    }

    public int GetIsRunningGuideId() => StepExecutor?.Step.Id ?? None;

    public bool CanBuildPoint(int buildingPointId) => true;

    /// <summary>The guided wheels are over and the real one is open.</summary>
    public bool CanEnterNormalSpin() =>
        GameMain.App.DecorationMgr.FindBuildingPoint(Config.Common.GlobalConfig.SpinUnlockCondition) is { HasBuilding: true };

    void OnTouchMaskEvent(GGTouchMaskEnum result, Vector2 pos) => StepExecutor?.OnTouchMaskEvent(result);

    static void ReportOnce(FirstSteps.Moment moment, int id)
    {
        foreach (var gameEvent in FirstSteps.At(moment, id))
            GameMain.App.WorldGuideBIMgr.SendBIOnce(gameEvent);
    }
}
