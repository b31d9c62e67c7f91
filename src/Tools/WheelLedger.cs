namespace Dwellory.Tools;

/// <summary>Listens on the wire and adds up what the server's answers give, apart from the game's own bookkeeping.</summary>
sealed class WheelLedger : IServerNextDoor
{
    public sealed record Purse(long Coins, long Diamonds, long SpinEnergy, long Shields, long Apples);

    readonly IServerNextDoor server;
    readonly Reel.Types.ReelElement[] reel = SpinModule.Instance.GetSpinArray()!;

    /// <summary>Begins with what the player has now, at an open wheel.</summary>
    public WheelLedger(IServerNextDoor server)
    {
        (this.server, Expected) = (server, Held);
        APIManager.NextDoor = this;
    }

    public int Spins { get; private set; }
    public int Visits { get; private set; }
    public int Steals { get; private set; }

    public Purse Expected { get; private set; }

    public static Purse Held => new(Player.BuildCoin, Player.Gem, Player.SpinEnergy, Player.ShieldNum, Player.FriendCoin);

    static UserDataMoudule Player => UserDataMoudule.Instance;

    public (int Errno, string Errmsg, byte[] Reply) Handle(string? token, string request, byte[] message)
    {
        var answer = server.Handle(token, request, message);
        if (answer.Errno != 0)
            return answer;
        switch (request)
        {
            // The request for a wished prize and its answer begin like the ordinary ones.
            case nameof(CSpin) or nameof(CSpinDebug):
                Count(CSpin.Parser.ParseFrom(message).MultipleCount, SSpin.Parser.ParseFrom(answer.Reply));
                break;
            case nameof(CSteal):
                Steals++;
                Take(SSteal.Parser.ParseFrom(answer.Reply).Bag);
                break;
            case nameof(CFinishBox):
                // The game rolls the boxes itself: what it has shown must be what it grants.
                Visits++;
                var finds = VisitFriendMoudule.Instance.ProceedsList.ToDictionary(
                    static line => line.m_ResourceId, static line => line.m_Amount);
                Add(finds.GetValueOrDefault(ConstDefine.RESOURCE_BUILDING_COIN_ID),
                    finds.GetValueOrDefault(ConstDefine.RESOURCE_GEM_ID));
                break;
        }
        return answer;
    }

    public IDisposable? Listen(string? token, Action<string, byte[]> hear) => server.Listen(token, hear);

    void Count(uint bet, SSpin spin)
    {
        Spins++;
        var slot = reel[spin.ReelOffset];
        Add(slot.Kind == SpinRewardType.Coins ? bet * slot.ItemCount : 0, spin.GemCount);
        Take(spin.Bag);
    }

    void Add(long coins, long diamonds) =>
        Expected = Expected with { Coins = Expected.Coins + coins, Diamonds = Expected.Diamonds + diamonds };

    void Take(Bag bag) => Expected = Expected with { SpinEnergy = bag.SpinEnergy, Shields = bag.Defense, Apples = bag.FriendToken };
}
