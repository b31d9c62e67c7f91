using static Dwellory.Tables.CollectionActivityLists;

namespace Dwellory;

public sealed class EasterEggChangedEvent() : BaseEvent("EASTER_ACTIVITY_EGG_CHANGED");

/// <summary>A building that was bought for eggs stands.</summary>
public sealed class EasterExpChangedEvent() : BaseEvent("EASTER_ACTIVITY_EXP_CHANGED");

/// <summary>A building that an activity sells for its currency.</summary>
public sealed record ActivityBuildingCell(int m_BuildingId, int m_BuildingPrice);

/// <param name="m_Idx">From 1.</param>
/// <param name="m_TargetValue">So many buildings open it.</param>
public sealed record EasterGiftBox(int m_Idx, int m_TargetValue, Dictionary<int, int> m_Rewards)
{
    public List<Proceeds> Lines => [.. m_Rewards.Select(static line => new Proceeds(line.Key, line.Value))];
}

/// <summary>
/// Eggs lie on the wheel and buy buildings; the buildings open three gift boxes, and the last box ends the activity.
/// </summary>
public sealed class EasterChallengeModel : SlotDropActivityModel<EasterChallengeModel, EasterChallengeConfig>, IActivity
{
    List<ActivityBuildingCell> m_BuildingCells = [];
    List<EasterGiftBox> m_GiftBoxs = [];

    public override int? ReportedStep => GotBuildingAmount();

    public override string GreetingWindow =>
        IsDoubleDrop() ? UIEasterChallengeNoticeController.Path : UIEasterChallengeMainUIController.Path;

    public bool HasNothingLeft => m_CurrConfig is not null && m_BuildingCells.TrueForAll(IsOwned);

    protected override OpsEventType ReportedAs => OpsEventType.EasterSpin2020;
    protected override Countdown LastPopTime { get => Record.LastPopTime; set => Record.LastPopTime = value; }

    StorageEasterChallengeActivity Record => GetStorageActivityData();

    protected override void ReadConfiguration(string configJson) =>
        ReadRow(LiveConfig.EasterChallenge, configJson, LiveConfig.EasterChallenge.GetFirstEasterChallengeConfig);

    protected override void ParseConfigData(EasterChallengeConfig row)
    {
        m_BuildingCells = Pairs(row.GoodsList).ConvertAll(static goods => new ActivityBuildingCell(goods.Item1, goods.Item2));
        m_GiftBoxs = [.. row.GiftBoxes().Select(static (box, i) =>
            new EasterGiftBox(i + 1, box.Target, box.Rewards.ToDictionary(line => line.m_ResourceId, line => line.m_Amount)))];
    }

    protected override bool AdmitsPlayer() => base.AdmitsPlayer() && Record.OpenedGiftBoxCount < m_GiftBoxs.Count;

    /// <summary>Buildings of earlier runs count as bought, and the boxes that they had opened as claimed.</summary>
    public StorageEasterChallengeActivity GetStorageActivityData()
    {
        if (m_CurrConfig is null)
            return new();
        var record = RecordIn(Save.ActivityEasterChallenge);
        if (IsRunning && record.EndSeen.HasBegun)
            record.EndSeen = default;
        if (record.IsGotFreeEgg)
            return record;
        (record.EggCount, record.IsGotFreeEgg) = (m_CurrConfig.FreeGivingEgg, true);
        CountOwnedBuildings(record);
        EventDispatcher.Instance.DispatchEvent(new EasterEggChangedEvent());
        return record;
    }

    /// <summary>
    /// Spends the eggs of runs that are over on the buildings for which they suffice. Returns what the gift boxes of these
    /// have paid; null when nothing was built.
    /// </summary>
    public List<Proceeds>? BuildLeftBuildings()
    {
        List<Proceeds>? paid = null;
        foreach (var record in m_CurrConfig is null ? [] : EndedRuns(Save.ActivityEasterChallenge).Where(IsSurelyOver))
            while (m_BuildingCells.Find(cell => !IsOwned(cell) && cell.m_BuildingPrice <= record.EggCount) is { } cell)
            {
                CountOwnedBuildings(record);
                Buy(record, cell);
                GameMain.App.DecorationMgr.RewardBuilding(cell.m_BuildingId, autoBuild: true);
                paid ??= [];
                if (UnclaimedGiftBox(record) is { } box)
                {
                    Claim(record, box);
                    paid.AddRange(box.Lines);
                }
            }
        // A wrong clock may have made this run's record before the last one was over.
        if (Save.ActivityEasterChallenge.TryGetValue(StorageKey, out var current))
            CountOwnedBuildings(current);
        return paid;
    }

    /// <summary>
    /// The run was over on an earlier day, too. A clock that is wrong for one start must not choose in the player's place.
    /// </summary>
    static bool IsSurelyOver(StorageEasterChallengeActivity record)
    {
        if (!record.EndSeen.HasBegun)
            record.EndSeen = Countdown.OfDay(Time.UtcMilliseconds);
        return !record.EndSeen.IsToday(Time.UtcMilliseconds);
    }

    static bool IsOwned(ActivityBuildingCell cell) =>
        GameMain.App.DecorationMgr.FindBuilding(cell.m_BuildingId) is not { IsUnlock: false };

    void CountOwnedBuildings(StorageEasterChallengeActivity record)
    {
        var uncounted = m_BuildingCells.FindAll(cell => IsOwned(cell) && !record.GotBuildingList.Contains(cell.m_BuildingId));
        if (uncounted.Count == 0)
            return; // a box that this run's own buildings have opened may still wait
        foreach (var cell in uncounted)
            record.GotBuildingList.Add(cell.m_BuildingId);
        record.OpenedGiftBoxCount =
            m_GiftBoxs.Count(box => box.m_TargetValue > 0 && box.m_TargetValue <= record.GotBuildingList.Count);
    }

    // ---- eggs

    public int GetEggAmount() => Record.EggCount;
    public bool HasEggRewardInSlot(int slotIdx) => Drops.LiesOn(slotIdx);
    [NotUsed] public int CalcRewardEggAmount(int slotIdx) => RollDrop(slotIdx);

    public override void Book(string run, int amount, ItemChangeReason reason, string detail)
    {
        if (!Save.ActivityEasterChallenge.TryGetValue(run, out var record))
            return;
        ReportEggs(record, amount, new(reason) { data1 = detail });
        record.EggCount += amount;
    }

    protected override void Fly(Node target, int amount) => EffectManager.Instance.SpinEffectEasterEgg(target, amount);
    protected override BaseEvent Landed() => new EasterEggChangedEvent();

    static void ReportEggs(StorageEasterChallengeActivity record, int amount, DIZE.ItemChangeReasonArgs reason) =>
        DIZE.SendItemChangeEvent(Item.EventToken, amount, (ulong)record.EggCount, reason with { itemSubType = "Easter" });

    // ---- buildings

    public int GotBuildingAmount() => Record.GotBuildingList.Count;
    public bool IsGotBuilding(int buildingId) => Record.GotBuildingList.Contains(buildingId);
    public List<ActivityBuildingCell> GetLockedBuildingCells() =>
        m_BuildingCells.FindAll(cell => !IsGotBuilding(cell.m_BuildingId));
    public List<ActivityBuildingCell> GetUnlockedBuildingCells() =>
        m_BuildingCells.FindAll(cell => IsGotBuilding(cell.m_BuildingId));
    public bool CanBuyAnyBuilding() => GetLockedBuildingCells().Exists(IsEnoughBuyBuilding);
    public bool IsEnoughBuyBuilding(ActivityBuildingCell cell) => GetEggAmount() >= cell.m_BuildingPrice;

    public float GetBuildingCollectProgress() => ShareOf(GotBuildingAmount());

    /// <summary>As it was before the latest purchase.</summary>
    public float GetVirtualBuildingCollectProgress() => ShareOf(GotBuildingAmount() - 1);

    /// <summary>Pays and counts. The building itself is the caller's to give.</summary>
    public void BuyActivityBuilding(ActivityBuildingCell cell) => Buy(Record, cell);

    static void Buy(StorageEasterChallengeActivity record, ActivityBuildingCell cell)
    {
        ReportEggs(record, cell.m_BuildingPrice, new(ItemChangeReason.Build) { data1 = $"{cell.m_BuildingId}" });
        record.EggCount -= cell.m_BuildingPrice;
        record.GotBuildingList.Add(cell.m_BuildingId);
        EventDispatcher.Instance.DispatchEvent(new EasterEggChangedEvent());
    }

    float ShareOf(int buildings) => buildings / (float)Math.Max(1, m_BuildingCells.Count);

    // ---- gift boxes

    public EasterGiftBox? GetGiftBox(int index) => m_GiftBoxs.ElementAtOrDefault(index - 1);
    public bool IsGotGiftBox(int index) => Record.OpenedGiftBoxCount >= index;
    public EasterGiftBox? GetUnclaimedGiftBox() => UnclaimedGiftBox(Record);
    public void ClaimGiftBox(EasterGiftBox box) => Claim(Record, box);

    EasterGiftBox? UnclaimedGiftBox(StorageEasterChallengeActivity record) =>
        m_GiftBoxs.Find(box => box.m_TargetValue <= record.GotBuildingList.Count && box.m_Idx > record.OpenedGiftBoxCount);

    void Claim(StorageEasterChallengeActivity record, EasterGiftBox box)
    {
        UserDataMoudule.Instance.Grant(box.Lines, new(ItemChangeReason.EventChest));
        if (++record.OpenedGiftBoxCount == m_GiftBoxs.Count && m_CurrConfig is { FinishStoryId: > 0 and var story })
            GameMain.App.StoryMgr.KeepForResume(story);
    }
}
