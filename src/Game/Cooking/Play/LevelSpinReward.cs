using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

namespace Dwellory;

/// <summary>The spin energy that a won level pays: one part for the restaurant, one for the longest combo.</summary>
readonly record struct LevelSpinReward(int Total, int ForCombo)
{
    /// <param name="isNewestMap">Restaurants that the player has outgrown pay less.</param>
    public static LevelSpinReward Of(WorldMapConfig? map, bool isNewestMap, int longestCombo, int comboCoins)
    {
        var forCombo = comboCoins >= 1 ? longestCombo : 0;
        if (map is null)
            return new(forCombo, forCombo);
        var forMap = isNewestMap ? map.SpinEnergyReward : (int)(map.SpinEnergyReward * map.ReduceMultiplier);
        return new(forMap + forCombo, forCombo);
    }

    /// <summary>
    /// Gives the energy to the player and tells the server, which holds it. Until the server has answered, the save
    /// remembers what it doesn't know yet.
    /// </summary>
    /// <param name="isAd">A video has doubled the reward: this is the second half.</param>
    public static void Grant(int levelId, int amount, bool isAd)
    {
        var pending = StorageManager.Instance.GetStorage<StorageCook>().LevelSpinRewardInfoMap;
        if (!pending.TryGetValue(levelId, out var record))
            pending.Add(levelId, record = new StorageLevelSpinRewardInfo { LevelId = levelId });
        SetPending(amount);

        var level = levelId.ToString();
        var reason = isAd
            ? new DIZE.ItemChangeReasonArgs(ItemChangeReason.Ads) { data1 = level, data2 = "E_GameWin" }
            : new DIZE.ItemChangeReasonArgs(ItemChangeReason.PassLevel) { data1 = level };
        UserDataMoudule.Instance.AddResource(ConstDefine.RESOURCE_SPIN_ENERGY_ID, amount, reason, disEvent: true);
        GameStaticMemberManager.Instance.LastLevelSpinReward += amount;
        GameNetConnection.Instance.RequestSpinEnergyLevelAdd(levelId, amount, isAd, OnAnswer, waitLoading: false, activityId: "");

        void SetPending(int count)
        {
            if (isAd)
                record.SpinADEnergyCount = count;
            else
                record.SpinEnergyCount = count;
        }

        void OnAnswer(bool isKnown)
        {
            if (!isKnown)
                return;
            SetPending(0);
            if (record is { SpinEnergyCount: 0, SpinADEnergyCount: 0 } && pending.GetValueOrDefault(levelId) == record)
                pending.Remove(levelId);
        }
    }
}
