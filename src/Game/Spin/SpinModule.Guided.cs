using static TorvikSDK.Network.API.Protocol.Reel.Types;

namespace Dwellory;

/// <summary>The two guided wheels of a new player. They follow a script and need no server.</summary>
public sealed partial class SpinModule
{
    /// <summary>The painter whose home is the first that the player visits.</summary>
    public const string GuideName = "Veraz";

    const int GuideEnergyLimit = 120, GuideGems = 10, GuideCost = ConstDefine.SPIN_GUIDE_COST_ENERGY_EVERY;
    const int Diner = ConstDefine.BUILDING_POINT_DINER;

    int guideSpinsTaken;

    static SpinGuideConfigManager Script => Config.Tables.SpinGuides;

    /// <summary>A guided wheel stands in place of the server's.</summary>
    public bool IsGuided { get; private set; }

    [NotUsed] public bool IsOfflineMode => IsGuided;

    /// <summary>The guided wheel that runs or ran last: 1 or 2.</summary>
    public int GuideSpinIndex { get; private set; } = 1;

    /// <summary>The cost of a guided spin in flight, below 0; it is counted only when it has landed.</summary>
    public int OfflineSpinEnegyOffset
    {
        get;
        set
        {
            field = value;
            News.Tell();
        }
    }

    int GuideEnergy =>
        (GuideSpinIndex == 1 ? Script.GetSpinGuideMaxNum(1) * GuideCost : Config.Common.GlobalConfig.FakeSpin2SpinEnergy)
        - guideSpinsTaken * GuideCost;

    /// <summary>The guided wheel that is due, or -1.</summary>
    public int DueGuidedWheel =>
        HasBuilding(Diner) ? -1
        : IsDue(1, Config.Common.GlobalConfig.FakeSpin1UnlockCondition) ? 1
        : IsDue(2, Config.Common.GlobalConfig.FakeSpin2UnlockCondition) || LacksDiner ? 2
        : -1;

    [NotUsed] public int GetShouldEnterOfflineIndex() => DueGuidedWheel;

    /// <summary>
    /// Nothing else pays before the diner stands. Who has spent its price on other things may make the last spin, a visit, again.
    /// </summary>
    static bool LacksDiner => HasBuilding(Config.Common.GlobalConfig.FakeSpin2UnlockCondition)
        && GameMain.App.DecorationMgr.FindBuildingPoint(Diner)?.BuildingDict.Values.Any(static look => look.IsAffordable) == false;

    static bool IsDue(int index, int pointId) =>
        HasBuilding(pointId) && Player.GetOfflineSpinCount(index) < Script.GetSpinGuideMaxNum(index);

    /// <summary>Puts a guided wheel in place of the server's. The caller then opens the window.</summary>
    public void EnterGuided(int index)
    {
        (GuideSpinIndex, IsGuided, OfflineSpinEnegyOffset) = (index, true, 0);
        guideSpinsTaken = Math.Min(Player.GetOfflineSpinCount(index), Script.GetSpinGuideMaxNum(index) - 1);
        (TopPlayerId, TopPlayerInfo) = (-1, new PlayerInfo { FacebookName = GuideName });
        var slots = index == 1 ? Script.GuideSpin100 : Script.GuideSpin101;
        unlockedReels = [[.. slots.Select(ToElement)]];

        static ReelElement ToElement(SpinGuideRewardItem slot) => new()
        {
            ItemType = (uint)slot.ItemType,
            ItemCount = (uint)slot.ItemCount,
            ShowType = (uint)slot.ShowType,
            GoldEffect = (uint)slot.GoldEffect,
        };
    }

    /// <summary>Takes the next result from the script, in place of a request.</summary>
    public void GenerateOfflineSpinResult()
    {
        OfflineSpinEnegyOffset = -GuideCost;
        (m_SpinResult, RewardGemCount) = (Script.GetRewardId(GuideSpinIndex, guideSpinsTaken), GuideGems);
    }

    /// <summary>Pays a guided spin and counts it, both at once: who quits before spins it again.</summary>
    public void AddReward()
    {
        Pay(new(GetRewardItem().Kind, (int)GetRewardItem().ItemCount), SpinBet, RewardGemCount);
        OfflineSpinEnegyOffset = 0;
        AddGuideSpinTimes();
    }

    public void AddGuideSpinTimes() => StoreSpinsTaken(++guideSpinsTaken);

    /// <summary>
    /// Stores the guided visit's spin together with its finds. The world scene counts it afterwards, to the same number.
    /// </summary>
    public void StoreGuideVisit() => StoreSpinsTaken(guideSpinsTaken + 1);

    void StoreSpinsTaken(int count)
    {
        if (count == Player.GetOfflineSpinCount(GuideSpinIndex))
            return;
        Player.SetOfflineSpinCount(GuideSpinIndex, count);
        StorageManager.Instance.SyncForce = true;
        TaskProgressEvent.Book(EDailyTaskType.SPIN, 1);
        if (count >= Script.GetSpinGuideMaxNum(GuideSpinIndex))
            GameMain.App.StoryMgr.KeepForResume(StoryTriggerType.EXIT_SPIN, GuideSpinIndex);
    }

    public bool IsCurrSpinGuideOver() => guideSpinsTaken >= Script.GetSpinGuideMaxNum(GuideSpinIndex);

    /// <summary>Seconds from a guided wheel's last prize until its window closes.</summary>
    public float GetDelayCloseTime() => GuideSpinIndex == 1 ? 5.5f : 0;

    [NotUsed] public void EnterOfflineMode(int index) => EnterGuided(index);
    [NotUsed] public void EixtOfflineMode() => LeaveGuided();

    public void LeaveGuided()
    {
        (IsGuided, TopPlayerId, TopPlayerInfo, LastSpinRewardType) = (false, -1, null, SpinRewardType.Non);
        var index = GuideSpinIndex;
        Tween.Later(1, () => EventDispatcher.Instance.DispatchEvent(new ExitSpinEvent(index)));
    }
}
