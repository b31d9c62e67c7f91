namespace Dwellory;

/// <summary>What the server has said of the wheel. Its window turns it.</summary>
public sealed class SpinModule : ModuleBase
{
    public const int None = -1, Error = -2;

    static StorageCook Cook => StorageManager.Instance.GetStorage<StorageCook>();

    /// <summary>Spin energy for one turn at bet 1.</summary>
    public int SpinEnergyCost { get; private set; }
    public int SpinEnergyLimit { get; private set; }
    public int SpinEnergyRefillInterval { get; private set; } // seconds
    public int SpinEnergyRefillAmount { get; private set; }

    /// <summary>Points whose state the server wants to know; null until it has said so.</summary>
    public List<int>? PrepareCheckBuildingPointIdList { get; private set; }

    public IReadOnlyList<Reel> m_OriginReelList { get; private set; } = [];

    /// <summary>Where the wheel stops; below 0 while the answer is missing or was an error.</summary>
    public int m_SpinResult { get; set; } = None;

    public uint ShieldCount { get; private set; }
    public SpinRewardShield m_SpinRewardShield { get; private set; } = new(false, 0, 0, 0);
    public int RewardGemCount { get; private set; }

    /// <summary>Spin energy as the window's bar shows it.</summary>
    public int LocalSpinEnergy { get; set; }

    public int TopPlayerId { get; private set; } = -1;
    public PlayerInfo? TopPlayerInfo { get; private set; }

    public int SpinBet { get => Math.Max(1, Cook.SpinBet); set => Cook.SpinBet = value; }

    public void SetServerConfig(SGetInit.Types.ServerConfig config)
    {
        SpinEnergyCost = (int)config.SpinEnergyCost;
        SpinEnergyLimit = (int)config.SpinEnergyLimit;
        SpinEnergyRefillInterval = (int)config.SpinEnergyRefillTime;
        SpinEnergyRefillAmount = (int)config.SpinEnergyRefillAmount;
        PrepareCheckBuildingPointIdList = [.. config.LockSpinNodes.Select(point => (int)point)];
    }

    public void SetReelList(IEnumerable<Reel> reels) => m_OriginReelList = [.. reels];

    public void SetTopPlayer(int id, PlayerInfo? info) => (TopPlayerId, TopPlayerInfo) = (id, info);

    /// <summary>Before a turn: nothing is known of it.</summary>
    public void Clear() => (RewardGemCount, m_SpinResult) = (0, None);

    public void TakeResult(SSpin reply)
    {
        m_SpinResult = (int)reply.ReelOffset;
        ShieldCount = reply.Bag.Defense;
        m_SpinRewardShield = new(reply.IsDefenseExceed, (int)reply.ExceedCount, (int)reply.ToEnergyCount, (int)reply.DefenseCount);
        if (reply.GemCount != 0)
            RewardGemCount = (int)reply.GemCount;
    }
}

/// <summary>Shields won in a turn. Those that don't fit become spin energy.</summary>
public sealed record SpinRewardShield(bool m_IsShieldExceed, int m_ExceedCount, int m_EnergyCount, int m_GetedShieldCount);

/// <summary>Another player is at the top of the wheel's window.</summary>
public sealed class UpdateTopPlayerEvent() : BaseEvent("UPDATE_TOP_PLAYER");
