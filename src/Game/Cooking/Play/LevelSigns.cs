namespace Dwellory;

/// <summary>The signs for what a level wants and what it forbids, the same in all its windows.</summary>
static class LevelSigns
{
    static readonly (GameFailedTypeEnum Type, string Name)[] limits =
    [
        (GameFailedTypeEnum.E_Leave, "Angry"),
        (GameFailedTypeEnum.E_Burnt, "Scorch"),
        (GameFailedTypeEnum.E_Drop, "Throw"),
    ];

    public static Sprite? GoalOf(LevelCollection level) => (GamePassTypeEnum)level.CopyConfig.LevelPassType switch
    {
        GamePassTypeEnum.E_Coin => GameMain.App.ClientHelper.GetCoinSprite(level.WorldId),
        GamePassTypeEnum.E_Dish => Icon("Common_Icon_Target_Dish_1"),
        GamePassTypeEnum.E_Happy => Icon("Common_Icon_Target_Happy_1"),
        GamePassTypeEnum.E_ComboCoin => GameMain.App.ClientHelper.GetComboCoinSprite(level.WorldId),
        _ => null,
    };

    /// <summary>
    /// Shows the sign of the one thing that must not happen. A level that forbids everything shows the group's own sign.
    /// </summary>
    /// <param name="prefix">With what the names of the signs begin.</param>
    public static void ShowLimit(Node group, CopyConfig level, string prefix = "")
    {
        group.Active = level.LevelFailType != (int)GameFailedTypeEnum.E_None;
        foreach (var (type, name) in limits)
            group.Part(prefix + name).Active = level.LevelFailType == (int)type;
    }

    static Sprite? Icon(string name) => ResourcesManager.Instance.GetSpriteVariant("CommonIconsAtlas", name);
}
