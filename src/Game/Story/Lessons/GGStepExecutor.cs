/*
 * Plays one step of a lesson in the running level. GameGuideManager calls OnStepBegan once on a
 * new object, then asks ShowInTime and IsFinished on its late updates, and calls OnStepEnded when
 * the step is over. Game events and touches merely set IsStepFinished, so the lesson moves on in
 * the late update and not in the middle of a tap. Looking up the target also fills the place
 * field, from which IsHopeless later judges whether the step can still be done.
 */
using static Dwellory.GGEventTypeEnum;
using static Dwellory.Tables.GGStepActionTypeEnum;

namespace Dwellory;

/// <summary>One step of a lesson: it steers the level, points at something and waits for what it asks.</summary>
public sealed class GGStepExecutor(GGStep step, GameGuideManager mgr)
{
    // A step whose place has had nothing to do for so long can't be done any more.
    const float LongestIdle = 8;

    /// <summary>
    /// Steps whose report is sent while the save holds no text under the key given here; Report
    /// writes that text itself.
    /// </summary>
    static readonly Dictionary<int, string> OncePerSave = new()
    {
        [301] = ExtensionDataKey.FteFailFirstDrop,
        [401] = ExtensionDataKey.FteFailFirstBurn,
        [501] = ExtensionDataKey.FteFailFirstLeave,
    };

    /// <summary>
    /// Not null here: InitNewGuide refuses to start a lesson without a level.
    /// </summary>
    readonly LevelCollection level = mgr.LevelCollection!;
    /// <summary>
    /// Set by PlaceOf alone, so it stays null for steps that point at a guest, at a button or at
    /// nothing.
    /// </summary>
    BaseComponent? place;
    double startTimestamp, lastUseful;
    bool isShown;

    public GGStep StepInfo => step;
    public bool IsStepFinished { get; set; }
    public GGEventTypeEnum FinishType => (GGEventTypeEnum)step.FinishType;

    /// <summary>A touch can end the step now.</summary>
    public bool TakesTouches => isShown && !IsStepFinished && IfPassDuration(FinishType);

    DeskController Desk => level.DeskCtr;
    CustomerManager Customers => level.CustomerMgr;
    UICookingMainController Display => level.GameUICtr;

    public void OnStepBegan()
    {
        DebugUtil.Log("Lesson {0}, step {1} begins.", step.GroupId, step.StepId);
        Report(FirstSteps.Moment.LessonBegan);
        Desk.SetAllowClickDesk(step.FreeClick);
        Desk.SetAllowDoubleClickDesk(step.AllowDoubleClick);
        // Must come before Show: the action may switch on the very button that Show then points
        // at.
        Act();
        GiveBoost();
        // The mask of the step before may still be up, so the kit is hidden until ShowInTime finds
        // that the guest has been seen long enough.
        if (step.HasMask && mgr.NeedsLight)
            mgr.Kit.Hide();
        else
            Show();
    }

    /// <summary>Shows a step whose mask had to wait.</summary>
    public void ShowInTime()
    {
        if (!isShown && !mgr.NeedsLight)
            Show();
    }

    /// <summary>
    /// Both times start here and not in OnStepBegan, so a step whose mask had to wait still gets
    /// its full duration.
    /// </summary>
    void Show()
    {
        (isShown, startTimestamp, lastUseful) = (true, Time.Now, Time.Now);
        var target = FindTarget();
        // An arrow without a target would leave the player stuck. A step without an arrow goes on,
        // as its words alone can be enough.
        if (target is null && step.HasArrow)
        {
            Log.Error($"Lesson step {step.StepId} has nothing to point at in level {level.LevelId}; it is left out.");
            IsStepFinished = true;
            mgr.Kit.Hide();
            return;
        }
        var center = mgr.Kit.Follow(target);
        mgr.Kit.InitMask(step.HasMask, step.HasArrow, center, step.HoleRadius, step.HoleGradient, step.IsTransparentMask);
        mgr.Kit.InitArrow(step.HasMask, step.HasArrow, center, step.HoleRadius);
        var takesAnyTap = FinishType == TouchAny;
        if (step.DialogPos is [])
            mgr.Kit.SayOnCounter(step.DialogKey, takesAnyTap, Desk.OpenPlaces);
        else
            mgr.Kit.Say(isChef: true, step.DialogKey, step.DialogPos, animate: false, takesAnyTap);
    }

    /// <summary>
    /// Immediately ends a step at the first check, even one not shown yet. A DelayEndTime of 3 ends
    /// a step shown at 10 once the time is 13; 0 means no limit.
    /// </summary>
    public bool IsFinished() =>
        IsStepFinished || FinishType == Immediately
        || isShown && (step.DelayEndTime > 0 && Time.Now - startTimestamp >= step.DelayEndTime || IsHopeless());

    /// <summary>
    /// Whenever the place could be used, or the question doesn't apply, the idle time starts anew.
    /// A place last usable at 20 makes the step hopeless at 28, if it stays unusable until then. A
    /// step waiting for DropFood also counts a possible double click.
    /// </summary>
    bool IsHopeless()
    {
        if (place is null || !step.HasMask || FinishType is not (ProvideFood or DropFood) || place.Precheck_OnBtnClick()
            || FinishType == DropFood && place.Precheck_OnDoubleClick())
            lastUseful = Time.Now;
        if (Time.Now - lastUseful < LongestIdle)
            return false;
        Log.Error($"Lesson step {step.StepId} waits for something that its place can't do; it is left out.");
        return true;
    }

    /// <summary>
    /// Touches must wait for FixedDuration, so that a hasty tap doesn't close what was just shown;
    /// other events count at once.
    /// </summary>
    public bool IfPassDuration(GGEventTypeEnum finishEvent) =>
        finishEvent is not (TouchAny or TouchSmallFoodButton or TouchBigFoodButton or GGEventTypeEnum.TouchArea or TouchHole)
        || Time.Now - startTimestamp >= step.FixedDuration;

    public void OnGameEvent(GGEventTypeEnum eType, int paramId)
    {
        // TouchAny and TouchHole are left to OnTouchMaskEvent. An empty FinishParm1 takes any id,
        // "101,102" takes either of the two, and text without a number takes none.
        if (eType == FinishType && eType is not (GGEventTypeEnum.None or TouchAny or TouchHole or PopLevelFailedUI)
            && IfPassDuration(FinishType) && (step.FinishParm1 == "" || Numbers(step.FinishParm1).Contains(paramId)))
        {
            DebugUtil.Log("Lesson step {0} has heard {1} {2}.", step.StepId, eType, paramId);
            IsStepFinished = true;
        }
    }

    public void OnTouchMaskEvent(GGTouchMaskEnum result)
    {
        if (IfPassDuration(FinishType) && (FinishType == TouchAny || FinishType == TouchHole && result == GGTouchMaskEnum.Within))
            IsStepFinished = true;
    }

    /// <summary>
    /// Runs before the manager resets the lesson, so Report can still read the trigger's data. A
    /// lesson that is dropped midway doesn't come here.
    /// </summary>
    public void OnStepEnded()
    {
        Report(FirstSteps.Moment.LessonEnded);
        DebugUtil.Log("Lesson {0}, step {1} ends; it waited for {2}.", step.GroupId, step.StepId, FinishType);
    }

    /// <summary>
    /// The areas of dropped and burnt food come from the event that started the lesson, which the
    /// manager keeps through all its steps. Null means there is nothing to point at.
    /// </summary>
    Node? FindTarget() => (GGHoleBindTypeEnum)step.HoleBindType switch
    {
        GGHoleBindTypeEnum.FixedArea => PlaceOf(step.HoleBindValue),
        GGHoleBindTypeEnum.DropArea => PlaceOf(mgr.TriggerEventData?.DropAreaId ?? 0),
        GGHoleBindTypeEnum.BurntArea => PlaceOf(mgr.TriggerEventData?.BurnAreaId ?? 0),
        GGHoleBindTypeEnum.CustomerPatience => OrderOf(mgr.TriggerEventData?.LeaveCustomer)?.Node,
        GGHoleBindTypeEnum.CustomerLike => OrderOf(null)?.PraiseTS,
        GGHoleBindTypeEnum.Customer => OrderOf(null)?.Node,
        GGHoleBindTypeEnum.SmallFood => Display.SmallFoodTS,
        GGHoleBindTypeEnum.BigFood => Display.BigFoodTS,
        GGHoleBindTypeEnum.GameIcon => Display.FlyGoalTS,
        GGHoleBindTypeEnum.GameTimeIcon => Display.GameTimeIconTs,
        GGHoleBindTypeEnum.GameCombo => Display.ComboRootTs,
        GGHoleBindTypeEnum.GameLimit => Display.LimitTS,
        _ => null,
    };

    Node? PlaceOf(int areaId) => (place = Desk.GetAreaById(areaId)) is null ? null : Desk.GetResponseArea(place) ?? place.Node;

    /// <summary>Shows the order of a customer, or else of the first one who is here.</summary>
    OrderFrameController? OrderOf(Customer? customer)
    {
        // A hidden order is opened first, since the arrow is to point at something visible. With
        // no guest here the result is null.
        var order = (customer ?? Customers.CustomerBornList.FirstOrDefault())?.OrderController;
        if (order?.IsShow() == false)
            order.Show();
        return order;
    }

    /// <summary>
    /// Nothing here is undone when the step ends: what one step pauses, a later one has to resume.
    /// </summary>
    void Act()
    {
        // A case with [var x] needs exactly one number: "12" fits, while "" and "12,13" match
        // nothing and the step goes on without its action.
        switch ((GGStepActionTypeEnum)step.ActionType, Numbers(step.ActionParm1))
        {
            case (PauseGame, _): GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GamePause); break;
            case (ResumGame, _): GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GameResume); break;
            // A place that isn't a CookComponent is passed over.
            case (PauseArea, [var area]): (Desk.GetAreaById(area) as CookComponent)?.Pause(); break;
            case (ResumeArea, [var area]): (Desk.GetAreaById(area) as CookComponent)?.Resume(); break;
            case (PauseAllArea, _): Desk.CookComponents.ForEach(static machine => machine.Pause()); break;
            case (ResumeAllArea, _): Desk.CookComponents.ForEach(static machine => machine.Resume()); break;
            case (PauseCustomerQueue, _): Customers.PauseQueueTick(); break;
            case (ResumeCustomerQueue, _): Customers.ResumeQueueTick(); break;
            case (PauseCustomer, _): Customers.PauseCustomerTick(); break;
            case (ResumeCustomer, _): Customers.ResumeCustomerTick(); break;
            case (SetCustomerPatience, [var stage]): Customers.SetCustomerPatience(stage); break;
            case (ShowSmallCakeButton, _): Display.SmallFoodTS.Active = true; break;
            case (ShowBigCakeButton, _): Display.BigFoodTS.Active = true; break;
            case (SetCustomerCount, [var count]): Customers.SetCustomerMaxCount(count); break;
            case (ForceProduceCustomer, [var count]): Customers.ForceProduceCustomer(count); break;
            case (ForceProduceFood, var foods): foods.ForEach(food => Desk.AddChildFoodToPlate(food, null)); break;
            case (CookAreaInstantWork, [var area]): (Desk.GetAreaById(area) as CookComponent)?.InstantWorkForGameGuide(); break;
            case (PauseCombo, _): level.ComboMgr.Pause(); break;
            case (ResumeCombo, _): level.ComboMgr.Resume(); break;
            case (RecoverWastedFood, _) when mgr.TriggerEventData is { } thrown:
                Desk.GetAreaById(thrown.DropAreaId)?.RecoverDropFood(thrown.DropFoodId);
                break;
            case (FixCustomerPositionIndex, [var seat]):
                Desk.SetFixedCustomerPositionIndex(seat);
                // Seat 2 lets in one guest at a time; seat 0 brings back the usual maximum.
                Customers.SetCustomerMaxCount(seat < 1 ? GameCommonConst.C_MaxCustomerCount : 1);
                break;
        }
    }

    /// <summary>Who is asked to use a candy or a muffin has one.</summary>
    void GiveBoost()
    {
        if (FinishType is not (TouchSmallFoodButton or TouchBigFoodButton))
            return;
        var boost = (int)(FinishType == TouchSmallFoodButton ? BoostTypeEnum.E_SmallFood : BoostTypeEnum.E_BigFood);
        // Tops up from nothing to one, since the step couldn't be finished without it; a player
        // who has some gets no more.
        if (GameHelper.Instance.GetBoostCount(boost) < 1)
            StoreUIModel.Instance.AddBoost(boost, 1, new DIZE.ItemChangeReasonArgs(ItemChangeReason.Fte), disEvent: true);
    }

    void Report(FirstSteps.Moment moment)
    {
        foreach (var type in FirstSteps.At(moment, step.StepId))
        {
            // The mark is set at the first report, so later ones for the same step are skipped, be
            // it at its beginning or its end.
            if (OncePerSave.TryGetValue(step.StepId, out var key))
            {
                if (!string.IsNullOrEmpty(UserDataMoudule.Instance.GetExtensionData(key)?.Parm1))
                    continue;
                UserDataMoudule.Instance.SetExtensionData(key, "done");
            }
            var namesLevel = key is not null || step.StepId is 901 or 903 or 1001 or 1003;
            // Steps 901 and 1001 also name the food that was dropped or burnt; for others it stays
            // null.
            var food = step.StepId switch { 901 => mgr.TriggerEventData?.DropFoodId, 1001 => mgr.TriggerEventData?.BurnFoodId, _ => null };
            DIZE.SendGameEvent(type, namesLevel ? level.LevelId.ToString() : null, food?.ToString());
        }
    }

    /// <summary>
    /// Words that aren't whole numbers are dropped: "3,x,5" gives 3 and 5, and "" gives an empty
    /// list.
    /// </summary>
    static List<int> Numbers(string text) => [.. text.Split(',').Where(static word => int.TryParse(word, out _)).Select(int.Parse)];
}
