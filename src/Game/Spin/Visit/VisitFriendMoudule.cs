using System.Text.Json;

namespace Dwellory;

/// <summary>The visit at hand: whose home it is, and what lies buried there. All is rolled when the boxes arrive.</summary>
public sealed class VisitFriendMoudule : ModuleBase
{
    public const int MAX_DIG_AMOUNT = 3;

    const int GuideHomeLevel = 8;

    List<DigResult> digs = [];
    VisitClaim? claim;
    bool isSettled;

    /// <summary>The module of the running game.</summary>
    public static VisitFriendMoudule Instance => GameMain.App.ModuleMgr.FindModule<VisitFriendMoudule>();

    public int m_VisitFriendPlayerId { get; private set; } = -1;
    public PlayerInfo m_PlayerInfo { get; private set; } = new();

    /// <summary>The visited home.</summary>
    public StorageCookWorld? Home { get; private set; }

    [NotUsed] public int WorldId => DecorationManager.HomeWorld;
    [NotUsed] public Dictionary<int, StorageCookWorld> VisitMapData => Home is null ? [] : new() { [WorldId] = Home };

    public int m_VisitFriendTreeLv { get; private set; } = 1;
    public int m_VisitFriendTreeAppleAmount { get; private set; }
    public bool m_VisitFriendTreeUnlock { get; private set; }

    /// <summary>The guided visit, which needs no server.</summary>
    public bool IsGuided { get; private set; }

    [NotUsed] public bool IsOfflineVisit => IsGuided;

    /// <summary>For developers: all dig points of the area show instead of four.</summary>
    public bool IsShowAllDigPoint { get; set; }

    /// <summary>Digs taken; the perfect chest is the fourth.</summary>
    public int DigCount { get; private set; }

    public DigResult? CurrDigResult { get; private set; }

    /// <summary>All that the visit pays.</summary>
    public List<Proceeds> ProceedsList => VisitRoll.Totals(digs);

    public bool HasPerfectChest => digs.Count > MAX_DIG_AMOUNT && digs[^1].m_RewardType == DigRewardType.Chest;

    /// <summary>As what events count the visit, and how reports name it.</summary>
    public SpinActivityTargetItemFromType Outcome =>
        HasPerfectChest ? SpinActivityTargetItemFromType.VisitPerfect : SpinActivityTargetItemFromType.Visit;

    public string OutcomeName => HasPerfectChest ? "perfect" : "normal";

    /// <summary>Takes the visited home and rolls its boxes; false, and nothing changes, when the home can't be shown.</summary>
    public bool OnResponseVisitMapData(SGetVisitLayout reply)
    {
        if (GuestWorld.Read(reply.WorldMap) is not { } home)
            return false;
        (Home, m_VisitFriendPlayerId, m_PlayerInfo, IsGuided) = (home, (int)reply.PlayerId, reply.PlayerInfo ?? new(), false);
        (m_VisitFriendTreeLv, m_VisitFriendTreeAppleAmount) = ((int)reply.FriendTreeLevel, (int)reply.TreeCount);
        m_VisitFriendTreeUnlock = reply.TreeUnlocked;
        ParseVisitReward(reply.BoxList);
        KeepFinds();
        DIZE.SendHomeEvent(HomeActionType.HomeVisit, $"{m_VisitFriendPlayerId}", $"{m_PlayerInfo.HomeLevel}");
        return true;
    }

    /// <summary>Prepares the guided visit: a home with everything built, and boxes from the table.</summary>
    public void OfflineVisit()
    {
        Home = GuestWorld.Map.GenerateBestWorldMap()[DecorationManager.HomeWorld];
        (m_PlayerInfo, IsGuided) = (new PlayerInfo { HomeLevel = GuideHomeLevel, FacebookName = SpinModule.GuideName }, true);
        ParseVisitReward(Config.Tables.SpinGuides.GuideSpinVisit.Select(static row => new BoxElement
        {
            ItemId = (uint)row.ItemId,
            ItemCountMin = (uint)row.ItemCountMin,
            ItemCountMax = (uint)row.ItemCountMax,
        }));
    }

    /// <summary>A visit that was cut off and is made up for brings what it has shown the first time.</summary>
    void KeepFinds()
    {
        var wheel = SpinModule.Instance;
        if (wheel.OwedFinds == "")
            wheel.OwedFinds = JsonSerializer.Serialize(digs);
        else
            digs = JsonSerializer.Deserialize<List<DigResult>>(wheel.OwedFinds)!;
    }

    public void ParseVisitReward(IEnumerable<BoxElement> boxes)
    {
        ClearData();
        var roll = new VisitRoll(
            Stage.Random, SpinModule.Instance.TripBet, Config.Common.FragementConfigs,
            GuestWorld.Map.GetMaxAreaId(), Missing,
            Config.Common.GlobalConfig.CurrentMapFragmentProbability, Config.Common.GlobalConfig.TrashFragmentToDiamondAmount,
            IsGuided ? Config.Common.GetFragementConfig(Config.Common.GlobalConfig.NewbspinTOfragement) : null);
        digs = [.. boxes.Select(roll.Open)];
        while (digs.Count < MAX_DIG_AMOUNT)
            digs.Add(roll.Open(new BoxElement()));
    }

    static int Missing(FragementConfig fragment) =>
        GuestWorld.Map.IsBuildingLock(fragment.Building)
            ? fragment.UpperLimit - UserDataMoudule.Instance.GetResourceAmount(fragment.Id) : 0;

    /// <summary>How much of a resource the digs before the latest have found. It is not granted yet.</summary>
    public int FoundBefore(int resourceId) =>
        VisitRoll.Totals(digs.Take(DigCount - 1)).Find(line => line.m_ResourceId == resourceId)?.m_Amount ?? 0;

    /// <summary>Takes the next result, whichever point was tapped.</summary>
    public void DigOnce() => CurrDigResult = digs[DigCount++];

    public void DigPerfectChest() => (CurrDigResult, DigCount) = (digs[^1], MAX_DIG_AMOUNT + 1);

    /// <summary>Grants all boxes, shown or not, once: a guided visit at once, any other when the server has agreed.</summary>
    public void VisitSettlement(Action settled)
    {
        if (isSettled)
        {
            settled();
            return;
        }
        // Tried again it stays the same, or it would count as a second visit.
        claim ??= new VisitClaim(SpinModule.Instance.OwedTripId, m_VisitFriendPlayerId,
        [
            .. digs.SelectMany(static (dig, i) => dig.Proceeds.Select(line => new VisitFind(
                line.m_ResourceId, line.m_Amount, i + 1, dig.m_RewardType == DigRewardType.Chest ? $"{dig.m_ItemId}" : ""))),
        ])
        {
            Drops = CollectionActivities.DropsFrom(Outcome),
            Outcome = OutcomeName,
        };
        if (IsGuided)
        {
            claim.Grant();
            SpinModule.Instance.StoreGuideVisit();
            Done();
        }
        else if (!OpenClaims.IsOnItsWay<VisitClaim>())
            GameNetConnection.Instance.RequestVisitOver(claim, Done);

        void Done()
        {
            isSettled = true;
            settled();
        }
    }

    public void ClearData() => (digs, claim, CurrDigResult, DigCount, isSettled) = ([], null, null, 0, false);
}
