/*
 * Fills the goal signs and the strip of dishes in the window shown before a level. FindTargets
 * runs from PrivateAwake and keeps the three sign nodes; Init then calls ShowTargets and
 * ShowDishes for each level that SetData hands over. Both the drawing and the tips read
 * m_CookLevel, so it has to be set before either is used.
 */
namespace Dwellory;

/// <summary>What the level wants and forbids.</summary>
public partial class CookingLevelStartUIController
{
    // Side by side, three signs need the room that one or two have to spare.
    static readonly float[] crowdedWidths = [216, 300, 152];
    /// <summary>
    /// Used as soon as one of the three signs is hidden: two at 342 take 684, close to the crowded
    /// row of 216 + 300 + 152 = 668.
    /// </summary>
    const float RoomyWidth = 342;

    Node Target1Tr = null!, Target2Tr = null!, Target3Tr = null!;

    void FindTargets()
    {
        const string Target = Panel + "MiddleBG/Target/Target";
        (Target1Tr, Target2Tr, Target3Tr) = (this.Part(Target + "1"), this.Part(Target + "2"), this.Part(Target + "3"));
        // The tips fetch their text at the tap, because no level is known yet when the buttons are
        // bound.
        this.Bind(Target + "1", () => ShowTip(LevelSigns.GoalTextOf(m_CookLevel.m_LevelCfg), Target1Tr));
        this.Bind(Target + "2", () => ShowTip(LimitText, Target2Tr));
        this.Bind(Target + "3", () => ShowTip(LocalizationManager.Instance.GetLocalizedString("&key.UI_target_goal_times"), Target3Tr));
    }

    string LimitText => LevelSigns.LimitTextOf(m_CookLevel.m_LevelCfg);

    /// <summary>Stands what this level's customers will order on the strip; of too many, the newest.</summary>
    void ShowDishes()
    {
        const int room = 7;
        var (strip, level) = (this.Part(Panel + "UIBG/Dishes"), new LevelCollection(LevelId, [], m_CookLevel.ActivityType, []));
        // Init runs again for another level, whose dishes would otherwise join the old ones.
        strip.DestroyChildren();
        // Ids are sorted upwards and the last seven kept, so ids 1 to 9 leave 3 to 9. A dish
        // without a config or clone is skipped and not replaced by a lower id.
        foreach (var id in level.TimelineConfig.Infos.SelectMany(static customer => customer.Foods).Distinct().Order().TakeLast(room))
            if (level.MapConfigSet.GetFoodConfigByFoodId(id) is { } food
                && GameItemPool.Instance.GetOrderFoodClone(level, strip, food) is { } dish)
            {
                FoodHelper.Instance.InitFoodNode(level, id, dish);
                dish.Active = true;
            }
    }

    void ShowTargets()
    {
        var level = StartCollection.Instance.CopyConfig;
        Target1Tr.Part<LocalizeTextLabel>("Text").SetText(level.LevelPassValue);
        SetPassNode(Target1Tr, (LevelPassType)level.LevelPassType);
        SetFailedNode(Target2Tr, level);
        SetGlobalLimitNode(Target3Tr, level.TimeOut);

        Node[] signs = [Target1Tr, Target2Tr, Target3Tr];
        // Has to come after the setters above, since they decide which signs are active.
        var isCrowded = signs.All(static sign => sign.Active);
        for (var i = 0; i < signs.Length; i++)
            signs[i].WithRect().Width = isCrowded ? crowdedWidths[i] : RoomyWidth;
    }

    void SetPassNode(Node node, LevelPassType type)
    {
        // The enum's names double as the names of child nodes, so a new LevelPassType needs a
        // child called the same.
        foreach (var kind in Enum.GetValues<LevelPassType>())
            node.Part(kind.ToString()).Active = kind == type;
        var world = Config.Worlds.GetWorldId(MapId);
        if (type == LevelPassType.Coin)
            node.Part<Image>("Coin").Sprite = Icons.OfCoin(world);
        else if (type == LevelPassType.Combocoins)
            node.Part<Image>("Combocoins").Sprite = Icons.OfComboCoin(world);
    }

    void SetFailedNode(Node node, CopyConfig level)
    {
        LevelSigns.ShowLimit(node, level);
        // All three slips need the room of the heading, too.
        var isAll = m_CookLevel.TheFailedType == FailedType.All;
        node.Part("Label").Active = !isAll;
        node.Part("Text").WithRect().Height = isAll ? 62 : 36;
        node.Part<LocalizeTextLabel>("Text")
            .SetText(isAll ? LocalizationManager.Instance.GetLocalizedString("&key.UI_limit_all") : LimitText);
    }

    static void SetGlobalLimitNode(Node node, int seconds)
    {
        // Zero or less means no time limit, and hiding this sign gives the others the roomy width.
        node.Active = seconds > 0;
        node.Part<LocalizeTextLabel>("Text").SetText(seconds);
    }

    static void ShowTip(string text, Node at) =>
        UIManager.Instance.OpenWindow<TipTextBubbleController>()?.ShowTipMsg(text, at, 0, 0);
}
