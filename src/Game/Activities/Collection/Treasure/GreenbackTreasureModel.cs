namespace Dwellory;

/// <summary>Greenbacks have flown from the wheel to their counter.</summary>
public sealed class GreenbackChangedEvent() : BaseEvent("TREASURE_ACTIVITY_GREENBACK_CHANGED");

/// <summary>A treasure box has been opened and put away.</summary>
public sealed class TreasureFragmentChangedEvent() : BaseEvent("TREASURE_ACTIVITY_FRAGEMENT_CHANGED");

/// <summary>
/// Greenbacks lie on the wheel and open treasure boxes; every box counts towards a row of rewards. It serves two types.
/// </summary>
public sealed partial class GreenbackTreasureModel : SlotDropActivityModel<GreenbackTreasureModel, GreenbackTreasureConfig>
{
    const long FREE_OPEN_CD_TIME = TimeSpan.MillisecondsPerDay;
    const int BeyondLastStep = 9_999_999;

    List<(int Target, Proceeds Reward)> steps = [];

    public List<Proceeds> TargetOpenChestRewards =>
        [.. steps.Select((step, index) => IsClaimedProgressReward(index) ? step.Reward : Useful(step.Reward))];

    /// <summary>The resource that the greenbacks are; 0 without a row.</summary>
    public int CurrencyId => m_CurrConfig?.CurrencyId ?? 0;

    public override int? ReportedStep => null;

    public override string GreetingWindow =>
        IsDoubleDrop() ? UIOpenBoxSpinDoubleGreenNoticeController.Path : UIOpenTreasureBoxActivityMainController.Path;

    protected override OpsEventType ReportedAs => OpsEventType.TreasureChest;
    protected override Countdown LastPopTime { get => Record.LastPopTime; set => Record.LastPopTime = value; }

    StorageGreenbackTreasureActivity Record => GetStorageActivityData();
    long FreeOpenLeftTime => Math.Max(0, FREE_OPEN_CD_TIME - Record.LastFreeOpenTime.Since((long)Now));

    protected override void ReadConfiguration(string configJson)
    {
        LotteryResult = [];
        ReadRow(LiveConfig.GreenbackTreasure, configJson, LiveConfig.GreenbackTreasure.GetDefaultConfig);
        GetStorageActivityData();
    }

    protected override void ParseConfigData(GreenbackTreasureConfig row)
    {
        steps = row.ProgressSteps();
        ReadCatalogue(row);
    }

    /// <summary>The record comes with the free greenbacks, so a run that is only announced has none yet.</summary>
    public StorageGreenbackTreasureActivity GetStorageActivityData()
    {
        if (Save.GreenbackTreasureActivity.TryGetValue(StorageKey, out var record))
            return record;
        if (m_CurrConfig is null || !IsRunning)
            return new();
        record = RecordIn(Save.GreenbackTreasureActivity);
        record.RunBegins = new((long)StartTime);
        Player.AddResource(CurrencyId, m_CurrConfig.FreeCurrency, new(ItemChangeReason.Debug), disEvent: true);
        return record;
    }

    // ---- greenbacks

    public int GetGreenbackAmount() => Math.Max(0, Player.GetResourceAmount(CurrencyId) - EarlyGift);

    /// <summary>The free greenbacks of runs that only a wrong clock has met. They count when their run begins.</summary>
    int EarlyGift => (m_CurrConfig?.FreeCurrency ?? 0)
        * Save.GreenbackTreasureActivity.Values.Count(static run => run.RunBegins.Start > (long)Now);

    public bool HasGreenbackRewardInSlot(int slotIdx) => Drops.LiesOn(slotIdx);
    [NotUsed] public int CalcRewardGreenbackAmount(int slotIdx) => RollDrop(slotIdx);

    /// <summary>They are a resource, which outlives the run.</summary>
    protected override string Purse => $"{CurrencyId}";

    public override void Book(string run, int amount, ItemChangeReason reason, string detail) =>
        Player.AddResource(int.Parse(run), amount, new(reason) { data1 = detail }, disEvent: true);

    protected override void Fly(Node target, int amount) => EffectManager.Instance.SpinEffectGreenback(target, amount);
    protected override BaseEvent Landed() => new GreenbackChangedEvent();

    /// <summary>The time is worked out whenever somebody asks.</summary>
    [NotUsed] public void RefreshFreeOpenLeftTime() { }

    public bool CanFreeOpenBox() => FreeOpenLeftTime == 0;

    public string GetFreeOpenLeftTimeString() => CanFreeOpenBox() ? "" : LocalizationManager.Instance.GetLocalizedStringWithFormats(
        "&key.UI_treasurechest_freetime", CountdownText.Of(FreeOpenLeftTime));

    public bool IsEnoughCurrencyOpenBox(bool onceOpen) => onceOpen && CanFreeOpenBox() || GetGreenbackAmount() >= PriceOf(onceOpen);

    /// <summary>After the end, greenbacks that are left can be handed in.</summary>
    public bool CanClaimGemReward() => IsActivityInReward() && GetGreenbackAmount() > 0;

    public void ClaimGemRewardOnActivityEnd()
    {
        if (m_CurrConfig is null || GetGreenbackAmount() == 0)
            return;
        Player.AddResource(
            ConstDefine.RESOURCE_GEM_ID, m_CurrConfig.ParticipationAward, new(ItemChangeReason.EventChest), disEvent: true);
        Player.SetResourceAmount(CurrencyId, EarlyGift, dispathEvent: false);
    }

    int PriceOf(bool onceOpen) => (onceOpen ? m_CurrConfig?.OncePrice : m_CurrConfig?.TenTimesPrice) ?? int.MaxValue;

    // ---- rewards for the number of opened boxes

    public int GetCurrOpenChestTimes() => Record.OpenChestTimes;
    public int GetTargetOpenChestTimes(int index) => index < steps.Count ? steps[index].Target : BeyondLastStep;
    public bool IsUnlockedProgressReward(int index) => index < steps.Count && GetCurrOpenChestTimes() >= steps[index].Target;
    public bool IsClaimedProgressReward(int index) => Record.ClaimedProgressRewards.Contains(index);
    public bool IsExistUnclaimProgressReward() => Unclaimed(Record).Any(IsUnlockedProgressReward);
    public bool HasProgressRewardLeft => Unclaimed(Record).Any();
    [NotUsed] public bool IsInProgressReward() => HasProgressRewardLeft;

    public int GetCurrTargetOpenChestTimes() => Unclaimed(Record).Where(index => !IsUnlockedProgressReward(index))
        .Select(GetTargetOpenChestTimes).FirstOrDefault(steps.LastOrDefault().Target);

    [NotUsed] public Proceeds? GetCurrTargetOpenChestReward() => steps.ElementAtOrDefault(Unclaimed(Record).FirstOrDefault()).Reward;

    /// <summary>Only marks the step: its reward is the caller's to give.</summary>
    public void ClaimProgressReward(int index)
    {
        if (!IsClaimedProgressReward(index))
            Record.ClaimedProgressRewards.Add(index);
    }

    /// <summary>
    /// Pays the steps that were reached and not claimed when their run ended. A fragment stands for its whole building.
    /// </summary>
    public List<Proceeds> PayLeftRewards()
    {
        List<Proceeds> paid = [];
        foreach (var record in EndedRuns(Save.GreenbackTreasureActivity))
            foreach (var index in Unclaimed(record).Where(index => record.OpenChestTimes >= steps[index].Target))
            {
                var reward = Useful(steps[index].Reward);
                record.ClaimedProgressRewards.Add(index);
                if (Config.Common.GetFragementConfig(reward.m_ResourceId) is { } fragment)
                    GameMain.App.DecorationMgr.RewardBuilding(fragment.Building, autoBuild: true);
                else
                    Player.AddResource(
                        reward.m_ResourceId, reward.m_Amount, new(ItemChangeReason.HalloweenChestOpenReward), disEvent: true);
                paid.Add(reward);
            }
        return paid;
    }

    /// <summary>A fragment stands for its whole building here, and so does what comes in its place.</summary>
    static Proceeds Useful(Proceeds reward) =>
        Config.Common.GetFragementConfig(reward.m_ResourceId) is { } fragment && UserDataMoudule.NoNeedOf(reward) is not null
            ? UserDataMoudule.Useful(reward with { m_Amount = fragment.UpperLimit })
            : reward;

    IEnumerable<int> Unclaimed(StorageGreenbackTreasureActivity record) =>
        Enumerable.Range(0, steps.Count).Where(index => !record.ClaimedProgressRewards.Contains(index));
}
