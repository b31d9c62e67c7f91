namespace Dwellory;

/// <summary>What taps, boosts and lessons do with a machine.</summary>
public sealed partial class CookComponent
{
    /// <summary>Cooked, and nobody has taken it yet.</summary>
    bool IsReady => PhaseIndex == Done && !IsOverCooked;

    bool CanStartByItself() => CookType switch
    {
        CookComponentTypeEnum.E_NoInputMachine_SelfArea => true,
        CookComponentTypeEnum.E_NoInputMachine_PlateArea => Desk.Precheck_AddChildFoodToPlate(Output),
        CookComponentTypeEnum.E_NoInputMachine_FoodArea => Desk.IsLackLimitFood(Output),
        _ => false,
    };

    /// <summary>Whether a tap starts the idle machine. Those that cook wait for a raw food.</summary>
    bool CanStart() => !IsProcessRawMachine() && (!IsAutoStartMachine || CanStartByItself());

    protected override void Pulse()
    {
        base.Pulse();
        if (stripMask is not null)
            PulseWith(stripMask);
    }

    public override bool OnBtnClick(bool doScale)
    {
        base.OnBtnClick(doScale);
        if (!IsUnlock)
            return false;
        if (IsIdle() && CanStart())
        {
            StartWork();
            return true;
        }

        AudioManager.PlayInTurn("sfx_tap_food");
        return !IsIdle() && CookType switch
        {
            CookComponentTypeEnum.E_ProcessRawMachine_PlateArea => IsReady && Desk.AddChildFoodToPlate(Output, Reset, Node),
            CookComponentTypeEnum.E_ProcessRawMachine_SelfArea => IsReady && Desk.ProvideFoodToCustomer(Output, this),
            CookComponentTypeEnum.E_ProcessRawMachine_FoodArea => IsReady && FillTrays(),
            CookComponentTypeEnum.E_NoInputMachine_SelfArea => !IsWork() && Desk.ProvideFoodToCustomer(CurrentFoodConfig.Id, this),
            _ => false,
        };
    }

    bool FillTrays()
    {
        if (!Desk.AddAndShowLimitFood(this, Output, CookRegionConfig.AutoGatherCount))
            return false;
        Reset();
        return true;
    }

    public override bool Precheck_OnBtnClick() => IsUnlock && (IsIdle() ? CanStart() : CookType switch
    {
        CookComponentTypeEnum.E_ProcessRawMachine_PlateArea => IsReady && Desk.Precheck_AddChildFoodToPlate(Output),
        CookComponentTypeEnum.E_ProcessRawMachine_SelfArea => IsReady && Desk.Precheck_ProvideFoodToCustomer(Output, this),
        CookComponentTypeEnum.E_ProcessRawMachine_FoodArea => IsReady && Desk.IsLackLimitFood(Output),
        CookComponentTypeEnum.E_NoInputMachine_SelfArea => !IsWork() && Desk.Precheck_ProvideFoodToCustomer(CurrentFoodConfig.Id, this),
        _ => false,
    });

    /// <summary>Throws burnt food away, and from a machine that serves by itself also good food.</summary>
    public override bool OnDoubleClick(bool doScale)
    {
        base.OnDoubleClick(doScale);
        if (!Precheck_OnDoubleClick())
            return false;
        var thrown = CurrentFoodConfig.Id;
        Desk.TellThrown(thrown, BaseAreaId);
        Desk.ThrowFood((IsOverCooked ? burntLook : phaseLooks.ElementAtOrDefault(Done))?.Find("food"), thrown, null);
        Reset();
        Desk.FailByThrow(thrown, BaseAreaId);
        return true;
    }

    public override bool Precheck_OnDoubleClick() => IsUnlock && PhaseIndex == Done && CookType switch
    {
        CookComponentTypeEnum.E_ProcessRawMachine_PlateArea or CookComponentTypeEnum.E_ProcessRawMachine_FoodArea => IsOverCooked,
        CookComponentTypeEnum.E_ProcessRawMachine_SelfArea => true,
        _ => false,
    };

    /// <summary>The boost for it serves what is ready.</summary>
    public void TryAutoServe()
    {
        var serves = CookType is CookComponentTypeEnum.E_ProcessRawMachine_SelfArea or CookComponentTypeEnum.E_NoInputMachine_SelfArea;
        if (Result.UseAutoServeBoost && PhaseIndex == Done && serves && Precheck_OnBtnClick())
            OnBtnClick(doScale: false);
    }

    /// <summary>A second chance: what was burnt is gone, and what is done keeps as long as if it were fresh.</summary>
    public void ResetByBoost(float startTime)
    {
        if (!IsUnlock || !IsProcessRawMachine())
            return;
        if (IsOverCooked && !Result.UseSuperCookBoost)
            Reset();
        else if (!IsWork())
            timeTick = startTime;
    }

    /// <summary>The super cook comes in the middle of a level: the machine changes its look and goes on where it was.</summary>
    public void SwitchToSuperCookHalfway()
    {
        var (time, wasBurnt, phase) = (timeTick, IsOverCooked, PhaseIndex);
        Init(CookRegionConfig, LevelCollection, isRetryGame: true);
        (timeTick, PhaseIndex) = (time, phase);
        if (wasBurnt)
            SwitchToOverCooked(isSwitchHalfway: true);
    }

    public override void RecoverDropFood(int foodId)
    {
        if (!IsUnlock || !IsProcessRawMachine())
            return;
        PhaseIndex = Done;
        IsOverCooked = true;
        ShowBurnt();
        PlayBurntSound();
    }

    /// <summary>A lesson doesn't wait for the machine.</summary>
    public void InstantWorkForGameGuide()
    {
        Reset();
        PhaseIndex = Done;
        Tick(0);
        RefreshUI();
    }

    void AddInstantEffect()
    {
        if (CookRegionConfig.ActionInstantCook != 1 || GameItemPool.Instance.GetClone(GamePrefabEnum.InstantCook) is not { } effect)
            return;
        effect.WorldPosition = Node.WorldPosition;
        effect.Active = true;
        Run(async () =>
        {
            await Wait.Seconds(0.5f);
            effect.Active = false;
        });
    }
}
