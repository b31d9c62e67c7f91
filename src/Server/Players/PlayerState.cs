using Dwellory.Tables;

namespace Dwellory.Server;

/// <summary>
/// What the server keeps about a player, all but the save. It is stored whole after each request that changed it. All times
/// are countdowns, so that a clock that was wrong once does no harm.
/// </summary>
sealed class PlayerState
{
    public int Id { get; set; }
    public string DeviceId { get; set; } = "";

    /// <summary>Empty unless the player has signed in with the system's account.</summary>
    public string SystemAccountId { get; set; } = "";

    /// <summary>The first login.</summary>
    public Countdown Since { get; set; }

    public Session[] Sessions { get; set; } = [];

    public Purse Purse { get; set; } = new();
    public RefillClock EnergyClock { get; set; } = new();
    public RefillClock TreeClock { get; set; } = new();

    /// <summary>The home level whose rewards are paid.</summary>
    public int HomeLevel { get; set; } = 1;

    public Wheel Wheel { get; set; } = new();

    /// <summary>How often each slot of the wheel has come since its deck was full.</summary>
    public Dictionary<int, int> SlotsDealt { get; set; } = [];

    /// <summary>For a game that never heard the answers; the latest last.</summary>
    public List<Receipt> Receipts { get; set; } = [];

    /// <summary>The bet of the visit that the wheel has granted, or 0.</summary>
    public uint VisitBet { get; set; }

    /// <summary>Whom the player has visited last. The next visit leads to somebody else.</summary>
    public uint LastHost { get; set; }

    /// <summary>The raid that the wheel has granted last.</summary>
    public Raid? Raid { get; set; }

    /// <summary>Who came by, the latest last.</summary>
    public List<Call> Calls { get; set; } = [];

    /// <summary>Until somebody comes by again. It has not begun while the apple tree sleeps.</summary>
    public Countdown CallPause { get; set; }

    /// <summary>When somebody comes by again: all that older files know.</summary>
    public long NextCall
    {
        set => CallPause = value > 0 ? Callers.PauseUntil(value) : default;
    }

    public List<Order> Orders { get; set; } = [];

    /// <summary>For each row of the daily deal, the rest of the store's day on which it was paid last.</summary>
    public Dictionary<int, Countdown> DailyDealsPaid { get; set; } = [];

    /// <summary>Mails, coupons and bonuses that the player has had; each can be had once.</summary>
    public HashSet<string> Had { get; set; } = [];

    /// <summary>When daily tasks and their final bonus were paid lately.</summary>
    public List<Countdown> DailyTasksPaid { get; set; } = [];

    public List<Countdown> DailyBonusesPaid { get; set; } = [];

    /// <summary>By the place of the video.</summary>
    public Dictionary<int, PaidVideos> VideosPaid { get; set; } = [];

    /// <summary>What the player wrote to the developers, as messages of the protocol.</summary>
    public List<byte[]> Complaints { get; set; } = [];

    /// <summary>The player has not seen the reply to their first message yet.</summary>
    public bool HasUnreadReply { get; set; }

    /// <summary>The player's id in the neighbours' network; empty while they are not connected.</summary>
    public string SocialId { get; set; } = "";

    /// <summary>Gifts and asks of the last days in both directions, the latest last.</summary>
    public List<GiftRecord> Gifts { get; set; } = [];

    /// <summary>The last day on which friends have sent gifts by themselves.</summary>
    public Countdown GiftDay { get; set; }

    /// <summary>When invitations were taken up. Each has made the next neighbour a friend.</summary>
    public List<Countdown> Invitations { get; set; } = [];
}

/// <summary>The wheel as the player was last shown it: how far their home was, and how many bets were open.</summary>
sealed record Wheel(int Area = 0, int Stage = 1, uint Bets = 0);

/// <summary>A raid on other players' apple trees. Once it is done, it gives the same answer to whoever asks again.</summary>
sealed record Raid(uint Bet, uint Target = 0, uint[]? Companions = null, Loot[]? Loot = null);

/// <summary>What a raid has brought from one home.</summary>
sealed record Loot(uint PlayerId, uint Apples, bool WasDefended);

/// <summary>The bonuses of videos that were paid on one day.</summary>
sealed record PaidVideos(Countdown Day, int Times);

enum CallKind
{
    Visit,
    Theft,
    Defence,
}

/// <summary>Somebody who came by: a visitor, a thief, or a thief whom a shield has stopped.</summary>
sealed record Call(string Id, CallKind Kind, uint PlayerId, uint Apples, Countdown Time)
{
    public bool IsRevenged { get; init; }
}

/// <summary>Something bought for money.</summary>
sealed record Order(string Id, string ProductId, string TransactionId = "", bool IsVerified = false, bool IsFulfilled = false)
{
    /// <summary>When the player began to buy. Older files know only when it was paid.</summary>
    public Countdown BegunAt { get; init; }

    public Countdown VerifiedAt { get; init; }

    /// <summary>As its receipt says: consumable, owned for good, or a subscription.</summary>
    public string Kind { get; init; } = "";
}
