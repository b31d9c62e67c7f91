namespace Dwellory;

/// <summary>What the lasting boosts would change in the level that is prepared or played.</summary>
static class BoostUse
{
    /// <summary>A win streak gives it already.</summary>
    public static readonly NoNeed Given = new("&key.UI_winstreak_tip_boost_noneed");

    static readonly NoNeed
        noCoins = new("&key.UI_boost_no_coins"), noCombos = new("&key.UI_boost_no_combos"), nothingBurns = new("&key.UI_boost_nothing_burns");

    // What turns lost tries into won ones, by the goal: "tools/autoplay --boosts" shows it.
    static readonly Dictionary<GamePassTypeEnum, BoostTypeEnum[]> saving = new()
    {
        [GamePassTypeEnum.E_Coin] = [BoostTypeEnum.E_DoubleProfit, BoostTypeEnum.E_AutoServe],
        [GamePassTypeEnum.E_Dish] = [BoostTypeEnum.E_AutoServe],
        [GamePassTypeEnum.E_Happy] = [BoostTypeEnum.E_AutoServe],
        [GamePassTypeEnum.E_ComboCoin] = [BoostTypeEnum.E_DoubleProfit],
    };

    static StartCollection Level => StartCollection.Instance;

    /// <summary>What a video brings: a boost that wins the level, or any other when none of those is left.</summary>
    public static BoostTypeEnum Draw(List<BoostTypeEnum> boosts)
    {
        var best = boosts.FindAll(saving[(GamePassTypeEnum)Level.CopyConfig.LevelPassType].Contains);
        var choice = best.Count > 0 ? best : boosts;
        return choice[Stage.Random.Next(choice.Count)];
    }

    /// <summary>The boosts that help in the level.</summary>
    public static List<BoostTypeEnum> Helping(EActivityType activity) =>
        [.. GameStartHelper.LastingBoosts.Where(boost => NoNeedOf(boost, activity) is null)];

    /// <summary>Why a boost wouldn't help; null when it does, or when a task or an event counts its use.</summary>
    public static NoNeed? NoNeedOf(BoostTypeEnum boost, EActivityType activity) => boost switch
    {
        _ when IsAskedFor((int)boost, activity) => null,
        BoostTypeEnum.E_DoubleProfit when !LevelResult.CountsCoins((GamePassTypeEnum)Level.CopyConfig.LevelPassType) => noCoins,
        BoostTypeEnum.E_AutoServe when Level.CopyConfig.LevelPassType == (int)GamePassTypeEnum.E_ComboCoin => noCombos,
        BoostTypeEnum.E_SupperCook when !Level.TimelineConfig.Infos.Exists(static guest => guest.Foods.Exists(Level.MapConfigSet.CanBurn)) =>
            nothingBurns,
        _ => null,
    };

    static bool IsAskedFor(int boost, EActivityType activity) =>
        GameMain.App.DailyTaskManager.CurrentDailyTask is { IsComplete: false } task && task.Kind.Boost == boost
        || activity == EActivityType.OPS_EVENT_TYPE_EXTERNAL_RESTAURANT
            && PropsRushActivityModel.Instance.IsActivityOpened() && PropsRushActivityModel.Instance.Target?.m_ResourceId == boost;
}
