namespace Dwellory;

/// <summary>What the server has said of the present steal, of those who stole from the player, and of friends.</summary>
public sealed class StealModule : ModuleBase
{
    /// <summary>The module of the running game.</summary>
    public static StealModule Instance => GameMain.App.ModuleMgr.FindModule<StealModule>();

    StealClaim? claim;

    public int m_StealPlayerId { get; private set; } = -1;
    public PlayerInfo m_StealPlayerInfo { get; private set; } = new();

    /// <summary>Those whom a higher bet hits as well.</summary>
    public IReadOnlyList<PlayerInfo> m_BetPlayerInfoList { get; private set; } = [];

    /// <summary>The target's home.</summary>
    public StorageCookWorld? Home { get; private set; }

    [NotUsed] public int WorldId => DecorationManager.HomeWorld;
    [NotUsed] public Dictionary<int, StorageCookWorld> StealMapData => Home is null ? [] : new() { [WorldId] = Home };

    public int m_StealFriendTreeLv { get; private set; } = 1;
    public int m_StealFriendTreeAppleAmount { get; private set; }
    public bool m_IsRevenge { get; private set; }

    /// <summary>The steal that is being repaid; empty for any other.</summary>
    public string m_RevengeHistoryId { get; set; } = "";

    /// <summary>Friend coins taken from the target alone.</summary>
    public int m_StealCount { get; private set; }

    /// <summary>Friend coins taken from the target and the bet players.</summary>
    public int m_TotalStealCount { get; private set; }

    public bool m_IsDefended { get; private set; }
    public IReadOnlyList<StolenInfo> m_BetPlayerStolenList { get; private set; } = [];

    /// <summary>Null until the server has been asked.</summary>
    public IReadOnlyList<SStealHistory.Types.StealHistory>? m_StealMeHistoryList { get; private set; }
    public IReadOnlyList<PlayerInfo>? FriendList { get; private set; }

    /// <summary>Takes a new target; false, and nothing changes, when its home can't be shown.</summary>
    public bool OnResponseStealMapData(SGetStealLayout reply)
    {
        if (GuestWorld.Read(reply.WorldMap) is not { } home)
            return false;
        (Home, m_StealPlayerId, m_StealPlayerInfo, m_BetPlayerInfoList) =
            (home, (int)reply.PlayerId, reply.PlayerInfo ?? new(), reply.BetPlayers);
        (m_RevengeHistoryId, m_IsRevenge) = ("", reply.IsRevenge);
        (m_StealFriendTreeLv, m_StealFriendTreeAppleAmount) = ((int)reply.FriendTreeLevel, (int)reply.TreeCount);
        DIZE.SendHomeEvent(HomeActionType.HomeSteal, $"{m_StealPlayerId}", $"{m_StealFriendTreeLv}");
        return true;
    }

    public void OnResponseStealMeData(SStealHistory reply) => m_StealMeHistoryList = reply.StealHistory;
    public void OnResponseFriendData(SGetFriends reply) => FriendList = reply.PlayerInfoList;

    /// <summary>The steal is made. The reply's bag has paid the player already.</summary>
    public void OnResponseStealResultData(SSteal reply)
    {
        (m_StealCount, m_IsDefended, m_BetPlayerStolenList) = ((int)reply.StolenCount, reply.IsDefensed, reply.BetPlayers);
        m_TotalStealCount += m_StealCount + reply.BetPlayers.Sum(static player => (int)player.StolenCount);
        var before = (ulong)Math.Max(0, (long)reply.Bag.FriendToken - m_TotalStealCount);
        DIZE.SendItemChangeEvent(Item.FriendCoin, m_TotalStealCount, before, new(ItemChangeReason.Steal)
        {
            data1 = $"{m_StealFriendTreeLv}",
            data2 = m_IsRevenge ? "revenge" : "random",
            data3 = Outcome,
            data4 = $"{m_StealFriendTreeAppleAmount}",
        });
        EventDispatcher.Instance.DispatchEvent(new StealEvent(isError: false, m_IsDefended, m_TotalStealCount));
    }

    /// <summary>How reports name the last steal's end.</summary>
    public string Outcome => OutcomeOf(m_IsDefended);

    public static string OutcomeOf(bool isBlocked) => isBlocked ? "sheild" : "clear";

    /// <summary>The claim of the trip at hand. It stays the same when it is tried again, or it would count as a second steal.</summary>
    public StealClaim Claim => claim = claim?.Trip == SpinModule.Instance.OwedTripId ? claim : new(SpinModule.Instance.OwedTripId)
    {
        Drops = CollectionActivities.DropsFrom(SpinActivityTargetItemFromType.Steal),
        DropsWhenBlocked = CollectionActivities.DropsFrom(SpinActivityTargetItemFromType.StealBlocked),
    };

    public void ClearData() => (m_TotalStealCount, m_StealCount) = (0, 0);

    [NotUsed]
    public List<string> GetAreaDigPoints(int areaId) =>
        VisitRoll.DigPoints(Config.Decoration.GetAreaDigPointsList(areaId) ?? [], Stage.Random);
}

/// <summary>A steal. Its apples come with the bag.</summary>
public sealed record StealClaim(string Trip) : Claim
{
    /// <summary>What live events give for a steal, and what for one that a shield stops.</summary>
    public EventDrop[] Drops { get; init; } = [];
    public EventDrop[] DropsWhenBlocked { get; init; } = [];

    public override void Settle(Google.Protobuf.ByteString reply)
    {
        var isBlocked = SSteal.Parser.ParseFrom(reply).IsDefensed;
        SpinModule.Instance.ForgetOwedTrip(Trip);
        TaskProgressEvent.Book(EDailyTaskType.STEAL, 1);
        foreach (var drop in isBlocked ? DropsWhenBlocked : Drops)
            drop.Book(ItemChangeReason.Steal, StealModule.OutcomeOf(isBlocked));
    }
}
