using LevelInfo = TorvikSDK.Network.API.Protocol.BagSyncData.Types.LevelInfo;

namespace Dwellory;

/// <summary>What was won while the server was away: the save remembers it until the server has taken it.</summary>
public sealed partial class GameNetConnection
{
    /// <summary>Spin energy won in one level. The id of the event is empty for an ordinary level.</summary>
    readonly record struct LevelWin(int LevelId, string ActivityId, int Count, int CountByAd);

    /// <summary>Tells the server what was won without it and asks for lost answers, if there is anything or if forced.</summary>
    public void RequestSyncBagData(bool isForce)
    {
        var wins = PendingWins().ToList();
        var sent = new BagSyncData { IsUnlockFriendTree = Tree.IsUnlock(), LevelEnergy = { wins.SelectMany(Describe) } };
        var homeLevel = Player.HomeLevel;
        var paidLevel = Player.GetResourceAmount(ConstDefine.RESOURCE_TAG_SYNC_HOME_LEVEL);
        if (paidLevel < homeLevel)
            sent.CurrentHomeLevel = (uint)homeLevel;
        var sync = new CSyncBagData { BagSyncData = sent, DwelloryBag = KnownBag, DwelloryPaidHomeLevel = (uint)paidLevel };
        if (SceneFsm.IsAtHome)
            OpenClaims.Ask(sync);
        if (!isForce && sent.LevelEnergy.Count == 0 && sent.CurrentHomeLevel == 0 && sync.DwelloryClaims.Count == 0)
            return;

        Request<CSyncBagData, SSyncBagData>(sync, reply =>
        {
            Player.SetResourceAmount(ConstDefine.RESOURCE_TAG_SYNC_HOME_LEVEL, homeLevel, true);
            var taken = (reply.BagSyncData?.LevelEnergy ?? []).Select(level => ((int)level.LevelId, level.ActivityId)).ToHashSet();
            foreach (var win in wins.Where(win => taken.Contains((win.LevelId, win.ActivityId))))
                Forget(win);
            foreach (var name in sync.DwelloryClaims)
                if (SceneFsm.IsAtHome && OpenClaims.Close(name, sync) is { } claim
                    && reply.DwelloryAnswers.TryGetValue(name, out var answer))
                    claim.Settle(answer);
            OnBagUpdate(reply.Bag, true);
        });
    }

    /// <summary>What the server told last. Its own record may be lost, or an older one. Older saves don't know how often it told.</summary>
    static Bag KnownBag => new()
    {
        DwelloryCount = Math.Max(Player.StorageCook.BagsTold, Player.GetResourceAmount(ConstDefine.RESOURCE_TAG_SYNC_HOME_LEVEL) > 0 ? 1u : 0),
        SpinEnergy = (uint)Player.GetResourceAmount(ConstDefine.RESOURCE_SPIN_ENERGY_ID),
        FriendToken = (uint)Player.FriendCoin,
        Defense = Player.ShieldNum,
        FriendTreeLevel = (uint)Player.FriendTreeLevel,
        FriendTreeCount = (uint)Tree.FriendTreeCoinsNum,
    };

    static IEnumerable<LevelWin> PendingWins()
    {
        var save = Player.StorageCook;
        return save.LevelSpinRewardInfoMap.Values.Select(won => new LevelWin(won.LevelId, "", won.SpinEnergyCount, won.SpinADEnergyCount))
            .Concat(save.ActivityLevelSpinRewardInfoMap.Values
                .Select(won => new LevelWin(won.LevelId, won.ActivityId, won.SpinEnergyCount, won.SpinADEnergyCount)));
    }

    static IEnumerable<LevelInfo> Describe(LevelWin win) =>
        new[] { (win.Count, IsAd: false), (Count: win.CountByAd, IsAd: true) }
            .Where(part => part.Count > 0)
            .Select(part => new LevelInfo
            {
                LevelId = (uint)win.LevelId, Count = (uint)part.Count, IsAd = part.IsAd,
                ActivityId = win.ActivityId
            });

    /// <summary>The server has taken this. What was won in the level since then stays for the next time.</summary>
    static void Forget(LevelWin taken)
    {
        var (levels, eventLevels) = (Player.StorageCook.LevelSpinRewardInfoMap, Player.StorageCook.ActivityLevelSpinRewardInfoMap);
        var key = taken.ActivityId + taken.LevelId;
        if (taken.ActivityId == "" && levels.TryGetValue(taken.LevelId, out var won))
        {
            (won.SpinEnergyCount, won.SpinADEnergyCount) = Left(won.SpinEnergyCount, won.SpinADEnergyCount);
            if (won is { SpinEnergyCount: 0, SpinADEnergyCount: 0 })
                levels.Remove(taken.LevelId);
        }
        else if (eventLevels.TryGetValue(key, out var wonInEvent))
        {
            (wonInEvent.SpinEnergyCount, wonInEvent.SpinADEnergyCount) = Left(wonInEvent.SpinEnergyCount, wonInEvent.SpinADEnergyCount);
            if (wonInEvent is { SpinEnergyCount: 0, SpinADEnergyCount: 0 })
                eventLevels.Remove(key);
        }

        (int Count, int CountByAd) Left(int count, int countByAd) =>
            (count == taken.Count ? 0 : count, countByAd == taken.CountByAd ? 0 : countByAd);
    }
}
