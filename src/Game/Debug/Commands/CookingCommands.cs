/*
 * Builds the debug commands for restaurants: passing and playing levels, setting kitchen items and
 * the timeline tier, and switching test modes. Levels and items are written through
 * UserDataMoudule, while playing a level goes through the loading curtains and a scene change.
 * Number, Found and Require end a command quietly on bad input, so the checks stand before the
 * writes.
 */
using static Dwellory.CommandInput;

namespace Dwellory;

static class CookingCommands
{
    const int HighestTier = 8;

    /// <summary>
    /// The input is searched for each digit, so order and repetition don't matter: "31" and "1331"
    /// both give E_SupperCook and E_DoubleProfit. Other characters are ignored.
    /// </summary>
    static readonly (char Digit, BoostTypeEnum Boost)[] BoostDigits =
    [
        ('1', BoostTypeEnum.E_SupperCook),
        ('2', BoostTypeEnum.E_InstantCook),
        ('3', BoostTypeEnum.E_DoubleProfit),
        ('4', BoostTypeEnum.E_AutoServe),
    ];

    static UserDataMoudule Player => UserDataMoudule.Instance;

    public static Comand PassLevel => new("Pass a level\n(map, level id)", Needs.Both, Closes: false, input =>
    {
        Require(Config.Maps.MapConfigDict.ContainsKey(input.X));
        // A number alone is meant as a level of that map; stored as it is, it would name a level of no map.
        var levelId = input.Y < LevelIds.PerMap ? LevelIds.Of(input.X, input.Y) : input.Y;
        // A full id has to belong to the map in the first field; otherwise the level would be
        // stored as passed under the wrong restaurant.
        Require(LevelIds.MapOf(levelId) == input.X);
        Player.PassLevel(input.X, levelId);
    });

    /// <summary>Each digit of the second input takes a boost along.</summary>
    public static Comand JumpToLevel => new("Play a level\n(map@no, 1234)", Needs.First | Needs.World, Closes: false, input =>
    {
        var level = new EnterGameParm
        {
            LevelID = input.LevelId,
            BoostIds = [.. BoostDigits.Where(row => input.Second.Contains(row.Digit)).Select(row => row.Boost)],
            loadingParm = new CurtainsLoadingParm { m_NextSceneType = SceneType.Game, m_Parm1 = LevelIds.MapOf(input.LevelId) },
        };
        // The scene changes only in the callback of the loading curtains, and the second-chance
        // counter is reset just before, so that the new level starts from 0.
        UIRoot.Instance.ShowCookingLoading(level.loadingParm, () =>
        {
            GameStaticMemberManager.Instance.SecondChanceBoostTime = 0;
            SceneFsm.mInstance.ChangeScene(SceneType.Game, level);
        }, null);
    });

    /// <summary>Without an item all of the map's are set. Level 0 takes an item away.</summary>
    public static Comand SetItemLevels => new("Set kitchen items\n(map@item, level 1-3)", Needs.Both, Closes: false, input =>
    {
        var parts = input.First.Split('@');
        // Typed levels start at 1, stored ones at 0: "5@12" with 3 sets item 12 of map 5 to level
        // 2, and a typed 0 becomes -1, an item the player doesn't have. "5" alone leaves itemId 0,
        // which selects all items.
        var (mapId, itemId, level) = (Number(parts[0]), parts.Length == 2 ? Number(parts[1]) : 0, input.Y - 1);
        var rows = Found(Config.Maps.MapConfigDict.GetValueOrDefault(mapId)).UpgradeConfigs;
        // An item has a row per level, so the row count limits the level: with 3 rows, a typed 5
        // becomes 4 and is cut to 2.
        foreach (var (id, levels) in rows.CountBy(row => row.Id).Where(item => itemId == 0 || item.Key == itemId))
            Player.SetUpgradeItemLevel(mapId, id, Math.Min(level, levels - 1));
    });

    public static Comand SetTimelineTier => new("Set the timeline tier\n(map, tier 1-8)", Needs.Both, Closes: false, input =>
    {
        // A map without a timeline state is passed over. The tier is kept within 1 to 8, so 0
        // becomes 1 and 12 becomes 8.
        if (Player.StorageCook.Timeline.States.TryGetValue(input.X, out var state))
            state.PlayerTier = Math.Clamp(input.Y, 1, HighestTier);
    });

    /// <summary>
    /// The assignment flips the flag and yields its new value, so the message names the mode that
    /// holds from now on.
    /// </summary>
    public static Comand ToggleUpgradeDebug => new("Upgrade shop debug mode", Needs.Nothing, Closes: false, _ =>
        ToolCommands.Say((DebugMoudule.Instance.IsOnUpgradeDebug ^= true) ? "Enter Upgrade Debug Mode" : "Exit Upgrade Debug Mode"));

    /// <summary>It goes on until the program ends.</summary>
    public static Comand AutoPlay => new("Play level after level", Needs.Nothing, Closes: false, _ =>
    {
        GameMain.App.WorldMgr.AutoLevel = true;
        // The start window opens only if the home window is there; otherwise just the flag is set.
        UIManager.Instance.GetOpenWindow<UIWorldMainController>()?.OpenStartUI(-1);
    });

    public static Comand ShowNewRestaurant => new("New restaurant\n(map)", Needs.World, Closes: true, input =>
    {
        // MaybeX doesn't throw, so an empty field or an unknown map opens nothing, yet the panel
        // still closes.
        if (input.MaybeX is { } mapId && Config.Worlds.GetWorldMapConfig(mapId) is { } row)
            UIManager.Instance.OpenWindow<NewRestaurantController>()?.SetData(row, null);
    });
}
