namespace Dwellory;

/// <summary>The score and the outcome of one try at a level.</summary>
public sealed partial class LevelResult
{
    /// <summary>Pays the boosts that the player has chosen.</summary>
    public LevelResult(LevelCollection collection)
    {
        LevelCollection = collection;
        GameStaticMemberManager.Instance.CurrentLevelId = collection.LevelId;
        G_PassType = (GamePassTypeEnum)collection.CopyConfig.LevelPassType;
        NeedScore = collection.CopyConfig.LevelPassValue;
        UseSuperCookBoost = collection.BoostIds.Contains(BoostTypeEnum.E_SupperCook);
        UseDoubleCoinBoost = collection.BoostIds.Contains(BoostTypeEnum.E_DoubleProfit);
        UseInstantBoost = collection.BoostIds.Contains(BoostTypeEnum.E_InstantCook);
        UseAutoServeBoost = collection.BoostIds.Contains(BoostTypeEnum.E_AutoServe);
        GameStartHelper.InitLevelResultBI(collection);
        activedBuffs = WinStreakActivityModel.Instance.GetActivedBuffs(collection.ActivityType);
    }

    public LevelCollection LevelCollection { get; }

    public bool IsSuccess { get; private set; }

    /// <summary>What has happened that must not happen in this level. It is lost with this, whatever the score.</summary>
    public GameFailedTypeEnum TriggeredFailedType { get; set; }

    public GamePassTypeEnum G_PassType { get; }
    public int NeedScore { get; }
    public int CurrentScore { get; private set; }

    /// <summary>What the level was worth in coins.</summary>
    public int RewardCoins { get; private set; }

    // Boosts that work in this try. The pause window may add some.
    public bool UseSuperCookBoost { get; set; }
    public bool UseDoubleCoinBoost { get; set; }
    public bool UseInstantBoost { get; set; }
    public bool UseAutoServeBoost { get; set; }

    /// <summary>Whether a boost works in this try.</summary>
    public bool Uses(BoostTypeEnum boost) => boost switch
    {
        BoostTypeEnum.E_SupperCook => UseSuperCookBoost,
        BoostTypeEnum.E_DoubleProfit => UseDoubleCoinBoost,
        BoostTypeEnum.E_InstantCook => UseInstantBoost,
        BoostTypeEnum.E_AutoServe => UseAutoServeBoost,
        _ => false,
    };

    /// <summary>Customers who got their whole order.</summary>
    public int ServeCustomerCount { get; private set; }

    public int ComboCoin { get; private set; }
    public int TipCoin { get; private set; }

    /// <summary>How many of each food were served, by its name.</summary>
    public Dictionary<string, int> ServeFoodCountMap { get; } = [];

    /// <summary>How often each step of a combo was reached.</summary>
    public Dictionary<int, int> ComboCountMap { get; } = [];

    /// <summary>The patience that served customers had left, each from 0 to 1, added up.</summary>
    public float TotalPatience { get; set; }

    /// <summary>The spin energy that the level has paid.</summary>
    public int SpinReward { get; set; }

    /// <summary>The boosts that a win streak has given for this level.</summary>
    public List<int> activedBuffs { get; }

    /// <summary>Only there double pay brings the goal nearer.</summary>
    public static bool CountsCoins(GamePassTypeEnum goal) => goal is GamePassTypeEnum.E_Coin or GamePassTypeEnum.E_ComboCoin;

    int Profit => UseDoubleCoinBoost ? 2 : 1;

    /// <summary>The coins for each dish or like of a level that counts them.</summary>
    int PriceOfOne => Profit * (LevelCollection.WorldMapConfig is not { } map ? 1
        : G_PassType == GamePassTypeEnum.E_Dish ? map.DishPriceMultiplier : map.LikePriceMultiplier);

    public void OnPrivideFood(int foodId)
    {
        if (LevelCollection.MapConfigSet.GetFoodConfigByFoodId(foodId) is { } food)
            ServeFoodCountMap[food.Name] = ServeFoodCountMap.GetValueOrDefault(food.Name) + 1;
        if (G_PassType != GamePassTypeEnum.E_Dish)
            return;
        CurrentScore++;
        TaskProgressEvent.Book(EDailyTaskType.DISH, 1);
    }

    /// <summary>A customer pays for what was served, also when that isn't all.</summary>
    public void OnOrderFinish(Customer customer)
    {
        var price = customer.OrderController.GetDoneFoods().Sum(food => FoodHelper.Instance.GetFoodPrice(LevelCollection, food));
        Score(price, customer.CurrentProcess, customer.PatienceStage == PatienceStageEnum.E_Happy);
        if (customer.OrderController.IsProvideAll(false))
            ServeCustomerCount++;
    }

    void Score(int price, float patience, bool isHappy)
    {
        switch (G_PassType)
        {
            case GamePassTypeEnum.E_Happy when isHappy:
                CurrentScore++;
                TaskProgressEvent.Book(EDailyTaskType.LIKE, 1);
                break;
            case GamePassTypeEnum.E_Coin:
                var tip = (int)MathF.Ceiling(GameCommonConst.C_TipRatio * price * patience) * Profit;
                CurrentScore += tip + price * Profit;
                TipCoin += tip;
                break;
        }
    }

    /// <summary>What customers bring towards the goal when nobody has to wait. In a level of coins, combos come on top.</summary>
    public int MostFrom(List<TimelineCustomerInfo> guests)
    {
        List<int> foods = [.. guests.SelectMany(static guest => guest.Foods)];
        return G_PassType switch
        {
            GamePassTypeEnum.E_Happy => guests.Count,
            GamePassTypeEnum.E_Dish => foods.Count,
            GamePassTypeEnum.E_Coin => (int)(foods.Sum(food => FoodHelper.Instance.GetFoodPrice(LevelCollection, food))
                * (1 + GameCommonConst.C_TipRatio) * Profit),
            _ => foods.Index().Sum(food =>
                GameHelper.Instance.GetComboReward(LevelCollection, food.Index % LevelCollection.ComboConfigs.Count + 1)) * Profit,
        };
    }

    /// <summary>Whether so many more seconds against the clock bring what is missing, even if the player is twice as quick as before.</summary>
    public bool CanReachGoalIn(int seconds) =>
        (NeedScore - CurrentScore) * LevelCollection.CopyConfig.TimeOut <= 2 * CurrentScore * seconds;

    public void OnCombo(int comboCount)
    {
        ComboCountMap[comboCount] = ComboCountMap.GetValueOrDefault(comboCount) + 1;
        var reward = GameHelper.Instance.GetComboReward(LevelCollection, comboCount) * Profit;
        ComboCoin += reward;
        if (CountsCoins(G_PassType))
            CurrentScore += reward;
        Report.ComboMax = Math.Max(Report.ComboMax, (uint)comboCount);
    }

    /// <summary>A second chance forgives what has happened.</summary>
    public void OnUseBoost(BoostTypeEnum boost)
    {
        if (boost == BoostTypeEnum.E_Resurgence)
            TriggeredFailedType = GameFailedTypeEnum.E_None;
    }

    /// <summary>Decides whether the level is won.</summary>
    public bool OnGameEnd()
    {
        IsSuccess = CurrentScore >= NeedScore && TriggeredFailedType == GameFailedTypeEnum.E_None;
        RewardCoins = G_PassType switch
        {
            GamePassTypeEnum.E_Dish or GamePassTypeEnum.E_Happy => CurrentScore * PriceOfOne + ComboCoin,
            GamePassTypeEnum.E_ComboCoin => ComboCoin,
            _ => CurrentScore,
        };
        return IsSuccess;
    }

    /// <summary>The player has watched a video for a double reward.</summary>
    public void OnWatchVideo()
    {
        if (!IsSuccess)
            return;
        RewardCoins *= 2;
        ComboCoin *= 2;
        GameMain.App.WorldMgr.IsDoubleCoin = true;
    }

    /// <summary>For the developers: the level is won.</summary>
    public void DebugForceSuccess()
    {
        (IsSuccess, TriggeredFailedType, CurrentScore) = (true, GameFailedTypeEnum.E_None, NeedScore);
        switch (G_PassType)
        {
            case GamePassTypeEnum.E_Coin when UseDoubleCoinBoost:
                CurrentScore = (NeedScore + ComboCoin) * 2;
                RewardCoins = ComboCoin + CurrentScore;
                break;
            case GamePassTypeEnum.E_Coin:
                RewardCoins = ComboCoin + NeedScore;
                break;
            case GamePassTypeEnum.E_Dish or GamePassTypeEnum.E_Happy:
                RewardCoins = NeedScore * PriceOfOne;
                break;
            case GamePassTypeEnum.E_ComboCoin:
                RewardCoins = ComboCoin = NeedScore;
                break;
        }
    }

    static LevelInfo Report => GameBIManager.Instance.LevelInfo;
}
