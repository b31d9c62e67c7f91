/*
 * Keeps the lantern event's progress in one saved record per run: lanterns held, steps completed
 * and the timing of the extra. Lanterns arrive through Book, either from OnCollectItem or from a
 * caller that names the run. Once a step is filled, PopReward fixes its payment in the model's
 * properties, and ClaimReward then completes the step and grants it, so the two must be called in
 * that order. PayLeftRewards completes and grants in one go for runs that have ended.
 */
using static Dwellory.Tables.CollectionActivityLists;

namespace Dwellory;

/// <summary>
/// Visits and steals bring lanterns, which fill one step after the other. A step that is filled in time pays an extra.
/// </summary>
public sealed class LanternFestivalModel : CollectionActivityModel<LanternFestivalModel>, IStepCollection
{
    const int NoExtra = -1;

    /// <summary>
    /// Null until a config with at least one row has been read. Until then the festival counts as
    /// closed and no step as filled.
    /// </summary>
    LanternFestivalConfig? m_CurrConfig;
    /// <summary>
    /// Starts with the steps of a default config, so that lookups have an array to work on before a
    /// row is read.
    /// </summary>
    LanternStep[] steps = new LanternFestivalConfig().Steps();

    /// <summary>
    /// The amount of the latest booking for the current run, from which FlyCollectedItems decides
    /// whether there is anything to fly. Reading a config or booking to another run sets it to 0.
    /// </summary>
    public int LastCollectItemAmount { get; set; }

    /// <summary>What <see cref="PopReward"/> has fixed for the next claim; 0 while nothing is.</summary>
    public int BaseRewardId { get; private set; }

    public int BaseRewardAmount { get; private set; }
    public int ExtraRewardId { get; private set; } = NoExtra;
    public int ExtraRewardAmount { get; private set; }

    [NotUsed] public bool IsOpened => IsActivityOpened();

    public override int? ReportedStep => GetCurrStepIdx();
    public override string GreetingWindow => UILanternFestivalNoticeController.Path;

    protected override OpsEventType ReportedAs => OpsEventType.ChineseNewYear2020;
    protected override Countdown LastPopTime { get => Record.LastPopTime; set => Record.LastPopTime = value; }

    /// <summary>
    /// Even a plain read goes through GetActivityStorageData and can therefore start the time for
    /// the extra.
    /// </summary>
    StorageCookLanternFestivalActivity Record => GetActivityStorageData();
    LanternStep Step => OrLast(steps, GetCurrStepIdx());

    public override void InitImmediately() => this.Listen<SpinActvityGetTargetItem>(OnCollectItem);

    protected override void ReadConfiguration(string configJson)
    {
        LastCollectItemAmount = 0;
        ReadConfigs(LiveConfig.LanternFestival, configJson);
        GetActivityConfig();
    }

    public void GetActivityConfig()
    {
        // Only the first row counts. With no rows, the steps and config read earlier stay in
        // force.
        if (LiveConfig.LanternFestival.LanternFestivalConfigs is [var row, ..])
            (steps, m_CurrConfig) = (row.Steps(), row);
    }

    public override bool IsActivityOpened() => base.IsActivityOpened() && m_CurrConfig is { } row
        && ActivityModel.Instance.CheckOpenType(row.OpenType, row.OpenTypeParam, "The lantern festival");

    /// <summary>This run's record. The time for the first extra begins with its first use while the festival is open.</summary>
    public StorageCookLanternFestivalActivity GetActivityStorageData()
    {
        var record = RecordIn(Save.LanternFestivalActivity);
        if (!HasBegun(record.ExtraRewardBorthTime) && IsActivityOpened())
            record.ExtraRewardBorthTime = TimeForExtra(record);
        return record;
    }

    // ---- lanterns

    public int GetItemAmountFromType(SpinActivityTargetItemFromType fromType) => StepCollection.AmountOf(m_CurrConfig, fromType);

    /// <summary>
    /// The drop carries the key of the run it was made in, so it can be booked to that run later,
    /// even when another has begun.
    /// </summary>
    public EventDrop? DropFrom(SpinActivityTargetItemFromType fromType) =>
        IsActivityOpened() ? new(ActivityType, StorageKey, DropRange.Exactly(GetItemAmountFromType(fromType))) : null;

    public void OnCollectItem(SpinActvityGetTargetItem trip)
    {
        // A trip marked as booked is passed over, or its lanterns would be counted twice.
        if (!trip.IsBooked)
            CollectItem(GetItemAmountFromType(trip.m_FromType), trip.m_BiReason, trip.m_BiStr);
    }

    public void CollectItem(int amount, ItemChangeReason biReason, string biStr)
    {
        if (IsActivityOpened())
            Book(StorageKey, amount, biReason, biStr);
    }

    public override void Book(string run, int amount, ItemChangeReason reason, string detail)
    {
        // Another run's record is taken straight from the save, which leaves its time for the
        // extra untouched.
        var record = run == StorageKey ? Record : Save.LanternFestivalActivity.Require(run);
        // Sent before the amount is added, so the report carries the count as it was before this
        // booking.
        DIZE.SendItemChangeEvent(
            Item.EventLantern, amount, (ulong)record.CurrItemCount,
            new(reason) { data1 = detail, data2 = $"{record.ClaimedRewardCount}" });
        LastCollectItemAmount = run == StorageKey ? amount : 0;
        record.CurrItemCount += amount;
        // Needs the new count, so it follows the addition. With 8 lanterns held, 10 required and 3
        // booked in time, 11 fill the step and the extra is earned. The flag then survives later
        // bookings and a late claim, until Complete clears it.
        record.IsExtraEarned |= IsFilled(record) && ExtraTimeLeft(record) >= 0;
    }

    // ---- steps

    public int GetCurrStepIdx() => Record.ClaimedRewardCount;
    public int GetItemCollectedAmount() => Record.CurrItemCount;
    public int GetItemTargetAmount() => Step.Require;

    /// <summary>A piece of what stands already is shown as what comes in its place.</summary>
    public void GetRewardIdAndAmount(out int itemId, out int itemAmount) =>
        (itemId, itemAmount) = UserDataMoudule.Useful(Step.Reward);
    public void GetExtraRewardIdAndAmount(out int itemId, out int itemAmount) =>
        (itemId, itemAmount) = UserDataMoudule.Useful(Step.Extra);
    [NotUsed]
    public static void GetIdAndAmount(string content, out int itemId, out int itemAmount) =>
        (itemId, itemAmount) = Content(content);

    [NotUsed] public int GetExtraRewardTime() => Step.ExtraTime;

    /// <summary>Milliseconds by the server's clock; below 0 once the time is over, and before it has been started.</summary>
    public long GetExtraRewardLeftTime() => ExtraTimeLeft(Record);

    Countdown TimeForExtra(StorageCookLanternFestivalActivity record) =>
        new((long)Now, OrLast(steps, record.ClaimedRewardCount).ExtraTime);

    /// <summary>
    /// The length comes from the steps in force now, not from the one stored with the countdown.
    /// With 600000 ms allowed and 200000 gone, 400000 are left; after 700000 the result is -100000.
    /// </summary>
    long ExtraTimeLeft(StorageCookLanternFestivalActivity record) =>
        OrLast(steps, record.ClaimedRewardCount).ExtraTime - record.ExtraRewardBorthTime.Since((long)Now);

    public string GetExtraRewardLeftTimeString() => CountdownText.Of(GetExtraRewardLeftTime());

    [NotUsed] public void StartExtraRewardTimeCD() => GetActivityStorageData();

    public bool CanClaimReward() => IsFilled(Record);

    /// <summary>Fixes the step's reward, with the extra if the lanterns came in time.</summary>
    public void PopReward()
    {
        (BaseRewardId, BaseRewardAmount) = UserDataMoudule.Useful(Step.Reward);
        (ExtraRewardId, ExtraRewardAmount) = Record.IsExtraEarned || GetExtraRewardLeftTime() >= 0
            ? UserDataMoudule.Useful(Step.Extra) : new Proceeds(NoExtra, 0);
    }

    /// <summary>Completes the step and grants what was fixed, once.</summary>
    public void ClaimReward()
    {
        // PopReward sets this id and the end of this method resets it to 0, so a repeated call
        // grants nothing.
        if (BaseRewardId == 0)
            return;
        // Complete moves on to the next step first, so both grants carry the raised count:
        // claiming at index 2 passes 3 for the reward and for the extra.
        Complete(Record, new(BaseRewardId, BaseRewardAmount));
        if (ExtraRewardId >= 1)
            StepCollection.Grant(new(ExtraRewardId, ExtraRewardAmount), GetCurrStepIdx());
        (BaseRewardId, BaseRewardAmount, ExtraRewardId, ExtraRewardAmount) = (0, 0, NoExtra, 0);
    }

    /// <summary>Pays the steps that were filled when their run ended.</summary>
    public List<Proceeds> PayLeftRewards()
    {
        List<Proceeds> paid = [];
        // Pays as many steps as the lanterns cover: with 25 held and 10 required each time, two
        // steps are paid and 5 lanterns remain.
        foreach (var record in EndedRuns(Save.LanternFestivalActivity))
            while (record.CurrItemCount > 0 && IsFilled(record))
            {
                // Read before Complete, which advances the step and clears the flag. For that
                // reason only the first step paid from a record can bring an extra here.
                var (step, hasExtra) = (OrLast(steps, record.ClaimedRewardCount), record.IsExtraEarned);
                paid.Add(UserDataMoudule.Useful(step.Reward));
                Complete(record, paid[^1]);
                if (!hasExtra || step.Extra.m_ResourceId < 1)
                    continue;
                paid.Add(UserDataMoudule.Useful(step.Extra));
                StepCollection.Grant(paid[^1], record.ClaimedRewardCount);
            }
        return paid;
    }

    /// <summary>
    /// With four steps, one that requires 0 counts as filled at indices 0 to 2 but not at 3.
    /// </summary>
    bool IsFilled(StorageCookLanternFestivalActivity record)
    {
        var need = OrLast(steps, record.ClaimedRewardCount).Require;
        // A step that repeats and asks for nothing would pay for ever.
        return m_CurrConfig is not null && record.CurrItemCount >= need
            && (need > 0 || record.ClaimedRewardCount < steps.Length - 1);
    }

    void Complete(StorageCookLanternFestivalActivity record, Proceeds reward)
    {
        // The old index picks the requirement, then the count goes up. Surplus lanterns carry
        // over: 25 held less 10 required leaves 15 for the next step.
        record.CurrItemCount -= OrLast(steps, record.ClaimedRewardCount++).Require;
        // Must follow the raised count, so that the time allowed is that of the step now
        // beginning.
        record.ExtraRewardBorthTime = TimeForExtra(record);
        record.IsExtraEarned = false;
        StepCollection.Grant(reward, record.ClaimedRewardCount);
    }
}
