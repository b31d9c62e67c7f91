namespace Dwellory;

/// <summary>What was won while the server was away: the save remembers it until the server has taken it.</summary>
public sealed partial class GameNetConnection
{
    /// <summary>Tells the server what was won without it, if there is anything or if forced.</summary>
    public void RequestSyncBagData(bool isForce)
    {
        var save = Player.StorageCook;
        var sent = new BagSyncData { IsUnlockFriendTree = Tree.IsUnlock() };
        foreach (var won in save.LevelSpinRewardInfoMap.Values)
            Add(sent, won.LevelId, "", won.SpinEnergyCount, won.SpinADEnergyCount);
        foreach (var won in save.ActivityLevelSpinRewardInfoMap.Values)
            Add(sent, won.LevelId, won.ActivityId, won.SpinEnergyCount, won.SpinADEnergyCount);

        var homeLevel = Player.HomeLevel;
        if (Player.GetResourceAmount(ConstDefine.RESOURCE_TAG_SYNC_HOME_LEVEL) < homeLevel)
            sent.CurrentHomeLevel = (uint)homeLevel;
        if (!isForce && sent.LevelEnergy.Count == 0 && sent.CurrentHomeLevel == 0)
            return;

        Request<CSyncBagData, SSyncBagData>(new CSyncBagData { BagSyncData = sent }, reply =>
        {
            Player.SetResourceAmount(ConstDefine.RESOURCE_TAG_SYNC_HOME_LEVEL, homeLevel, true);
            foreach (var taken in reply.BagSyncData?.LevelEnergy ?? [])
                Forget(taken);
            OnBagUpdate(reply.Bag, true);
        });
    }

    static void Add(BagSyncData sent, int levelId, string activityId, int count, int countByAd)
    {
        foreach (var (amount, isAd) in new[] { (count, false), (countByAd, true) })
            if (amount > 0)
                sent.LevelEnergy.Add(new BagSyncData.Types.LevelInfo { LevelId = (uint)levelId, Count = (uint)amount, IsAd = isAd, ActivityId = activityId });
    }

    /// <summary>The server has taken what was won in a level. What was won there since stays for the next time.</summary>
    static void Forget(BagSyncData.Types.LevelInfo taken)
    {
        var save = Player.StorageCook;
        var key = taken.ActivityId + taken.LevelId;
        if (taken.ActivityId == "" && save.LevelSpinRewardInfoMap.TryGetValue((int)taken.LevelId, out var won))
        {
            (won.SpinEnergyCount, won.SpinADEnergyCount) = Left(won.SpinEnergyCount, won.SpinADEnergyCount);
            if (won is { SpinEnergyCount: 0, SpinADEnergyCount: 0 })
                save.LevelSpinRewardInfoMap.Remove((int)taken.LevelId);
        }
        else if (save.ActivityLevelSpinRewardInfoMap.TryGetValue(key, out var wonInEvent))
        {
            (wonInEvent.SpinEnergyCount, wonInEvent.SpinADEnergyCount) = Left(wonInEvent.SpinEnergyCount, wonInEvent.SpinADEnergyCount);
            if (wonInEvent is { SpinEnergyCount: 0, SpinADEnergyCount: 0 })
                save.ActivityLevelSpinRewardInfoMap.Remove(key);
        }

        (int Count, int CountByAd) Left(int count, int countByAd) =>
            taken.IsAd ? (count, countByAd == taken.Count ? 0 : countByAd) : (count == taken.Count ? 0 : count, countByAd);
    }
}
