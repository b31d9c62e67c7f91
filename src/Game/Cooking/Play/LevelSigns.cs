namespace Dwellory;

/// <summary>The signs for what a level wants and what it forbids, the same in all its windows.</summary>
static class LevelSigns
{
    static readonly (GameFailedTypeEnum Type, string Name, string Cause)[] limits =
    [
        (GameFailedTypeEnum.E_Leave, "Angry", "&key.UI_failed_left"),
        (GameFailedTypeEnum.E_Burnt, "Scorch", "&key.UI_failed_burnt"),
        (GameFailedTypeEnum.E_Drop, "Throw", "&key.UI_failed_thrown"),
    ];

    /// <summary>"Level 1-5".</summary>
    public static string TitleOf(string levelName) =>
        LocalizationManager.Instance.GetLocalizedString("&key.UI_levelstart_level_empty") + levelName;

    public static Sprite? GoalOf(LevelCollection level) => (GamePassTypeEnum)level.CopyConfig.LevelPassType switch
    {
        GamePassTypeEnum.E_Coin => Icons.OfCoin(level.WorldId),
        GamePassTypeEnum.E_Dish => Icon("Common_Icon_Target_Dish_1"),
        GamePassTypeEnum.E_Happy => Icon("Common_Icon_Target_Happy_1"),
        GamePassTypeEnum.E_ComboCoin => Icons.OfComboCoin(level.WorldId),
        _ => null,
    };

    /// <summary>What the goal counts, as a word that follows its number.</summary>
    public static string GoalWordOf(LevelCollection level) =>
        LocalizationManager.Instance.GetLocalizedString((GamePassTypeEnum)level.CopyConfig.LevelPassType switch
        {
            GamePassTypeEnum.E_Dish => "&key.UI_reward_dishes",
            GamePassTypeEnum.E_Happy => "&key.UI_reward_likes",
            GamePassTypeEnum.E_ComboCoin => "&key.UI_reward_combocoins",
            _ => "&key.UI_reward_coins",
        });

    /// <summary>A glimpse of a restaurant, for the head of a window.</summary>
    public static Sprite? StripOf(int mapId) =>
        ResourcesManager.Instance.GetSpriteVariant("CookingAtlas", $"Cooking_Texture_ExtraLevel_{mapId}");

    /// <summary>"Serve 11 dishes".</summary>
    public static string GoalTextOf(CopyConfig level) => (GamePassTypeEnum)level.LevelPassType switch
    {
        GamePassTypeEnum.E_Coin => "&key.UI_target_goal_coins",
        GamePassTypeEnum.E_Dish => "&key.UI_target_goal_dishes",
        GamePassTypeEnum.E_Happy => "&key.UI_target_goal_likes",
        GamePassTypeEnum.E_ComboCoin => "&key.UI_target_goal_combocoins",
        _ => null,
    } is { } key ? LocalizationManager.Instance.GetLocalizedStringWithFormat(key, Utils.FormatNumber(level.LevelPassValue)) : "";

    /// <summary>"Burn nothing"; empty where everything is allowed.</summary>
    public static string LimitTextOf(CopyConfig level) => (GameFailedTypeEnum)level.LevelFailType switch
    {
        GameFailedTypeEnum.E_Drop => "&key.UI_target_goal_no_throw_away",
        GameFailedTypeEnum.E_Burnt => "&key.UI_target_goal_no_burn",
        GameFailedTypeEnum.E_Leave => "&key.UI_target_goal_no_customer_leave",
        GameFailedTypeEnum.E_All => "&key.UI_target_goal_no_slip",
        _ => null,
    } is { } key ? LocalizationManager.Instance.GetLocalizedString(key) : "";

    /// <summary>Names the slip that has ended a level; null when there was none.</summary>
    public static string? CauseOf(LevelCollection level) =>
        Array.Find(limits, limit => limit.Type == level.LevelResult.TriggeredFailedType).Cause is { } key
            ? LocalizationManager.Instance.GetLocalizedString(key)
            : null;

    /// <summary>
    /// Shows the sign of the one thing that must not happen. A level that forbids everything shows the group's own sign.
    /// </summary>
    /// <param name="prefix">With what the names of the signs begin.</param>
    public static void ShowLimit(Node group, CopyConfig level, string prefix = "")
    {
        group.Active = level.LevelFailType != (int)GameFailedTypeEnum.E_None;
        foreach (var (type, name, _) in limits)
            group.Part(prefix + name).Active = level.LevelFailType == (int)type;
    }

    static Sprite? Icon(string name) => ResourcesManager.Instance.GetSpriteVariant("CommonIconsAtlas", name);
}
