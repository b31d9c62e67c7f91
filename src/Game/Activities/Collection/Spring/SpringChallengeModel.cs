using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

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
    protected override EActivityType BuildingType => EActivityType.OPS_EVENT_TYPE_SPIN_DECORATION_COLLECT;
    protected override List<SpringChallengeConfig> Sections => LiveConfig.SpringChallenge.SpringCollectConfigs;
    protected override StorageSpringChallengeActivity Record => Player.StorageCook.SpringChallengeActivity;

    static UserDataMoudule Player => UserDataMoudule.Instance;

    StorageSpringChallengeActivity ThisRun => GetActivityStorageData();

    public override void InitImmediately()
    {
        base.InitImmediately();
        this.Listen<SpinActvityGetTargetItem>(OnCollectItem);
    }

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

    public bool ShouldPopMainPage() => IsActivityOpened() && !CommonUtils.IsToday(ThisRun.LastPopTime);

    /// <summary>A run that was only met by a wrong clock must not cost the true one its flowers.</summary>
    protected override void OnRun(StorageSpringChallengeActivity record)
    {
        if (record.RunKey == "")
            record.RunKey = record.SectionData.Keys.LastOrDefault(StorageKey); // an older save
        if (record.RunKey == StorageKey)
            return;
        PayLeftRewards();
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
        CommonUtils.FormatLongToTimeStr((long)BuffModel.Instance.GetBuffRemainingSecondTime(Buff) * 1000);


    public int GetItemCollectedAmount() => ThisRun.CurrItemCount;

    public int GetItemAmountFromType(SpinActivityTargetItemFromType fromType) =>
        StepCollection.AmountOf(CurrConfig, fromType) * GetItemDropMultip();

    public void CollectItem(int amount, ItemChangeReason biReason, string biStr)
    {
        if (!IsActivityOpened())
            return;
        DIZE.SendItemChangeEvent(Item.EventToken, amount, (ulong)ThisRun.CurrItemCount, new(biReason)
        {
            data1 = biStr, data2 = $"{GetCurrStepIdx()}", itemSubType = "flower", bet = (uint)SpinModule.Instance.SpinBet,
            eventId = ActivityId, buff = IsDoubleDrop() ? "true" : "false",
        });
        LastCollectItemAmount = amount;
        ThisRun.CurrItemCount += amount;
    }

    void OnCollectItem(SpinActvityGetTargetItem trip) =>
        CollectItem(GetItemAmountFromType(trip.m_FromType) * SpinModule.Instance.SpinBet, trip.m_BiReason, trip.m_BiStr);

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

    public void AddBuffProbability(int bet) => ThisRun.CurrProbability += (CurrConfig?.DeltaProbability ?? 0) * bet;
}
