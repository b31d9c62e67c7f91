/*
 * Holds one restaurant's tables and answers questions about its foods, recipes and machines.
 * InitConfigs fills the lists from a single text; while that text is missing or empty, the lists
 * are empty and the lookups find null. Loading has an order: foods come before machines, because
 * merging the machine rows looks up ingredients, and recipes and machines come before the set of
 * foods that burn. CanBurn answers from that set and then goes down through a food's ingredients.
 */
namespace Dwellory.Tables;

/// <summary>All tables of one restaurant.</summary>
public sealed class MapConfigSet(GameTables tables)
{
    /// <summary>
    /// Worked out at the end of InitConfigs, so that CanBurn need not go through machines and
    /// recipes each time. It holds only what comes straight off a machine. If 7 is in it, food 20
    /// with Ingredients [3, 7] can burn too, found by recursion; a food that lists itself is
    /// skipped there, or the search would not end.
    /// </summary>
    HashSet<int> burning = [];

    /// <summary>0 while the map has no readable file.</summary>
    public int MapId { get; private set; }
    public List<CopyConfig> CopyConfigs { get; private set; } = [];
    public List<FoodConfig> FoodConfigs { get; private set; } = [];
    public List<FoodGroupConfig> FoodGroupConfigs { get; private set; } = [];
    public List<DecorationConfig> DecorationConfigs { get; private set; } = [];
    public List<TimelineConfig> TimelineConfigs { get; private set; } = [];
    public List<PlateRegionConfig> PlateRegionConfigs { get; private set; } = [];
    public List<FoodRegionConfig> FoodRegionConfigs { get; private set; } = [];
    public List<CookRegionConfig> CookRegionConfigs { get; private set; } = [];
    public List<UnlockRegionConfig> UnlockRegionConfigs { get; private set; } = [];
    public List<FormulaConfig> FormulaConfigs { get; private set; } = [];
    public List<UpgradeConfig> UpgradeConfigs { get; private set; } = [];
    public List<ActivityUpgradeConfig> ActivityUpgradeConfigs { get; private set; } = [];

    public static string PathOf(int mapId) => $"Configs/Map{mapId}Config/mapconfigs";

    public void InitConfigs(int mapId)
    {
        var text = tables.Texts.Read(PathOf(mapId));
        // Null and empty text both end the loading before anything is set; only the message for
        // null names the map.
        if (string.IsNullOrEmpty(text))
        {
            TableLog.Error(text == null ? $"Load map config {mapId} error!" : "Load map config error!");
            return;
        }

        using var file = TableFile.OfBundle(PathOf(mapId), text);
        MapId = mapId;
        CopyConfigs = file.Rows<CopyConfig>(ConfigConst.C_LevelTableName);
        // A level row that names no map takes the number that LevelIds works out from its id.
        foreach (var level in CopyConfigs.Where(l => l.MapId == ""))
            level.MapId = LevelIds.MapOf(level.LevelId).ToString();
        FoodConfigs = file.Rows<FoodConfig>(ConfigConst.C_FoodTableName);
        FoodGroupConfigs = file.Rows<FoodGroupConfig>(ConfigConst.C_FoodGroupTableName);
        DecorationConfigs = file.Rows<DecorationConfig>(ConfigConst.C_DecorationTableName);
        TimelineConfigs = file.Rows<TimelineConfig>(ConfigConst.C_TimelineTableName);
        PlateRegionConfigs = file.Rows<PlateRegionConfig>(ConfigConst.C_TrayRegionTableName);
        FoodRegionConfigs = file.Rows<FoodRegionConfig>(ConfigConst.C_DishRegionTableName);
        UnlockRegionConfigs = file.Rows<UnlockRegionConfig>(ConfigConst.C_UnlockRegionTableName);
        FormulaConfigs = file.Rows<FormulaConfig>(ConfigConst.C_FormulaTableName);
        // OrderBy is stable, so rows with the same ShowPriority keep the order of the file.
        UpgradeConfigs = [.. file.Rows<UpgradeConfig>(ConfigConst.C_UpgradeTableName).OrderBy(u => u.ShowPriority)];
        // FoodConfigs must be filled by now: IngredientsOf searches it, and with no foods each
        // machine would get an empty IngredientsList.
        CookRegionConfigs = ParseCookRegionConfigs(file.Rows<CookRegionConfig>(ConfigConst.C_CookRegionTableName));
        ActivityUpgradeConfigs = file.Rows<ActivityUpgradeConfig>(ConfigConst.C_ActivityUpgradeTableName);
        // Burning is a lazy query that runs here, while it is spread into the set, so it needs the
        // finished machines and FormulaConfigs.
        burning = [.. Burning()];
    }

    /// <summary>
    /// Makes one row for each machine out of one for each thing that it cooks. The first row gives times, sounds and nodes.
    /// </summary>
    public List<CookRegionConfig> ParseCookRegionConfigs(List<CookRegionConfig> rows)
    {
        List<CookRegionConfig> machines = [];
        foreach (var row in rows)
        {
            // The first row of an area becomes the machine and is changed in place, so parsing the
            // same row objects again would add to their lists twice. Two rows of area 5 with
            // SupplyMaterial 11 and 12 give one machine with SupplyMaterialList [11, 12].
            var machine = machines.Find(m => m.AreaId == row.AreaId);
            if (machine == null)
                machines.Add(machine = row);
            else
                machine.IsCombinedFoodCook = true;

            // The three lists stay in step: an index stands for the same row in each. Burning
            // pairs the two recipe lists by it.
            machine.SupplyMaterialList.Add(row.SupplyMaterial);
            machine.PhaseFormulaId1_List.Add(row.PhaseFormulaId1);
            machine.PhaseFormulaId2_List.Add(row.PhaseFormulaId2);
        }

        // Waits until all rows are merged. If food 11 has the parts [1, 2] and food 12 has [2, 3],
        // a machine for both gets [1, 2, 3].
        foreach (var machine in machines)
            machine.IngredientsList = [.. machine.SupplyMaterialList.SelectMany(IngredientsOf).Distinct()];
        return machines;
    }

    /// <summary>
    /// Goes one level down only. A food without parts counts as its own ingredient, and an unknown
    /// id adds nothing.
    /// </summary>
    IEnumerable<int> IngredientsOf(int foodId) => GetFoodConfigByFoodId(foodId) switch
    {
        null => [],
        { Ingredients.Count: 0 } => [foodId],
        var food => food.Ingredients,
    };

    public CopyConfig? GetCopyConfig(int levelId) => CopyConfigs.Find(l => l.LevelId == levelId);
    public TimelineConfig? GetTimeLineConfigByLvId(int levelId) => TimelineConfigs.Find(t => t.LevelId == levelId);
    public FoodConfig? GetFoodConfigByFoodId(int foodId) => FoodConfigs.Find(f => f.Id == foodId);
    public FormulaConfig? GetFormulaConfigById(int formulaId) => FormulaConfigs.Find(f => f.Id == formulaId);
    public CookRegionConfig? GetAreaConfig(int areaId) => CookRegionConfigs.Find(c => c.AreaId == areaId);
    public UnlockRegionConfig? GetUnlockRegionConfigByAreaId(int areaId) => UnlockRegionConfigs.Find(u => u.Id == areaId);
    public UpgradeConfig? GetUpgradeConfig(int itemId, int level) => UpgradeConfigs.Find(u => u.Id == itemId && u.Level == level);

    /// <summary>Whether something can burn while a food is made.</summary>
    public bool CanBurn(int foodId) => burning.Contains(foodId)
        || GetFoodConfigByFoodId(foodId)?.Ingredients.Exists(part => part != foodId && CanBurn(part)) == true;

    /// <summary>What comes off a machine and burns when it stays there.</summary>
    IEnumerable<int> Burning() =>
        from machine in CookRegionConfigs
        from recipes in machine.PhaseFormulaId1_List.Zip(machine.PhaseFormulaId2_List)
        where recipes.Second > 0
        select GetFormulaConfigById(recipes.First)?.OutPut ?? 0;

    /// <summary>The foods that show on a plate as parts of others.</summary>
    public List<FoodConfig> GetChildrenFoodConfigs() => FoodConfigs.FindAll(f => f.FoodHungPoint != "");

    /// <summary>The foods that this one is a part of.</summary>
    public List<FoodConfig> GetParentFoodConfigsByChildId(int foodId) => FoodConfigs.FindAll(f => f.Ingredients.Contains(foodId));
}
