namespace Dwellory;

/// <summary>The small rules of cooking levels.</summary>
public sealed class GameHelper : Manager<GameHelper>
{
    static StorageCook Save => StorageManager.Instance.GetStorage<StorageCook>();

    public int GetBoostCount(int boostType) => UserDataMoudule.Instance.GetResourceAmount(boostType);

    /// <summary>Uses one of the player's boosts in the running level; false when there is none.</summary>
    public bool UseBoost(int boostType)
    {
        if (GetBoostCount(boostType) <= 0)
            return false;
        GameEventDispatcher.Instance.Dispatch(GameEventConst.C_UseBoost, (BoostTypeEnum)boostType);
        return true;
    }

    /// <summary>What one boost costs in diamonds while a level runs.</summary>
    public int GetBoostPriceInGame(LevelCollection levelCollection, int boostType) =>
        FindBoost(levelCollection, boostType) is { BuyCount: > 0 } boost ? (boost.CostDiamond + boost.BuyCount - 1) / boost.BuyCount : 0;

    public bool CheckIsBoostUnlock(LevelCollection? levelCollection, int boostType) =>
        FindBoost(levelCollection, boostType) is { } boost && StoreUIModel.Instance.IsBoostUnlocked(boost.Id);

    /// <summary>The seconds that one boost adds to a level against the clock.</summary>
    public int GetAddedSeconds(LevelCollection levelCollection) => FindBoost(levelCollection, (int)BoostTypeEnum.E_AddTime)?.Duration ?? 0;

    /// <summary>Whether a boost that the player knows could still save the level.</summary>
    public bool CheckIfCanUseBoostWhenFailed(LevelCollection levelCollection)
    {
        var level = levelCollection.CopyConfig;
        var result = levelCollection.LevelResult;
        // With the score reached, a second chance wins; without it, it takes somebody who can still be served.
        if (result.TriggeredFailedType != GameFailedTypeEnum.E_None)
            return level.LevelFailType > 0 && IsUnlocked(BoostTypeEnum.E_Resurgence)
                && (result.CurrentScore >= result.NeedScore || level.TimeOut > 0 || levelCollection.CustomerMgr.HasAnybodyToServe);
        return level.TimeOut > 0
            ? IsUnlocked(BoostTypeEnum.E_AddTime) && result.CanReachGoalIn(GetAddedSeconds(levelCollection))
            : IsUnlocked(BoostTypeEnum.E_AddCustomer) && levelCollection.CustomerMgr.CanReachGoalWith(GameCommonConst.C_AddCustomerCountOnce);

        bool IsUnlocked(BoostTypeEnum boost) => CheckIsBoostUnlock(levelCollection, (int)boost);
    }

    /// <summary>The coins for reaching a step of a combo.</summary>
    public int GetComboReward(LevelCollection levelCollection, int comboCount) =>
        (levelCollection.ComboConfigs.Find(step => step.Id == comboCount)?.Score
            ?? 0) * (levelCollection.WorldMapConfig?.ComboMultiplier ?? 1);

    /// <summary>The upgrade level of a place of the kitchen; -1 while it is locked.</summary>
    public int GetAreaLevel(LevelCollection levelCollection, int areaId)
    {
        var map = levelCollection.MapConfigSet;
        if (map.GetAreaConfig(areaId) is { } machine && !machine.IngredientsList.Exists(IsUnlocked))
            return -1;
        if (map.FoodRegionConfigs.Find(place => place.AreaId == areaId) is { } bowl && !IsUnlocked(bowl.SupplyMaterial))
            return -1;
        var level = levelCollection.AreaLevels.GetValueOrDefault(areaId);
        return CheckRegionUnlockByAreaId(levelCollection, areaId, level) ? level : -1;

        bool IsUnlocked(int food) => FoodHelper.Instance.CheckFoodUnlock(levelCollection, food);
    }

    public bool CheckAreaUnlockForDecoration(LevelCollection levelCollection, int areaId) => GetAreaLevel(levelCollection, areaId) >= 0;

    /// <summary>Whether a place's own conditions are met: its upgrade level, the levels passed, the level played.</summary>
    public bool CheckRegionUnlockByAreaId(LevelCollection levelCollection, int areaId, int level) =>
        levelCollection.MapConfigSet.GetUnlockRegionConfigByAreaId(areaId) is not { } rule ||
        level >= rule.Level && levelCollection.CurrentMapUnlockLevelId >= rule.LevelId &&
        (rule.LevelRange is not [var first, var last, ..] || first <= levelCollection.LevelId && levelCollection.LevelId <= last);

    /// <summary>Whether a lesson is done.</summary>
    public bool GetGameGuideState(int guideGroupId)
    {
        var lessons = Save.GameGuideData;
        var key = guideGroupId.ToString();
        if (!lessons.ContainsKey(key))
            lessons.Add(key, false);
        return lessons[key];
    }

    public void SaveGameGuide(int guideGroupId, bool val) => Save.GameGuideData[guideGroupId.ToString()] = val;

    /// <summary>Counts that the player has entered a level once more.</summary>
    public void AddLevelEnterTime(int levelId) => Save.EnterLevelCount[levelId.ToString()] = GetLevelEnterTime(levelId) + 1;

    public int GetLevelEnterTime(int levelId) => Save.EnterLevelCount.GetValueOrDefault(levelId.ToString());

    static BoostConfig? FindBoost(LevelCollection? levelCollection, int boostType) =>
        levelCollection?.BoostConfigs.Find(boost => boost.Id == boostType);
}
