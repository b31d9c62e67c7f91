using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>What the server holds for the player: the client takes every one of these values as it is told.</summary>
sealed class Purse
{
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

    /// <summary>Every bag replaces the client's own values, so it always goes out whole.</summary>
    public Bag ToBag() => new()
    {
        SpinEnergy = SpinEnergy,
        FriendToken = FriendCoins,
        FriendTreeCount = TreeCoins,
        FriendTreeLevel = TreeLevel,
        Defense = Shields,
    };

    // The client holds its amounts in signed numbers.
    static uint Add(uint held, ulong amount) => (uint)Math.Min(held + Math.Min(amount, int.MaxValue), int.MaxValue);
}
