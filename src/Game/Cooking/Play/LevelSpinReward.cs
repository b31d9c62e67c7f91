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

    /// <summary>What a level that was just won pays. An event's is never reduced, and the very first has its own.</summary>
    public static LevelSpinReward Of(LevelCollection level)
    {
        var reward = Of(level.WorldMapConfig, level.IsActivityRestaurant || level.MaxUnlockMapId == level.MapId,
            (int)GameBIManager.Instance.LevelInfo.ComboMax, level.LevelResult.ComboCoin);
        var common = Config.Common.GlobalConfig;
        return level.LevelId == common.CookingMap1Level1 ? reward with { Total = common.CookingMap1Level1Spin } : reward;
    }

    /// <summary>Pays a won level, or its second half after a video.</summary>
    public void Grant(LevelCollection level, bool isAd)
    {
        level.LevelResult.SpinReward += Total;
        Grant(level.LevelId, Total, isAd, level.IsActivityRestaurant ? ActivityRestaurantModel.Instance.ActivityId : "");
    }

    /// <summary>
    /// Gives the energy to the player and tells the server, which holds it. Until the server has answered, the save
    /// remembers what it doesn't know yet.
    /// </summary>
    /// <param name="isAd">A video has doubled the reward: this is the second half.</param>
    /// <param name="activityId">The run of the activity restaurant; empty for an ordinary level.</param>
    static void Grant(int levelId, int amount, bool isAd, string activityId)
    {
        var save = StorageManager.Instance.GetStorage<StorageCook>();
        var forget = activityId == ""
            ? Remember(save.LevelSpinRewardInfoMap, levelId, new() { LevelId = levelId }, amount, isAd)
            : Remember(save.ActivityLevelSpinRewardInfoMap, activityId + levelId,
                new() { LevelId = levelId, ActivityId = activityId }, amount, isAd);

        var level = levelId.ToString();
        var reason = isAd
            ? new DIZE.ItemChangeReasonArgs(ItemChangeReason.Ads) { data1 = level, data2 = "E_GameWin" }
            : new DIZE.ItemChangeReasonArgs(ItemChangeReason.PassLevel) { data1 = level };
        UserDataMoudule.Instance.AddResource(ConstDefine.RESOURCE_SPIN_ENERGY_ID, amount, reason, disEvent: true);
        GameStaticMemberManager.Instance.LastLevelSpinReward += amount;
        GameNetConnection.Instance.RequestSpinEnergyLevelAdd(levelId, amount, isAd, OnAnswer, waitLoading: false, activityId);

        void OnAnswer(bool isKnown)
        {
            if (isKnown)
                forget();
        }
    }

    /// <returns>What forgets this half again. The record goes with the last one.</returns>
    static Action Remember<TKey, TRecord>(StorageDictionary<TKey, TRecord> pending, TKey key, TRecord fresh, int amount, bool isAd)
        where TKey : notnull where TRecord : StorageBase, IPendingSpinEnergy, new()
    {
        if (!pending.TryGetValue(key, out var record))
            pending.Add(key, record = fresh);
        SetPending(amount);
        return () =>
        {
            SetPending(0);
            if (record is { SpinEnergyCount: 0, SpinADEnergyCount: 0 } && pending.GetValueOrDefault(key) == record)
                pending.Remove(key);
        };

        void SetPending(int count)
        {
            if (isAd)
                record.SpinADEnergyCount = count;
            else
                record.SpinEnergyCount = count;
        }
    }
}
