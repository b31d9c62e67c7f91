using static Dwellory.Tables.CollectionActivityLists;
using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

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
public sealed class EasterChallengeModel : SlotDropActivityModel<EasterChallengeModel>
{
    EasterChallengeConfig? m_CurrConfig;
    List<ActivityBuildingCell> m_BuildingCells = [];
    List<EasterGiftBox> m_GiftBoxs = [];

    protected override OpsEventType ReportedAs => OpsEventType.EasterSpin2020;
    protected override long LastPopTime { get => Record.LastPopTime; set => Record.LastPopTime = value; }

    StorageEasterChallengeActivity Record => GetStorageActivityData();

    public override void InitFromServerData(
        string activityId, string activityType, ulong startTime, ulong endTime, ulong rewardEndTime, bool manualEnd,
        string configJson, string? activitySubType)
    {
        base.InitFromServerData(
            activityId, activityType, startTime, endTime, rewardEndTime, manualEnd, configJson, activitySubType);
        ReadConfigs(LiveConfig.EasterChallenge, configJson);
        GetActivityConfig();
        ParseConfigData();
    }

    public void GetActivityConfig() => m_CurrConfig = LiveConfig.EasterChallenge.GetFirstEasterChallengeConfig();

    public void ParseConfigData()
    {
        var row = m_CurrConfig ?? throw new InvalidDataException("The easter challenge has no row.");
        Drops = new(row.SpinSlot, row.BetFactor, row.DoubleDropTime);
        m_BuildingCells = Pairs(row.GoodsList).ConvertAll(static goods => new ActivityBuildingCell(goods.Item1, goods.Item2));
        m_GiftBoxs = [.. row.GiftBoxes().Select(static (box, i) =>
            new EasterGiftBox(i + 1, box.Target, box.Rewards.ToDictionary(line => line.m_ResourceId, line => line.m_Amount)))];
    }

    public override bool IsActivityOpened() => base.IsActivityOpened() && HasMoreToGive();
    public override bool IsActivityInReward() => base.IsActivityInReward() && HasMoreToGive();

    /// <summary>Buildings of earlier runs count as bought, and the boxes that they had opened as claimed.</summary>
    public StorageEasterChallengeActivity GetStorageActivityData()
    {
        if (m_CurrConfig is null)
            return new();
        var record = RecordIn(Save.ActivityEasterChallenge);
        if (record.IsGotFreeEgg)
            return record;
        (record.EggCount, record.IsGotFreeEgg) = (m_CurrConfig.FreeGivingEgg, true);
        foreach (var cell in m_BuildingCells.Where(static cell => !GameMain.App.DecorationMgr.IsBuildingLock(cell.m_BuildingId)))
            record.GotBuildingList.Add(cell.m_BuildingId);
        record.OpenedGiftBoxCount =
            m_GiftBoxs.Count(box => box.m_TargetValue > 0 && box.m_TargetValue <= record.GotBuildingList.Count);
        EventDispatcher.Instance.DispatchEvent(new EasterEggChangedEvent());
        return record;
    }

    public int GetAreaId() => AreaOrFirst(m_CurrConfig?.AreaID);
    public string GetPreviewFocusBuildingPointId() => m_CurrConfig?.PreviewFocusBuildingPointId ?? "";

    public override void Greet()
    {
        SendBI(OpsEventAction.PopMain, $"{GotBuildingAmount()}", "lobby", isAuto: true);
        UIManager.Instance.OpenWindow(
            IsDoubleDrop() ? UIEasterChallengeNoticeController.Path : UIEasterChallengeMainUIController.Path);
    }

    bool HasMoreToGive() => m_CurrConfig is { } row
        && ActivityModel.Instance.CheckOpenType(row.OpenType, row.OpenTypeParam, "The easter challenge")
        && Record.OpenedGiftBoxCount < m_GiftBoxs.Count;

    // ---- eggs

    public int GetEggAmount() => Record.EggCount;
    public bool HasEggRewardInSlot(int slotIdx) => Drops.LiesOn(slotIdx);
    public int CalcRewardEggAmount(int slotIdx) => RollDrop(slotIdx);

    public void RewardPlayer(Node flyTarget, int slotIdx)
    {
        if (!IsActivityOpened() || !HasEggRewardInSlot(slotIdx))
            return;
        var amount = CalcRewardEggAmount(slotIdx);
        ReportEggs(amount, new(ItemChangeReason.Spin));
        Record.EggCount += amount;
        EffectManager.Instance.SpinEffectEasterEgg(flyTarget, amount);
        CommonUtils.DelayedCall(
            FlightSeconds, static () => EventDispatcher.Instance.DispatchEvent(new EasterEggChangedEvent()), true);
    }

    void ReportEggs(int amount, DIZE.ItemChangeReasonArgs reason) =>
        DIZE.SendItemChangeEvent(Item.EventToken, amount, (ulong)Record.EggCount, reason with { itemSubType = "Easter" });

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
    public void BuyActivityBuilding(ActivityBuildingCell cell)
    {
        ReportEggs(cell.m_BuildingPrice, new(ItemChangeReason.Build) { data1 = $"{cell.m_BuildingId}" });
        Record.EggCount -= cell.m_BuildingPrice;
        Record.GotBuildingList.Add(cell.m_BuildingId);
        EventDispatcher.Instance.DispatchEvent(new EasterEggChangedEvent());
    }

    float ShareOf(int buildings) => buildings / (float)Math.Max(1, m_BuildingCells.Count);

    // ---- gift boxes

    public EasterGiftBox? GetGiftBox(int index) => m_GiftBoxs.ElementAtOrDefault(index - 1);
    public bool IsGotGiftBox(int index) => Record.OpenedGiftBoxCount >= index;
    public EasterGiftBox? GetUnclaimedGiftBox() =>
        m_GiftBoxs.Find(box => box.m_TargetValue <= GotBuildingAmount() && !IsGotGiftBox(box.m_Idx));

    public void ClaimGiftBox(EasterGiftBox box)
    {
        GameMain.App.ClientHelper.CommonGetReward(
            box.Lines, new(ItemChangeReason.EventChest), dispatchEvent: false, isPopupWindow: false, windowCloseCallback: null);
        if (++Record.OpenedGiftBoxCount == m_GiftBoxs.Count && m_CurrConfig is { FinishStoryId: > 0 and var story })
        {
            GameMain.App.StoryMgr.KeepForResume(story);
            Run(() => TellWhenFree(story));
        }
    }

    static async Task TellWhenFree(int storyId)
    {
        await Wait.Until(static () => GameMain.App is { StoryMgr.IsOccupied: false, WorldGuideMgr.IsRunning: false }
            && UIManager.Instance.GetOpenWindow<UIWorldMainController>() is not null
            && !UIManager.Instance.IsExistWindowExceptMainUI());
        GameMain.App.StoryMgr.StartStory(storyId);
    }
}
