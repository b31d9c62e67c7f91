namespace Dwellory;

public enum BeachPartyBuildingStatus { Got, Current, Locked }

/// <param name="m_BuildingState"><c>Current</c>: it can be claimed now.</param>
public sealed record BeachPartyBuildingCell(int m_BuildingId, int m_BuildingPrice, BeachPartyBuildingStatus m_BuildingState);

/// <summary>A building's stretch of the section's bar.</summary>
/// <param name="m_EndValue">The currency between the building before and this one.</param>
/// <param name="m_SelfValue">How much of that is earned.</param>
/// <param name="m_BuildingState"><c>Current</c>: the next one to earn, reached or not.</param>
/// <param name="m_Percentage">Its share of the bar.</param>
public sealed record BeachPartyBuildingProgressData(
    int m_BuildingId, int m_StartValue, int m_EndValue, int m_SelfValue, BeachPartyBuildingStatus m_BuildingState, float m_Percentage)
{
    public float Progress => m_EndValue > 0 ? (float)m_SelfValue / m_EndValue : 1;
}

/// <summary>Buildings for the currency of the activity restaurant. Prices are totals to reach: nothing is spent.</summary>
public sealed class BeachPartyActivityModel
    : SectionedActivityModel<BeachPartyActivityModel, BeachPartyActivityConfig, StorageBeachPartyActivity>
{
    const ulong LevelTime = 2 * 60_000; // in which a level can be won, in milliseconds

    static readonly NoNeed hutsAreEarned = new("&key.UI_noneed_shells"), nearlyOver = new("&key.UI_noneed_nearly_over");

    List<BeachPartyBuildingProgressData> m_BuildingProgressDataList = [];

    protected override OpsEventType ReportedAs => OpsEventType.BeachParty;
    protected override List<BeachPartyActivityConfig> Sections => LiveConfig.BeachParty.BeachPartyConfigs;
    protected override StorageBeachPartyActivity Record => UserDataMoudule.Instance.StorageCook.BeachPartyActivity;

    static ActivityRestaurantModel Restaurant => ActivityRestaurantModel.Instance;

    IEnumerable<(int Id, int Price)> Buildings => CurrConfig?.BuildingIdList.Zip(CurrConfig.BuildingPriceList) ?? [];

    public override void InitImmediately() => this.Listen<CurrencyChangeEvent>(change =>
    {
        if (change.CurrencyId == GetCurrencyId())
            NoteReachedBuildings();
    });

    protected override void ReadConfiguration(string configJson)
    {
        ReadConfigs(LiveConfig.BeachParty, configJson);
        GetActivityConfig();
    }

    public override bool IsActivityOpened() => base.IsActivityOpened() && Restaurant.IsActivityOpened();

    [NotUsed] public int GetCompleteSectionMax() => GetSectionId();
    public int GetCurrencyId() => CurrConfig?.CurrencyId ?? 0;

    public bool IsGotAllBuilding() => IsActivityOpened() && Buildings.All(building => IsGot(building.Id));

    /// <summary>The shells have earned the last hut.</summary>
    public bool IsEveryHutEarned => !OpenPrices.Any();

    IEnumerable<int> OpenPrices => Buildings.Where(building => !IsGot(building.Id)).Select(static building => building.Price)
        .Where(static price => price > Restaurant.GetTotalCurrencyNum());

    /// <summary>Why some shells, or more of them for each level, would bring no other hut in the time that is left.</summary>
    /// <param name="times">What a level would pay in all, as a multiple of its plain shells.</param>
    public NoNeed? NoNeedOfShells(int more, float times)
    {
        var levels = (int)(GetActivityLeftTime() / LevelTime);
        var within = Restaurant.GetTotalCurrencyNum() + more + levels * (Restaurant.GetActiveConfig()?.CurrencyNum ?? 0) * times;
        return IsEveryHutEarned ? hutsAreEarned : OpenPrices.Min() > within ? nearlyOver : null;
    }

    /// <summary>At most one building can be claimed at a time.</summary>
    public List<BeachPartyBuildingCell> GetBuildingsStatus()
    {
        var due = Buildings.FirstOrDefault(building => !IsGot(building.Id) && building.Price <= Restaurant.GetTotalCurrencyNum()).Id;
        return [.. Buildings.Select(building => new BeachPartyBuildingCell(building.Id, building.Price, StatusOf(building.Id, due)))];
    }

    /// <summary>The first building takes half the room of the others on the bar.</summary>
    public void CollectBuildingProgressData()
    {
        var next = Buildings.FirstOrDefault(building => !IsGot(building.Id)).Id;
        var (unit, before) = (1f / (2 * Buildings.Count() - 1), 0);
        m_BuildingProgressDataList = [];
        foreach (var (index, (id, price)) in Buildings.Index())
        {
            var span = Math.Max(0, price - before);
            var earned = Math.Clamp(Restaurant.GetTotalCurrencyNum() - before, 0, span);
            m_BuildingProgressDataList.Add(new(id, 0, span, earned, StatusOf(id, next), index == 0 ? unit : 2 * unit));
            before = price;
        }
    }

    public float GetExpProgressValue()
    {
        CollectBuildingProgressData();
        return Math.Clamp(m_BuildingProgressDataList.Sum(static stretch => stretch.m_Percentage * stretch.Progress), 0, 1);
    }

    /// <summary>Null when all are claimed.</summary>
    public BeachPartyBuildingProgressData? GetCurrenBuildingProgressData()
    {
        CollectBuildingProgressData();
        return m_BuildingProgressDataList.Find(IsCurrent);
    }

    /// <summary>
    /// Where a list that shows five cells stands so that the current one is in its middle. It may lie outside 0 to 1.
    /// </summary>
    public float GetCurrentBuildingCellOffsetInScrollview()
    {
        var all = m_BuildingProgressDataList.Count;
        var count = m_BuildingProgressDataList.FindIndex(IsCurrent) is >= 0 and var index ? index + 1 : all;
        return (count - 3f) / Math.Max(1, all - 5);
    }

    /// <param name="isClaimed">By the player, who sees it appear on the map.</param>
    public void AwardBuilding(int buildingId, bool isClaimed = false)
    {
        if (!IsGot(buildingId))
            Record.GotBuildingList.Add(buildingId);
        Record.ReachedBuildings.Remove(buildingId);
        if (isClaimed)
            GameMain.App.DecorationMgr.RewardBuildingInSight(buildingId);
        else
            GameMain.App.DecorationMgr.RewardBuilding(buildingId, autoBuild: true);
    }

    /// <summary>Remembers what the currency has earned, for the next run takes the currency away.</summary>
    public void NoteReachedBuildings()
    {
        if (!IsActivityOpened() && !IsActivityInReward())
            return;
        GetActivityStorageData();
        foreach (var (id, price) in Buildings)
            if (!IsGot(id) && price <= Restaurant.GetTotalCurrencyNum())
                Record.ReachedBuildings[id] = StorageKey;
    }

    /// <summary>Builds what a party that is over has left unclaimed.</summary>
    public void PayLeftBuildings()
    {
        if (ActivityId == "")
            return;
        var isOver = ManualEnd || GetActivityLeftTime() == 0;
        var left = Record.ReachedBuildings.Where(hut => (isOver || hut.Value != StorageKey) && !IsGot(hut.Key)).ToList();
        foreach (var (hut, run) in left)
        {
            CountForRun(run, hut);
            AwardBuilding(hut);
        }
        if (left.Count > 0)
            Dues.Add(new RewardDue([], Reason: null, Text: "&key.UI_beachparty_left"));
    }

    public bool TryPopNotice()
    {
        if (!IsActivityOpened() || IsGotAllBuilding() || !PopsToday(GetActivityStorageData()))
            return false;
        OpenMainUI(isAuto: true);
        return true;
    }

    public void OpenMainUI(bool isAuto)
    {
        SendBI(OpsEventAction.PopMain, $"{SectionId}", "lobby", isAuto);
        UIManager.Instance.OpenWindow<UIBeachPartyActivityMainUIController>();
    }

    bool IsGot(int buildingId) => Record.GotBuildingList.Contains(buildingId);

    static bool IsCurrent(BeachPartyBuildingProgressData stretch) => stretch.m_BuildingState == BeachPartyBuildingStatus.Current;

    BeachPartyBuildingStatus StatusOf(int buildingId, int current) =>
        IsGot(buildingId) ? BeachPartyBuildingStatus.Got
        : buildingId == current ? BeachPartyBuildingStatus.Current
        : BeachPartyBuildingStatus.Locked;
}
