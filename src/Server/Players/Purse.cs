using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>What the server holds for the player: the client takes every one of these values as it is told.</summary>
sealed class Purse
{
    /// <summary>How many bags the player was told. Older files don't know; a new player was told none.</summary>
    public uint Told { get; set; } = 1;

    public uint SpinEnergy { get; set; }
    public uint FriendCoins { get; set; }
    public uint Shields { get; set; }

    public bool HasTree { get; set; }
    public uint TreeLevel { get; set; } = 1;
    public uint TreeCoins { get; set; }

    /// <summary>Pays the lines that the server holds. The client has already taken all others.</summary>
    public void Pay(IEnumerable<Proceeds> lines, uint times = 1)
    {
        foreach (var line in lines)
        {
            var amount = (ulong)Math.Max(0, line.m_Amount) * times;
            if (line.m_ResourceId == ConstDefine.RESOURCE_SPIN_ENERGY_ID)
                SpinEnergy = Add(SpinEnergy, amount);
            else if (line.m_ResourceId == ConstDefine.RESOURCE_FRIEND_COIN_ID)
                FriendCoins = Add(FriendCoins, amount);
        }
    }

    public void PayEnergy(ulong amount) => SpinEnergy = Add(SpinEnergy, amount);

    public void PayCoins(ulong amount) => FriendCoins = Add(FriendCoins, amount);

    /// <summary>
    /// The game knows a later bag than this record, which was lost or is an older one: the player goes on with that. What grows by
    /// itself has grown meanwhile.
    /// </summary>
    public void Recall(Bag bag, uint energy, uint treeLevel)
    {
        Told = bag.DwelloryCount;
        SpinEnergy = Add(0, Math.Max(bag.SpinEnergy, energy));
        FriendCoins = Add(0, bag.FriendToken);
        Shields = Math.Min(bag.Defense, ConstDefine.MAX_SHIELD_NUM);
        TreeLevel = Math.Clamp(bag.FriendTreeLevel, 1, treeLevel);
        TreeCoins = Add(0, bag.FriendTreeCount);
    }

    /// <summary>Every bag replaces the client's own values, so it always goes out whole.</summary>
    public Bag ToBag() => new()
    {
        DwelloryCount = ++Told,
        SpinEnergy = SpinEnergy,
        FriendToken = FriendCoins,
        FriendTreeCount = TreeCoins,
        FriendTreeLevel = TreeLevel,
        Defense = Shields,
    };

    // The client holds its amounts in signed numbers.
    static uint Add(uint held, ulong amount) => (uint)Math.Min(held + Math.Min(amount, int.MaxValue), int.MaxValue);
}
