namespace Dwellory;

/// <summary>Each day asks, section by section, for levels of the activity restaurant that are won with a certain boost.</summary>
public sealed class PropsRushActivityModel : ActivityEntityBaseModel<PropsRushActivityModel>
{
    public const long REFRESH_INTERVAL = TimeSpan.MillisecondsPerDay;

    /// <summary>What a section counts that is filled.</summary>
    const int Nothing = -1;

    PropsRushConfig? m_CurrConfig;
    string m_ProgressStr = "";

    public int SectionId => Record.SectionId;

    /// <summary>The boost that counts now and how many levels it needs; null when the day is done.</summary>
    public Proceeds? Target => GetActiveConfig()?.GetSectionProps(SectionId);

    public Proceeds? Reward => GetActiveConfig()?.GetSectionReward(SectionId);

    protected override OpsEventType ReportedAs => OpsEventType.PropRush;
    protected override int ReportedRound => SectionId;

    StorageCookPropsRushActivity Record => RecordIn(UserDataMoudule.Instance.StorageCook.PropsRushActivity);

    protected override void ReadConfiguration(string configJson)
    {
        m_CurrConfig = null;
        ReadConfigs(LiveConfig.PropsRush, configJson);
    }

    public override bool IsActivityOpened() =>
        (base.IsActivityOpened() || base.IsActivityInReward()) && ActivityRestaurantModel.Instance.IsActivityOpened()
        && HasSectionLeft();

    /// <summary>The day's row. A new day begins at its first section, whatever the last one has reached.</summary>
    public PropsRushConfig? GetActiveConfig()
    {
        // The last day lasts through the reward period, so that a level won in the last minute is still paid.
        var day = Math.Max(0, GetDayNum((long)Math.Min(Now, EndTime - 1)));
        var isNewDay = day != Record.DayNum;
        if (isNewDay || m_CurrConfig is null)
            m_CurrConfig = LiveConfig.PropsRush.GetPropsRushConfig(day);
        if (isNewDay)
            GoToDay(day);
        if (Record.PropId == 0)
            ResetSectionProgress();
        return m_CurrConfig;
    }

    /// <summary>A day that only a wrong clock has met must not cost the true one what it has reached.</summary>
    void GoToDay(int day)
    {
        var record = Record;
        record.OtherDays[record.DayNum] = new() { SectionId = record.SectionId, PropId = record.PropId, PropAmount = record.PropAmount };
        var own = record.OtherDays.GetValueOrDefault(day) ?? new();
        (record.DayNum, record.SectionId, record.PropId, record.PropAmount) = (day, own.SectionId, own.PropId, own.PropAmount);
    }

    public void ResetSectionProgress() =>
        (Record.PropId, Record.PropAmount) = (m_CurrConfig?.GetSectionProps(SectionId)?.m_ResourceId ?? Nothing, 0);

    /// <summary>Counts a won level. The one that fills the section earns its reward, whatever day it is when the player comes home.</summary>
    public void AddPropsProgress(LevelResult levelResult)
    {
        if (!IsActivityOpened() || !AlreadyUsedTargetBoost(levelResult) || ++Record.PropAmount < Target?.m_Amount || Reward is not { } reward)
            return;
        Dues.Add(new RewardDue([reward], ItemChangeReason.PropRush, ActivityId, Title: "&key.UI_proprush_title"));
        Record.PropId = Nothing;
    }

    public bool AlreadyUsedTargetBoost(LevelResult levelResult) =>
        MergeBoostToList(levelResult).Contains((BoostTypeEnum)Record.PropId);

    public List<BoostTypeEnum> MergeBoostToList(LevelResult levelResult) =>
    [
        .. new[] { BoostTypeEnum.E_SupperCook, BoostTypeEnum.E_AutoServe, BoostTypeEnum.E_DoubleProfit, BoostTypeEnum.E_InstantCook }
            .Where(levelResult.Uses),
    ];

    public float GetTargetProgress()
    {
        if (GetActiveConfig() is not null && Target is null)
            return 1;
        (var progress, m_ProgressStr) = LevelCount.Of(Record.PropAmount, Target?.m_Amount ?? 0);
        return progress;
    }

    public string GetTargetProgressString() => m_ProgressStr;

    /// <summary>Milliseconds until the next day of the run.</summary>
    public long GetRefreshLeftTime() =>
        Math.Max(0, Math.Min((long)EndTime, (long)StartTime + (GetDayNum(0) + 1) * REFRESH_INTERVAL) - (long)Now);

    [NotUsed] public string GetRefreshLeftTimeString() => CountdownText.Of(GetRefreshLeftTime());

    /// <summary>
    /// Goes on to the next section when this one is filled. True when it still had to be paid, as in a save of an earlier version.
    /// </summary>
    /// <param name="closed">Runs when the reward's window closes.</param>
    public bool CheckClaimReward(Action? closed)
    {
        if (!IsActivityOpened() || Target is not { } target || Reward is not { } reward || Record.PropAmount < target.m_Amount)
            return false;
        var isPaid = Record.PropId == Nothing;
        Record.SectionId++;
        ResetSectionProgress();
        if (isPaid)
            return false;
        UserDataMoudule.Instance.Grant([reward], new(ItemChangeReason.PropRush) { data1 = ActivityId }, dispatchEvent: true);
        CommonGetRewardController.Open([reward], closed, title: "&key.UI_proprush_title");
        return true;
    }

    public override void SendBI(OpsEventAction action, string data1 = "", string data2 = "", bool isAuto = false)
    {
        if (action == OpsEventAction.PopMain)
            (data1, data2) = ($"{m_CurrConfig?.Id ?? 0}", $"{SectionId}");
        base.SendBI(action, data1, data2, isAuto);
    }

    public bool TryPopNotice()
    {
        if (!IsActivityOpened() || GetActivityLeftTime() == 0 || !PopsToday(Record))
            return false;
        UIManager.Instance.OpenWindow<UIPropsRushNoticeController>();
        SendBI(OpsEventAction.PopMain, isAuto: true);
        return true;
    }

    bool HasSectionLeft() =>
        GetActiveConfig() is { } row && ActivityModel.Instance.CheckOpenType(row.OpenType, row.OpenTypeParam, "PropsRush")
        && SectionId < row.MaxSection;
}
