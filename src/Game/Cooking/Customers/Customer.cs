using System.Numerics;

namespace Dwellory;

/// <summary>One customer: comes to a seat, wishes for something, waits, and leaves in the mood that the kitchen has earned.</summary>
public sealed partial class Customer
{
    bool CanNotRefreshEmotion; // the order is complete and the joy about it not yet over

    public Customer(int index, LevelCollection collection, TimelineCustomerInfo info)
    {
        (CustomerIndex, LevelCollection, TimelineInfo) = (index, collection, info);
        PatientTime = MaxPatientTime = collection.CopyConfig.GetDynamicPatient(index);
        info.Time *= collection.CopyConfig.GetCustomerGapTimeRatio(index);
        CustomerTypeConfig = collection.CustomerTypeConfigs.First(static type => type.CutomerId == 1);
        if (StartCollection.Instance.IsAutoTimeLine)
            ReportPace();
    }

    public LevelCollection LevelCollection { get; }
    public TimelineCustomerInfo TimelineInfo { get; }
    public CustomerTypeConfig CustomerTypeConfig { get; }

    /// <summary>The number in the level's row of customers, from 0.</summary>
    public int CustomerIndex { get; }

    public CustomerStateEnum State { get; set; }
    public PatienceStageEnum PatienceStage { get; private set; }

    // There once the customer has a seat.
    public Node? SeatNode { get; private set; }
    public Avatar? Avatar { get; private set; }
    public OrderFrameController OrderController { get; private set; } = null!;

    /// <summary>Seconds of patience left.</summary>
    public float PatientTime { get; private set; }

    public float MaxPatientTime { get; }

    /// <summary>The share of patience left, as the customer last showed it. Below 0 when the customer has given up.</summary>
    public float CurrentProcess { get; private set; } = 1;

    /// <summary>The customer stands still, whatever happens.</summary>
    public bool PausePatienceNow { get; set; }

    /// <summary>A candy is on its way to the customer.</summary>
    public bool IsSmallFoodNow { get; set; }

    /// <summary>A muffin keeps the customer patient.</summary>
    public bool IsBigFoodNow { get; set; }

    public bool IsWalking => Avatar is { IsWalking: true };

    /// <summary>At the seat, and something of the order is still to come.</summary>
    public bool IsWaiting => State == CustomerStateEnum.E_WaitFinishing && !IsServed;

    [NotUsed] public Node? GetSeatNode() => SeatNode;

    /// <summary>Whether the whole order is served or on its way.</summary>
    bool IsServed => OrderController.IsProvideAll(false);

    public void Tick(float dt)
    {
        if (PausePatienceNow)
            return;
        if (State == CustomerStateEnum.E_Enter && LevelCollection.DeskCtr.GetEmptySeatCount() > 0)
            State = CustomerStateEnum.E_ReadyWalkIn;
        switch (State)
        {
            case CustomerStateEnum.E_ReadyWalkIn:
                WalkIn();
                break;
            case CustomerStateEnum.E_WaitFinishing when OrderController.IsShow():
                Wait(dt);
                break;
            case CustomerStateEnum.E_WaitFinishing when !IsServed:
                ShowOrder();
                break;
            case CustomerStateEnum.E_ReadyWalkOut:
                WalkOut();
                break;
        }
    }

    void WalkIn()
    {
        InitAvatarAndOrder();
        Avatar!.TryFlipX();
        State = CustomerStateEnum.E_WalkIning;
        Avatar.WalkInWithEmotion(EmotionConst.C_Normal, () =>
        {
            Avatar.RunStandAction();
            State = CustomerStateEnum.E_WaitFinishing;
            Avatar.TryRevertFlipX();
        });
    }

    void ShowOrder()
    {
        OrderController.Show();
        Avatar!.Hum("hello");
        RefreshPatience();
        GameEventDispatcher.Instance.Dispatch(RobotEventConst.C_CustomerOrder, this);
    }

    void Wait(float dt)
    {
        if (!IsBigFoodNow && !IsServed && !GameGuideManager.Instance.HasMask)
            PatientTime -= dt * GetCurrentPatienceDecSpeed();
        RefreshPatience();
        if (PatientTime < 0)
            GiveUp();
    }

    void GiveUp()
    {
        State = CustomerStateEnum.E_ReadyWalkOut;
        if (!LevelCollection.CopyConfig.Forbids(GameFailedTypeEnum.E_Leave))
        {
            PayForWhatCame();
            return;
        }
        LevelCollection.LevelResult.TriggeredFailedType = GameFailedTypeEnum.E_Leave;
        GameGuideManager.Instance.OnGameEvent(new GuideGameEvent(GGEventTypeEnum.LevelFailed, (int)GameFailedTypeEnum.E_Leave)
        {
            LeaveCustomer = this,
            EndAction = PayForWhatCame,
        });

        void PayForWhatCame()
        {
            OrderController.Hide();
            GameEventDispatcher.Instance.Dispatch(GameEventConst.C_OrderHalfDone, this);
        }
    }

    void WalkOut()
    {
        Avatar!.TryFlipX();
        GameEventDispatcher.Instance.Dispatch(RobotEventConst.C_CustomerLeave, this);
        LevelCollection.DeskCtr.ResetSeatByName(SeatNode!.Name);
        IsBigFoodNow = false;
        SetBigFoodEffectVisible(false);
        State = CustomerStateEnum.E_WalkOuting;
        Avatar.WalkOutWithEmotion(GetEmotionNameByPatienceStage(PatienceStage, isWalkOut: true), () =>
        {
            Avatar.TryRevertFlipX();
            State = CustomerStateEnum.E_Exit;
            Avatar.Hide();
        });
    }

    /// <summary>A food has reached its place in the order.</summary>
    public void ProvideFood(int foodId, int foodIndex)
    {
        if (State != CustomerStateEnum.E_WaitFinishing)
            return;
        GameEventDispatcher.Instance.Dispatch(RobotEventConst.C_ProvideFood, foodId, this);
        OrderController.ProvideFood(foodId, foodIndex);
        GameEventDispatcher.Instance.Dispatch(GameEventConst.C_ProvideFood, foodId, this);
        if (IsServed)
            FinishOrder();
        else
        {
            PatientTime = Math.Min(PatientTime + CustomerTypeConfig.ServingPatience, MaxPatientTime);
            RefreshPatience();
        }
    }

    void FinishOrder()
    {
        LevelCollection.LevelResult.TotalPatience += CurrentProcess;
        if (CanNotRefreshEmotion)
        {
            DebugUtil.Log($"Customer {CustomerIndex} was served twice in the same moment");
            return;
        }
        CanNotRefreshEmotion = true;
        GameEventDispatcher.Instance.Dispatch(GameEventConst.C_OrderFinish, this);
        Avatar!.Hum("happy");
        Avatar.StandWithEmotion(EmotionConst.C_Happy, () =>
        {
            CanNotRefreshEmotion = false;
            State = CustomerStateEnum.E_ReadyWalkOut;
            LevelCollection.CustomerMgr.Tick(0);
        });
    }

    /// <summary>Lets a customer stand at the seat at once, with the order shown, for a lesson.</summary>
    public void SwitchToForce()
    {
        InitAvatarAndOrder();
        State = CustomerStateEnum.E_WaitFinishing;
        Avatar!.ForceSetStandPosition();
        ShowOrder();
    }

    public void InitAvatarAndOrder()
    {
        var desk = LevelCollection.DeskCtr;
        SeatNode = desk.GetEmptySeat() ?? throw new InvalidOperationException($"There is no seat for guest {CustomerIndex}.");
        var name = AvatarConfig.RandomGetName(NamesTaken());
        Avatar = new Avatar(
            SeatNode, desk.Entrances[0], desk.Entrances[1], name, CustomerTypeConfig.CustomerWalkSpeed * desk.ScreenScaleRatio, "");
        desk.TopSeats();

        var bubble = SeatNode.Children[0];
        var map = LevelCollection.WorldMapConfig;
        var margin = map?.OrderMarginX ?? 0;
        bubble.Move(map?.OrderFlipX ?? true ? -margin : margin, 0);
        OrderController = bubble.Get<OrderFrameController>()!;
        OrderController.Init(TimelineInfo, LevelCollection, this);
    }

    /// <summary>Who can't come now: those that the restaurant never sees, and those who are here. One always stays free.</summary>
    List<string> NamesTaken()
    {
        List<string> taken =
            [.. (LevelCollection.WorldMapConfig?.CustomerBlackList ?? "").Split('#', StringSplitOptions.RemoveEmptyEntries)];
        foreach (var name in LevelCollection.CustomerMgr.GetShowedAvatarNames())
            if (taken.Count < AvatarConfig.Names.Count - 1)
                taken.Add(name);
        return taken;
    }

    // Where effects and lessons would point; the display finds its places by itself.
    [NotUsed]
    public Vector2 GetProvidedEffectPosition(GamePassTypeEnum type) => Enum.IsDefined(type) ? GetDiamondEffectPosition() : Vector2.Zero;
    [NotUsed] public Vector2 GetDiamondEffectPosition() => new(100, 100);
    [NotUsed] public Area GetFTERect() => default;

    [NotUsed] public void SetPosition(float x, float y, bool local) => Avatar?.SetPosition(x, y, 0, local);
    public Vector3 GetPosition(bool local) => Avatar?.GetPosition(local) ?? default;
    [NotUsed] public void StartStand() => Avatar?.RunStandAction();

    /// <summary>
    /// The customer is no longer part of the level. Food and sweets that are still on their way to the seat are for nobody.
    /// </summary>
    public void Dismiss()
    {
        (State, IsBigFoodNow) = (CustomerStateEnum.E_Exit, false);
        Avatar?.Hide();
        if (SeatNode is not null)
            OrderController.Hide();
        SetBigFoodEffectVisible(false);
    }

    /// <summary>Lets go of the figure and the bubble. Others will use them.</summary>
    [NotUsed] public void ClearChildren() => (Avatar, OrderController) = (null, null!);

    void ReportPace()
    {
        var report = GameBIManager.Instance.LevelInfo;
        report.MaxPatience = Math.Max(report.MaxPatience, (uint)MaxPatientTime);
        report.CustomerInterval = (int)TimelineInfo.Time;
    }
}
