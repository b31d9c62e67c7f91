/*
 * Runs a single guide step for WorldGuideManager, which makes one executor per step. OnStepBegan
 * starts SetUp, which waits, finds the target, points at it and finally accepts taps. A tap only
 * sets IsStepFinished; the manager's next Update sees it and calls OnStepEnded, which runs the
 * tap's action and reports it. Update also watches for a step that shows nothing or has lost its
 * target, and then ends the whole chain through the manager, which counts it as finished.
 */
using System.Text.RegularExpressions;
using static Dwellory.Tables.WorldGuideStartActionType;

namespace Dwellory;

/// <summary>One step of a world guide: it waits until its target shows, points at it, and does what the tap on it means.</summary>
public sealed partial class WorldGuideStepExecutor(WorldGuideStep step, WorldGuideManager guides)
{
    /// <summary>
    /// Counted in seconds from the step's start until it points at something, so DelayStartTime and
    /// the waits in SetUp use it up too.
    /// </summary>
    const float MaxWaitingTime = 10;
    const float LongestOutOfSight = 1.5f;
    const float EdgeMargin = 24;

    static readonly string[] AlwaysInConflict = [RateUsController.Path, FBLikeController.Path];

    Flow? setUp;
    /// <summary>
    /// Set for UI_CONTROL, SPIN_BET and WORLD_UI. For other steps it stays null, so their
    /// FreeControl and ActionParm3 have no effect.
    /// </summary>
    Component? owner;
    Node? target;
    bool isPointing;
    float tickTime, outOfSight;

    public WorldGuideStep Step => step;
    public bool IsStepFinished { get; set; }

    /// <summary>Taps on the mask count.</summary>
    public bool CanResponse { get; set; }

    static UIManager Windows => UIManager.Instance;
    static DecorationManager Map => GameMain.App.DecorationMgr;

    GuideKit Kit => guides.Kit;

    public void OnStepBegan() => setUp = Flow.Run(SetUp);

    /// <summary>Ends the set-up where it waits.</summary>
    public void Drop() => setUp?.End();

    async Task SetUp()
    {
        // TriggerWorldGuide sets TransformForGuide just after the step has begun, so the target
        // must not be looked up before this wait.
        await Wait.EndOfFrame;
        Kit.Rest();
        await Wait.Seconds(step.DelayStartTime);
        await Wait.Until(static () => Windows.GetOpenWindow<UIStoryController>() is null && !UIRoot.Instance.IsShowingCookingLoading());
        Report(FirstSteps.Moment.GuideShown);
        // Needs no tap: the step counts as finished as soon as the window has been asked to open.
        if (step.ActionType == OPEN_TARGET_UI)
        {
            Windows.OpenWindow(step.ActionParm1);
            IsStepFinished = true;
            return;
        }
        // Relies on the numeric order of the action types: a type within this range must have a
        // target, one outside it goes on with none.
        if (step.ActionType is >= UI_CONTROL and <= UPGRADE_COOKER_ITEM)
        {
            if ((target = await FindTarget()) is null)
            {
                GiveUp($"it has no target ({step.ActionParm1} {step.ActionParm2})");
                return;
            }
            // Has no limit of its own; Update ends the chain if the target stays out of sight too
            // long.
            await Wait.Until(() => IsInSight(target));
        }
        Point();
        if (step is { DialogKey: not "", NpcDelayTimeSay: > 0, ActionType: UI_CONTROL or >= SPIN_ITEM_GUIDE })
            await Wait.Seconds(step.NpcDelayTimeSay);
        Kit.Say(isChef: step.NpcType == 0, step.DialogKey, step.DialogPos, animate: true, takesAnyTap: !step.HasArrow);
        // Comes last, so that taps during the set-up or the delay before the dialog are ignored.
        CanResponse = true;
    }

    async Task<Node?> FindTarget()
    {
        switch (step.ActionType)
        {
            case UI_CONTROL or SPIN_BET:
                CloseAllPopUI(but: step.ActionParm1);
                await Wait.Until(() => Windows.IsWindowOpened<UIWindow>(step.ActionParm1));
                owner = Windows.GetUIWindow<UIWindow>(step.ActionParm1)!;
                // The build modes hide the main screen's buttons.
                if (owner is UIWorldMainController && step.ActionParm2.StartsWith("MainGroup/", StringComparison.Ordinal))
                    GameMain.App.WorldMgr.SwitchBuildUIMode(BuildUIMode.Normal);
                // "#Build" searches the whole window for a node tagged "Build"; without the "#"
                // the text is a path below the window's node.
                return step.ActionParm2 is ['#', .. var tag]
                    ? owner.Node.FindDeep(node => node.Tag == tag)
                    : owner.Node.Find(step.ActionParm2);
            case WORLD_UI:
                CloseAllPopUI();
                owner = UIRoot.Instance.mWorldUIRoot.GetAllInTree<FollowTargetBase>(hidden: false).Find(widget =>
                    widget.GetType().Name == step.ActionParm1 + "Controller"
                    && widget.GetBuildingPoint()?.Id.ToString() == step.ActionParm2);
                return owner?.Node;
            case BUILDING_POINT:
                CloseAllPopUI();
                if (!int.TryParse(step.ActionParm1, out var id) || Map.FindBuildingPoint(id) is not { } point)
                    return null;
                await Wait.Answer<bool>(answer => point.Area.World.FocusBuildingPoint(id, () => answer(true)));
                // Points at the building's "CollectTip" if there is one, else at the scene object
                // of the point itself.
                return point.CurrentBuilding?.SceneObject?.Find("CollectTip") ?? point.SceneObject;
            default:
                return guides.TransformForGuide;
        }
    }

    /// <summary>False while a control is hidden or still sliding in.</summary>
    bool IsInSight(Node node) => node.ActiveInTree && Kit.Node.WithRect().Area.Grow(-EdgeMargin).Contains(Kit.Mask.CanvasPointOf(node));

    void Point()
    {
        isPointing = true;
        var center = Kit.Follow(target);
        // What the player chooses among must be seen in its true colours.
        var free = step.FreeControl == "" ? null : owner?.Part(step.FreeControl);
        Kit.InitMask(step.HasMask, step.HasArrow, center, step.HoleRadius, step.HoleGradient, isTransparent: free is not null);
        Kit.InitArrow(step.HasMask, step.HasArrow, center, step.HoleRadius, step.OffsetX, step.OffsetY, step.Rotation);
        if (free is not null)
            Kit.Mask.Filter = screen => Kit.Mask.IsTouchMask(screen, out _) || !free.WithRect().Area.Contains(free.ScreenToLocal(screen));
        // The catch-all for touches goes only once the mask is set up, or a touch in between could
        // reach the game.
        guides.GuideTouchObject.Active = false;
    }

    public void OnTouchMaskEvent(GGTouchMaskEnum result)
    {
        // With an arrow just a tap within the hole counts; without one any tap on the mask does.
        if (CanResponse && (result == GGTouchMaskEnum.Within || !step.HasArrow))
            IsStepFinished = true;
    }

    /// <summary>Ends the chain when the player has been left without anything to tap.</summary>
    public void Update(float dt)
    {
        tickTime = isPointing && Kit.ShowsAnything ? 0 : tickTime + dt;
        // Starts again from 0 once the target is back in sight: 1 second away, a moment back and 1
        // second away do not reach the limit of 1.5.
        outOfSight = CanResponse && target is not null && (!target.Alive() || !IsInSight(target)) ? outOfSight + dt : 0;
        if (tickTime > MaxWaitingTime)
            GiveUp($"nothing of it has shown for {MaxWaitingTime} seconds");
        else if (CanResponse && !IsStepFinished && (outOfSight > LongestOutOfSight || owner is { IsAlive: false }))
        {
            // The back key closes windows under the mask.
            DebugUtil.LogWarning($"Guide step {step.Id} ends its chain: its target has gone.");
            guides.OnGuideEnded();
        }
    }

    void GiveUp(string reason)
    {
        Log.Error($"Guide step {step.Id} ends its chain: {reason}.");
        guides.OnGuideEnded();
    }

    public void OnStepEnded()
    {
        // The tap's action runs before the report, and the report follows even if that action has
        // ended the chain.
        Guard.Call(DoStepEndCallback);
        DoStepFinishAction();
    }

    void DoStepEndCallback()
    {
        AudioManager.PlaySound("sfx_button_s");
        if (step.ActionParm3 != "" && owner.Alive())
        {
            if (GuideHandlers.Find(owner, step.ActionParm3) is { } handler)
                handler(step.ActionParm4);
            else
                Log.Error($"Guide step {step.Id}: {owner.GetType().Name} allows no handler '{step.ActionParm3}'.");
        }
        if (step.ActionType == BUILDING_POINT && int.TryParse(step.ActionParm1, out var point))
            Map.GuideTapBuildingPoint(point);
        var actions = guides.GuideExecuteActions;
        // Cleared before the call, so that an action which leads back here does not run twice.
        guides.GuideExecuteActions = null;
        actions?.Invoke();
    }

    void DoStepFinishAction()
    {
        Report(FirstSteps.Moment.GuideTapped);
        GameMain.App.StoryMgr.KeepForResume(StoryTriggerType.FINISH_WORLD_GUIDE, step.Id);
        EventDispatcher.Instance.DispatchEvent(new StoryFinishWorldGuideEvent(step.Id));
    }

    /// <summary>Closes the windows that could cover a target.</summary>
    /// <param name="but">The target's own window.</param>
    public static void CloseAllPopUI(string? but = null)
    {
        // Below the start window of a retry lies the level that waits for it.
        var lowest = SceneFsm.IsInLevel && but is not null ? OrderOf(Windows.GetUIWindow<UIWindow>(but)) : int.MinValue;
        // Walks a copy, since closing a window may change the collection.
        foreach (var (path, window) in Windows.AllUIWindows.ToList())
            if (window is { IsAlive: true, IsWindowOpened: true } and not NoticeController { Data.IsHighSortingOrder: true }
                && path != but && !IsNotCloseUI(path) && OrderOf(window) > lowest)
                window.Close();

        // No window or no canvas counts as topmost. In a level, if the target's own window is not
        // there, the limit is int.MaxValue and nothing is closed.
        static int OrderOf(UIWindow? window) => window?.Node.Get<Canvas>()?.Order ?? int.MaxValue;
    }

    /// <summary>
    /// The "_IPAD" variant of a path is treated like the plain one.
    /// </summary>
    public static bool IsNotCloseUI(string uiName) =>
        uiName.Replace("_IPAD", "") is UIWorldMainController.Path or UIStoryController.Path || KitchenShop().IsMatch(uiName);

    /// <summary>Whether a window is open for which a step has to wait.</summary>
    public static bool IsConflictUIExits(WorldGuideStep step) =>
        AlwaysInConflict.Concat(step.ConflictUI.Split(',')).Any(Windows.IsWindowOpened<UIWindow>);

    void Report(FirstSteps.Moment moment)
    {
        foreach (var gameEvent in FirstSteps.At(moment, step.Id))
            GameMain.App.WorldGuideBIMgr.SendGuideBI(gameEvent);
    }

    /// <summary>
    /// Matches "Map3/UpgradeCooker" and "Map/UpgradeCooker", but not "Map3/UpgradeCookerTip", as
    /// the name must end there.
    /// </summary>
    [GeneratedRegex(@"\bMap\d*/UpgradeCooker\b")]
    private static partial Regex KitchenShop();
}
