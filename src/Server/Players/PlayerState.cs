namespace Dwellory.Server;

/// <summary>What the server keeps about a player, all but the save. It is stored whole after each request that changed it.</summary>
sealed class PlayerState
{
    public int Id { get; set; }
    public string DeviceId { get; set; } = "";
    public Session[] Sessions { get; set; } = [];

    public Purse Purse { get; set; } = new();
    public RefillClock EnergyClock { get; set; } = new();
    public RefillClock TreeClock { get; set; } = new();

    /// <summary>The home level whose rewards are paid.</summary>
    public int HomeLevel { get; set; } = 1;
}

/// <summary>What the server holds for the player: the client takes every one of these values as it is told.</summary>
sealed class Purse
{
    public uint SpinEnergy { get; set; }
    public uint FriendCoins { get; set; }
    public uint Shields { get; set; }

    public bool HasTree { get; set; }
    public uint TreeLevel { get; set; } = 1;
    public uint TreeCoins { get; set; }
}
