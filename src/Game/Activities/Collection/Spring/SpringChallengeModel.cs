namespace Dwellory;

/// <summary>The flower double buff has started after a spin.</summary>
public sealed class SpinTriggerFlowerBuffEvent() : BaseEvent("SPIN_TRIGGER_FLOWER_BUFF");

/// <summary>
/// Visits and steals bring flowers, flowers open chests, and the chests hold the fragments of a section's buildings.
/// </summary>
public sealed partial class SpringChallengeModel
    : SectionedActivityModel<SpringChallengeModel, SpringChallengeConfig, StorageSpringChallengeActivity>, IStepCollection
{
    const BuffModel.BuffType Buff = BuffModel.BuffType.Buff_Flower_Double;

    public int LastCollectItemAmount { get; set; }
    public int? ReportedStep => GetCurrStepIdx();
    public string GreetingWindow => IsDoubleDrop() ? UISpringChallengeNoticeController.Path : UISpringChallengeMainController.Path;
    protected override OpsEventType ReportedAs => OpsEventType.SpinDecorationCollect;
    protected override List<SpringChallengeConfig> Sections => LiveConfig.SpringChallenge.SpringCollectConfigs;
    protected override StorageSpringChallengeActivity Record => Player.StorageCook.SpringChallengeActivity;

    static UserDataMoudule Player => UserDataMoudule.Instance;

    StorageSpringChallengeActivity ThisRun => GetActivityStorageData();

    public override void InitImmediately() => this.Listen<SpinActvityGetTargetItem>(OnCollectItem);

    protected override void ReadConfiguration(string configJson)
    {
        LastCollectItemAmount = 0;
        ReadConfigs(LiveConfig.SpringChallenge, configJson);
        try
        {
            Sections.ForEach(static row => row.CheckChests());
        }
        catch (InvalidDataException)
        {
            // No chest may be drawn from such rows, not even one of an earlier run.
            LiveConfig.SpringChallenge.Clear();
            throw;
        }
        finally
        {
            GetActivityConfig();
        }
    }

    public int GetAreaId() => CurrConfig?.AreaID ?? 0;

    public bool ShouldPopMainPage() => IsActivityOpened() && !ThisRun.LastPopTime.IsToday(Time.UtcMilliseconds);

    /// <summary>A run that was only met by a wrong clock must not cost the true one its flowers.</summary>
    protected override void OnRun(StorageSpringChallengeActivity record)
    {
        if (record.RunKey == "")
            record.RunKey = record.SectionData.Keys.LastOrDefault(StorageKey); // an older save
        if (record.RunKey == StorageKey)
            return;
        if (PayLeftRewards() is [_, ..] paid)
            Dues.Add(new RewardDue([.. paid], Reason: null, Title: "&key.UI_petal_title"));
        record.OtherRuns[record.RunKey] = new()
        {
            CurrItemCount = record.CurrItemCount, OpenedChestCount = record.OpenedChestCount, CurrProbability = record.CurrProbability,
        };
        var own = record.OtherRuns.GetValueOrDefault(StorageKey) ?? new();
        (record.CurrItemCount, record.OpenedChestCount, record.CurrProbability) =
            (own.CurrItemCount, own.OpenedChestCount, own.CurrProbability);
        record.RunKey = StorageKey;
    }

    // ---- flowers

    public bool IsDoubleDrop() => IsActivityOpened() && BuffModel.Instance.IsBuffActive(Buff);
    public int GetItemDropMultip() => IsDoubleDrop() ? 2 : 1;
    public string GetDoubleDropLeftTime() =>
        CountdownText.Of((long)BuffModel.Instance.GetBuffRemainingSecondTime(Buff) * 1000);

    public int GetItemCollectedAmount() => ThisRun.CurrItemCount;

    public int GetItemAmountFromType(SpinActivityTargetItemFromType fromType) =>
        StepCollection.AmountOf(CurrConfig, fromType) * GetItemDropMultip();

    public EventDrop? DropFrom(SpinActivityTargetItemFromType fromType) =>
        IsActivityOpened() ? new(ActivityType, StorageKey, DropRange.Exactly(AmountAtBet(fromType))) : null;

    public void CollectItem(int amount, ItemChangeReason biReason, string biStr)
    {
        if (IsActivityOpened())
            Book(StorageKey, amount, biReason, biStr);
    }

    /// <summary>All runs fill the same record. Binding it to a new run opens the chests that the last one has paid for.</summary>
    public void Book(string run, int amount, ItemChangeReason reason, string detail)
    {
        var record = run == StorageKey ? ThisRun : Record;
        DIZE.SendItemChangeEvent(Item.EventToken, amount, (ulong)record.CurrItemCount, new(reason)
        {
            data1 = detail, data2 = $"{record.OpenedChestCount}", itemSubType = "flower", bet = (uint)SpinModule.Instance.TripBet,
            eventId = ActivityId, buff = IsDoubleDrop() ? "true" : "false",
        });
        LastCollectItemAmount = run == StorageKey ? amount : 0;
        record.CurrItemCount += amount;
    }

    int AmountAtBet(SpinActivityTargetItemFromType fromType) => GetItemAmountFromType(fromType) * SpinModule.Instance.TripBet;

    void OnCollectItem(SpinActvityGetTargetItem trip)
    {
        if (!trip.IsBooked)
            CollectItem(AmountAtBet(trip.m_FromType), trip.m_BiReason, trip.m_BiStr);
    }

    // ---- the buff

    /// <summary>Each spin that doesn't start the buff makes it likelier. Visits and steals never start it.</summary>
    public void OnSpinOnceSuccess(SpinRewardType result, int bet)
    {
        if (!IsActivityOpened() || BuffModel.Instance.IsBuffActive(Buff))
            return;
        if (result is not (SpinRewardType.Visit or SpinRewardType.Steal) && CheckTriggerBuff(bet))
            EventDispatcher.Instance.DispatchEvent(new SpinTriggerFlowerBuffEvent());
        else
            AddBuffProbability(bet);
    }

    public bool CheckTriggerBuff(int bet)
    {
        if (CurrConfig is null || Stage.Random.NextSingle() * 100 > ThisRun.CurrProbability + CurrConfig.InitialProbability * bet)
            return false;
        BuffModel.Instance.AddBuff(
            Buff, (BuffModel.Instance.GetBuffRemainingSecondTime(Buff) + (ulong)CurrConfig.BuffDuration) * 1000);
        ThisRun.CurrProbability = 0;
        SendBI(OpsEventAction.GetDoubleFlower, "spin");
        return true;
    }

    /// <summary>For so many seconds more there are petals to double: whole hours, as they are sold.</summary>
    public int MostSecondsOfBuff
    {
        get
        {
            var left = (long)GetActivityLeftTime() / 1000 - (long)BuffModel.Instance.GetBuffRemainingSecondTime(Buff);
            return (int)Math.Max(0, left - left % 3600);
        }
    }

    public void AddBuffProbability(int bet) => ThisRun.CurrProbability += (CurrConfig?.DeltaProbability ?? 0) * bet;
}
