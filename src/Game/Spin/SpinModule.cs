using static Dwellory.Tables.ConstDefine;
using static TorvikSDK.Network.API.Protocol.Reel.Types;

namespace Dwellory;

/// <summary>The wheel's data and rules: reels, bet, spin energy and the spin in flight. Its window only shows them.</summary>
public sealed partial class SpinModule : ModuleBase
{
    public const int None = -1, Error = -2;
    public const int SlotCount = 10;

    List<ReelElement[]> unlockedReels = [];
    int localSpinEnergy;
    SpinTicket? inFlight;
    Action? energyLands;

    /// <summary>The module of the running game.</summary>
    public static SpinModule Instance => GameMain.App.ModuleMgr.FindModule<SpinModule>();

    static UserDataMoudule Player => UserDataMoudule.Instance;
    static StorageCook Cook => StorageManager.Instance.GetStorage<StorageCook>();

    /// <summary>Spin energy for one spin at bet 1.</summary>
    public int SpinEnergyCost { get; private set; }
    public int SpinEnergyLimit { get; private set; }
    public int SpinEnergyRefillInterval { get; private set; } // seconds
    public int SpinEnergyRefillAmount { get; private set; }

    /// <summary>Points whose state the server wants to know; null until it has said so.</summary>
    public List<int>? PrepareCheckBuildingPointIdList { get; private set; }

    /// <summary>The id of the server's first reel: it tells how far the home has come.</summary>
    public int SpinId_Bet1 { get; private set; }

    public int SpinBet { get => Math.Max(1, Cook.SpinBet); set => Cook.SpinBet = value; }
    public bool m_IsAutoSpinState { get; set; }

    /// <summary>A <see cref="SpinType"/> that every spin asks the server for; below 0 for ordinary spins.</summary>
    public int m_DebugSpinType { get; set; } = -1;

    /// <summary>The slot where the wheel stops; <see cref="None"/> while the answer is missing, or <see cref="Error"/>.</summary>
    public int m_SpinResult { get; private set; } = None;

    /// <summary>What the last spin paid. The world scene opens the wheel again after a visit or a steal.</summary>
    public SpinRewardType LastSpinRewardType { get; set; } = SpinRewardType.Non;

    public uint ShieldCount { get; private set; }
    public SpinRewardShield m_SpinRewardShield { get; private set; } = new(false, 0, 0, 0);
    public int RewardGemCount { get; private set; }

    /// <summary>What live events have added to the last spin.</summary>
    public IReadOnlyDictionary<EActivityType, int> Dropped { get; private set; } = SpinClaim.NoDrops;

    /// <summary>The player to whom the next visit leads.</summary>
    public int TopPlayerId { get; private set; } = -1;
    public PlayerInfo? TopPlayerInfo { get; private set; }

    public override void OnEnable()
    {
        (m_IsAutoSpinState, IsGuided, LastSpinRewardType) = (false, false, SpinRewardType.Non);
        Clear();
    }

    public void SetServerConfig(SGetInit.Types.ServerConfig config)
    {
        SpinEnergyCost = (int)config.SpinEnergyCost;
        SpinEnergyLimit = (int)config.SpinEnergyLimit;
        SpinEnergyRefillInterval = (int)config.SpinEnergyRefillTime;
        SpinEnergyRefillAmount = (int)config.SpinEnergyRefillAmount;
        PrepareCheckBuildingPointIdList = [.. config.LockSpinNodes.Select(point => (int)point)];
    }

    /// <summary>A guided wheel keeps its own top player, also when an earlier request is answered meanwhile.</summary>
    public void SetTopPlayer(int id, PlayerInfo? info)
    {
        if (!IsGuided)
            (TopPlayerId, TopPlayerInfo) = (id, info);
    }

    // ---- reels

    /// <summary>Keeps the reels that the player may use, one for each bet. A reel that was open once stays open.</summary>
    public void SetReelList(IReadOnlyList<Reel> reels)
    {
        unlockedReels = [];
        foreach (var reel in reels.Where(static reel => reel.ReelElements.Count == SlotCount))
        {
            if (!Cook.UnlockedSpinIdList.Contains((int)reel.ReelId))
            {
                if (reel.ShowUnlock.Count > 0 && !IsReelUnlock(reel))
                    continue;
                Cook.UnlockedSpinIdList.Add((int)reel.ReelId);
            }
            unlockedReels.Add([.. reel.ReelElements]);
        }
        if (reels.Count > 0)
            SpinId_Bet1 = (int)reels[0].ReelId;
    }

    /// <summary>Whether one of a reel's conditions holds. The server has looked at the home level already.</summary>
    static bool IsReelUnlock(Reel reel) => reel.ShowUnlock.Any(static condition => condition.UnlockType switch
    {
        UnlockType.None or UnlockType.HomeLevel => true,
        UnlockType.BuildingNode => Point((int)condition.UnlockValue) is { HasAndUnlockedBuilding: true },
        UnlockType.SpinEnergy => Player.SpinEnergy >= (int)condition.UnlockValue,
        _ => false,
    });

    public int GetMaxBetNum() => unlockedReels.Count;

    /// <summary>The ten slots of the current bet; null without a reel. A stored bet that has no reel falls back to 1.</summary>
    public ReelElement[]? GetSpinArray()
    {
        if (unlockedReels.Count == 0)
            return null;
        if (SpinBet > unlockedReels.Count)
            SpinBet = 1;
        return unlockedReels[SpinBet - 1];
    }

    // ---- spin energy

    /// <summary>Spin energy as the window's bar has shown it last.</summary>
    public int LocalSpinEnergy { set => localSpinEnergy = value; }

    public int SpinEnergyLimitForDisplay => IsGuided ? GuideEnergyLimit : SpinEnergyLimit;

    public int GetServerSpinEnergy() => IsGuided ? GuideEnergy + OfflineSpinEnegyOffset : Player.SpinEnergy;
    public int GetLocalSpinEnergy() => IsGuided ? GuideEnergy : localSpinEnergy;

    /// <summary>What the bar shows: a prize counts when its number has shown.</summary>
    public int LandedSpinEnergy => IsGuided ? GetServerSpinEnergy() : EffectManager.Instance.Landed(RESOURCE_SPIN_ENERGY_ID);

    public bool IsSpinEnergyFull() => GetServerSpinEnergy() >= SpinEnergyLimitForDisplay;
    public bool IsEnergyEnough() => IsGuided ? GuideEnergy > 0 : Player.SpinEnergy >= SpinBet * SpinEnergyCost;

    /// <summary>The largest of the smaller bets for which the energy is enough; 0 when there is none.</summary>
    public int SmallerBet => Math.Min(SpinBet - 1, Player.SpinEnergy / SpinEnergyCost);

    public bool CanSpin() => !(IsGuided && IsCurrSpinGuideOver()) && IsEnergyEnough();

    /// <summary>One step of the refill. The server makes the same step by its own clock.</summary>
    public void LocalRecoverySpinEnergyOnce()
    {
        localSpinEnergy += SpinEnergyRefillAmount;
        Player.AddResource(RESOURCE_SPIN_ENERGY_ID, SpinEnergyRefillAmount, new(ItemChangeReason.TimeSpin), disEvent: true);
    }

    // ---- one spin

    /// <summary>Takes the cost of a spin. The ticket goes with the request and comes back with its answer.</summary>
    public SpinTicket CostSpinEnergy()
    {
        var reel = GetSpinArray() ?? [];
        tripBet = null;
        inFlight = new SpinTicket(SpinBet * SpinEnergyCost, reel, new(SpinBet, [.. reel.Select(static (slot, i) => SpinPrize.Of(slot, i))]));
        Player.CostResource(RESOURCE_SPIN_ENERGY_ID, inFlight.Cost, Reason(SpinBet), disEvent: false);
        return inFlight;
    }

    /// <summary>
    /// Takes the server's result, whose claim has paid the prize long before the wheel shows it. A late one lands no later spin.
    /// </summary>
    public void OnResponseSpinResult(SpinTicket ticket, SSpin reply)
    {
        var prize = ticket.Reel.ElementAtOrDefault((int)reply.ReelOffset);
        ShieldCount = reply.Bag.Defense;
        Player.SetResourceAmount(RESOURCE_SPIN_ENERGY_ID, (int)reply.Bag.SpinEnergy, dispathEvent: ticket != inFlight);
        if (prize?.Kind == SpinRewardType.Shield)
            Player.ShieldNum = ShieldCount;
        if (ticket != inFlight)
            return;
        m_SpinResult = prize is null ? Error : (int)reply.ReelOffset;
        (RewardGemCount, Dropped) = ((int)reply.GemCount, ticket.Claim.Dropped);
        m_SpinRewardShield = new(reply.IsDefenseExceed, (int)reply.ExceedCount, (int)reply.ToEnergyCount, (int)reply.DefenseCount);
        var energy = prize?.Kind == SpinRewardType.SpinEnergy ? ticket.Bet * (int)prize.ItemCount : m_SpinRewardShield.m_EnergyCount;
        energyLands += EffectManager.Instance.Expect([new(RESOURCE_SPIN_ENERGY_ID, energy)]);
    }

    /// <summary>The spin energy that the last spin has won is seen: the bar may have it.</summary>
    public void LandSpinEnergy()
    {
        energyLands?.Invoke();
        energyLands = null;
    }

    /// <summary>The server has not spun: the cost comes back.</summary>
    public void OnSpinFailed(SpinTicket ticket)
    {
        Player.AddResource(RESOURCE_SPIN_ENERGY_ID, ticket.Cost, Reason(ticket.Bet), disEvent: true);
        if (ticket == inFlight)
            m_SpinResult = Error;
    }

    /// <summary>The slot of the result, once there is one.</summary>
    public ReelElement GetRewardItem() => GetSpinArray()![m_SpinResult];

    /// <summary>Forgets the spin in flight.</summary>
    public void Clear()
    {
        (RewardGemCount, Dropped, m_SpinResult, inFlight) = (0, SpinClaim.NoDrops, None, null);
        LandSpinEnergy();
    }

    /// <summary>How a spin's cost and prizes are reported.</summary>
    public static DIZE.ItemChangeReasonArgs Reason(int bet)
    {
        var reason = new DIZE.ItemChangeReasonArgs(ItemChangeReason.Spin) { bet = (uint)bet, eventId = "", buff = "false" };
        foreach (var activity in GameMain.App.SpinMgr.Activities)
            activity.Describe(ref reason);
        return reason;
    }

    // Spin energy and shields are not in this table: the server's bag brings them.
    internal void Pay(SpinPrize prize, int bet, int gems)
    {
        switch (prize.Kind)
        {
            case SpinRewardType.Coins:
                Player.AddResource(RESOURCE_BUILDING_COIN_ID, bet * prize.Count, Reason(bet), disEvent: true);
                break;
            case SpinRewardType.Diamond:
                Player.AddResource(RESOURCE_GEM_ID, gems, Reason(bet), disEvent: true);
                break;
            case SpinRewardType.Visit or SpinRewardType.Steal when !IsGuided:
                Owe(prize.Kind, bet);
                break;
        }
    }

    static bool HasBuilding(int pointId) => Point(pointId) is { HasBuilding: true };

    static DecorationBuildingPoint? Point(int id) => GameMain.App.DecorationMgr.FindBuildingPoint(id);
}

/// <summary>A spin on its way to the server, with what held when it began.</summary>
public sealed record SpinTicket(int Cost, ReelElement[] Reel, SpinClaim Claim)
{
    public int Bet => Claim.Bet;
}

/// <summary>Shields won in a spin. Those that don't fit become spin energy.</summary>
public sealed record SpinRewardShield(bool m_IsShieldExceed, int m_ExceedCount, int m_EnergyCount, int m_GetedShieldCount);
