namespace Dwellory;

/// <summary>The player's stock of boosts for cooking levels, and the packs that diamonds buy.</summary>
public sealed partial class StoreUIModel
{
    static StorageCook Save => StorageManager.Instance.GetStorage<StorageCook>();

    public BoostConfig? GetBoostConfig(int boostId) => Config.Common.BoostConfigs.Find(row => row.Id == boostId);

    public int BoostCount(int boostId) => Player.GetResourceAmount(boostId);

    /// <summary>Spends boosts; false, and nothing is spent, when there are too few.</summary>
    public bool UseBoost(int boostId, int useCount, DIZE.ItemChangeReasonArgs args, bool disEvent)
    {
        args.data2 = boostId.ToString();
        if (!Player.CostResource(boostId, useCount, args, disEvent: true))
            return false;
        if (DailyTaskKind.All.FirstOrDefault(kind => kind.Boost == boostId) is { } task)
            TaskProgressEvent.Book(task.Type, 1);
        EventDispatcher.Instance.DispatchEvent(new UseItemEvent(boostId));
        return true;
    }

    /// <summary>Buys a pack for diamonds. When they are short, the store opens and the answer is false.</summary>
    public bool BuyBoost(int boostId, BIIAPExtra biExtraData, bool disEvent)
    {
        if (GetBoostConfig(boostId) is not { } boost)
            return false;
        if (Player.Gem < boost.CostDiamond)
        {
            DebugUtil.Log("Diamond is not enough !");
            StoreUIController.OpenForDiamonds(biExtraData);
            return false;
        }
        var reason = SceneFsm.IsInLevel
            ? new DIZE.ItemChangeReasonArgs(ItemChangeReason.BuyInLevelBoost)
            {
                data1 =
                GameStaticMemberManager.Instance.CurrentLevelId.ToString(), data2 = boostId.ToString()
            }
            : new DIZE.ItemChangeReasonArgs(ItemChangeReason.BuyBoost) { data1 = boostId.ToString() };
        // A pack may cost nothing.
        if (boost.CostDiamond > 0 && !Player.CostDiamond(boost.CostDiamond, biExtraData, reason))
            return false;
        AddBoostBuyCount(boostId, 1);
        AddBoost(boostId, boost.BuyCount, reason, disEvent);
        return true;
    }

    public void AddBoost(int boostId, int count, DIZE.ItemChangeReasonArgs args, bool disEvent)
    {
        if (count < 1 || !IsBoost(boostId))
            return;
        args.data1 = boostId.ToString();
        Player.AddResource(boostId, count, args, disEvent: true);
    }

    /// <summary>What shows boosts follows them by itself.</summary>
    [NotUsed] public void OnBoostChanged(bool disEvent) { }

    /// <summary>Packs of a boost that the player has bought so far.</summary>
    [NotUsed] public int BoostBuyCount(int boostId) => Save.BoostsBuyData.GetValueOrDefault(boostId.ToString());

    public bool AddBoostBuyCount(int boostId, int addCount) => Count(Save.BoostsBuyData, boostId, addCount);

    /// <summary>So many came with purchases and videos so far.</summary>
    public int GetBoostsFromIpaData(int boostId) => Save.BoostsFromIpaData.GetValueOrDefault(boostId.ToString());

    public bool AddBoostsFromIpaData(int boostId, int addCount) => Count(Save.BoostsFromIpaData, boostId, addCount);

    /// <summary>A boost opens with its level, or with the first that the player has bought or won by a video: those work at once.</summary>
    public bool IsBoostUnlocked(int boostId) =>
        IsBoost(boostId) && (GetBoostsFromIpaData(boostId) > 0 || Player.GetMaxUnlockLevelId() >= GetBoostConfig(boostId)?.UnlockLevel);

    /// <summary>The first pack is a present.</summary>
    [NotUsed]
    public bool IsBoostFreeBuy(int boostId) =>
        IsBoostUnlocked(boostId) && GetBoostConfig(boostId) is { IsFreeinTutorial: true } && BoostBuyCount(boostId) == 0;

    /// <summary>The boost that fits the level being prepared; -1 for none.</summary>
    public int GetRecommendedBoostId(int levelId)
    {
        if (!Config.Maps.MapConfigDict.ContainsKey(LevelIds.MapOf(levelId)))
            return -1;
        var level = StartCollection.Instance.CopyConfig;
        if (level.LevelFailType == (int)GameFailedTypeEnum.E_Burnt)
            return ConstDefine.RESOURCE_ULTRA_COOKER_ID;
        return (GamePassTypeEnum)level.LevelPassType switch
        {
            GamePassTypeEnum.E_Coin or GamePassTypeEnum.E_ComboCoin => ConstDefine.RESOURCE_DOUBLE_PRICE_ID,
            GamePassTypeEnum.E_Dish or GamePassTypeEnum.E_Happy => ConstDefine.RESOURCE_INSTANT_COOK_ID,
            _ => -1,
        };
    }

    static UserDataMoudule Player => UserDataMoudule.Instance;

    static bool IsBoost(int boostId) => boostId >= 1 && boostId <= Config.Common.BoostConfigs.Count;

    static bool Count(StorageDictionary<string, int> counts, int boostId, int more)
    {
        if (more < 1 || !IsBoost(boostId))
            return false;
        counts[boostId.ToString()] = counts.GetValueOrDefault(boostId.ToString()) + more;
        return true;
    }
}
