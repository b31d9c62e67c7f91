namespace Dwellory.Tools;

/// <summary>What a sensible person does in the calm before a rush, when nobody waits for anything that isn't cooking.</summary>
sealed partial class KitchenPlanner
{
    /// <summary>False for somebody whom each rush surprises.</summary>
    public static bool CooksAhead { get; set; } = true;

    // Dishes that are put together on a plate, each as often as the level's customers wish for it. The start window shows them.
    readonly List<FoodConfig> menu;

    // Plates that no wish needs, and in a level with rushes the food on machines and trays that is left over.
    List<PlateComponent> sparePlates = [];
    List<int> spareFoods = [];

    bool HasRushes => level.CopyConfig.PromptLocation.Count > 0;

    bool IsRushAhead
    {
        get
        {
            var queue = level.CustomerMgr.GetLeftCustomerCount() - level.CustomerMgr.GetCustomerCountOnScreen();
            return level.CopyConfig.PromptLocation.LastOrDefault(-1) >= level.TimelineConfig.Infos.Count - queue;
        }
    }

    /// <summary>Brings what was cooked ahead to a spare plate before it burns.</summary>
    bool LayOut() => spareFoods.Exists(food => FindMachine(food) is { } machine && IsSpare(food) && Tap(machine));

    /// <summary>Whether a part would land on a plate that no wish needs.</summary>
    bool IsSpare(int part) => PlateFor(part) is { } plate && sparePlates.Contains(plate);

    /// <summary>Lays on the spare plates what the dishes begin with, and fills the trays.</summary>
    bool CookAhead()
    {
        if (!CooksAhead || !IsRushAhead)
            return false;
        List<int> coming = [.. spareFoods];
        var laid = sparePlates.Select(static plate => plate.CurrentFoodId).Where(static food => food > 0)
            .Select(food => Tables.GetFoodConfigByFoodId(food)!.Ingredients[0]).ToList();
        foreach (var plate in sparePlates.OrderBy(static plate => plate.CurrentFoodId == 0))
        {
            if (NextPart(plate, laid) is not (> 0 and var part))
                continue;
            if (FindSource(part) is { } source && IsSpare(part))
                return Tap(source);
            if (plate.CurrentFoodId == 0)
                laid.Add(part);
            if (!coming.Remove(part) && Begin(way => way.Output == part))
                return true;
        }
        return Begin(way => Desk.IsLackLimitFood(way.Output) && !spareFoods.Contains(way.Output));
    }

    bool Begin(Predicate<PrepareStruct> isMeant) =>
        foodsToPrepare.Find(way => way.Input != way.Output && isMeant(way) && way.FoodComponent.Precheck_OnBtnClick()) is { } way
            && Tap(way.FoodComponent);

    /// <summary>
    /// The part that all dishes have which the plate can still become; 0 when it depends on the customer. An empty plate gets
    /// what begins most dishes, and not what lies on all the others already.
    /// </summary>
    int NextPart(PlateComponent plate, List<int> laid)
    {
        if (plate.CurrentFoodId == 0)
            return menu.Select(static dish => dish.Ingredients[0]).Where(first => IsFor(plate, first)).GroupBy(static first => first)
                .OrderByDescending(first => first.Count() / (1f + laid.Count(food => food == first.Key))).FirstOrDefault()?.Key ?? 0;
        var missing = menu.Select(dish => MissingOn(plate, dish)).OfType<List<int>>().ToList();
        return missing.Count > 0 ? missing[0].Find(part => missing.TrueForAll(parts => parts.Contains(part))) : 0;
    }
}
