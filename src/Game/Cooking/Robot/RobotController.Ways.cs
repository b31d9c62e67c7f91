namespace Dwellory;

/// <summary>What the robot can cook in this kitchen, and how much of it at a time.</summary>
public sealed partial class RobotController
{
    readonly List<PrepareStruct> foodsToPrepare = [];

    /// <summary>How often each input may still be started before something is served.</summary>
    readonly Dictionary<int, int> prepareLimits = [];

    /// <summary>The input from which each cooked food and each dish comes.</summary>
    readonly Dictionary<int, int> prepareOutputMap = [];

    void FindFoodsToPrepare()
    {
        foreach (var recipe in Tables.FormulaConfigs)
        {
            if (recipe.Ingredients.Count > 2 || FoodHelper.Instance.CheckIsFoodScorched(Tables.GetFoodConfigByFoodId(recipe.OutPut)))
                continue;
            var input = recipe.Ingredients.FirstOrDefault(recipe.OutPut);
            // A container is no way of its own: it is laid out with the food that goes into it.
            if ((input == recipe.OutPut ? WayOfMachine(recipe) : WayOfFood(input, recipe.OutPut)) is { } way
                && !foodsToPrepare.Exists(known => known.Input == input || known.Box == input))
                foodsToPrepare.Add(way);
        }
    }

    /// <summary>A machine that needs no food, but a tap.</summary>
    PrepareStruct? WayOfMachine(FormulaConfig recipe) =>
        Tables.CookRegionConfigs.Find(row => row.PhaseFormulaId1 == recipe.Id && row.SupplyMaterial == recipe.OutPut)
            is { AutoStart: 0 } row
        && Desk.GetAreaById(row.AreaId) is CookComponent { IsUnlock: true } machine
            ? new PrepareStruct { Input = recipe.OutPut, Output = PlainDishOf(recipe.OutPut), FoodComponent = machine }
            : null;

    PrepareStruct? WayOfFood(int input, int output)
    {
        if (Desk.FindSupply(input) is not { } place)
            return null;
        var plain = Desk.FindSupply(output) is null ? PlainDishOf(output) : output;
        // Where a machine lays the containers out, there is no place to tap for them.
        return Tables.FoodConfigs.Find(food => food.Ingredients is [_, var second] && second == output)
            is { Ingredients: [var box, _] } dish
            ? new PrepareStruct { Input = input, Box = box, Output = dish.Id, FoodComponent = place, BoxComponent = Desk.FindSupply(box) }
            : new PrepareStruct { Input = input, Output = plain, FoodComponent = place };
    }

    /// <summary>What a food is called when it lies alone on a plate.</summary>
    int PlainDishOf(int food) =>
        Tables.FoodConfigs.Find(dish => dish is { FormulaId: > 0, Ingredients: [var part] } && part == food)?.Id ?? food;

    List<PlateComponent> PlatesOf(PrepareStruct way) => Desk.PlateComponents.FindAll(plate =>
        plate.IsUnlock && plate.PlateRegionConfig.SupplyMaterials.Contains(way.Box != 0 ? PlainDishOf(way.Box) : way.Output));

    List<int> PartsOf(int food) => Tables.GetFoodConfigByFoodId(food)?.Ingredients ?? [];

    void FindLimits()
    {
        foreach (var way in foodsToPrepare)
            prepareLimits[way.Input] = Desk.FindSupply(way.Output) is not null ? 1 : PlatesOf(way).Count;
    }

    void FindOutputs()
    {
        foreach (var way in foodsToPrepare)
        {
            prepareOutputMap[way.Output] = way.Input;
            if (Desk.FindSupply(way.Output) is null && PartsOf(way.Output) is [var first, ..])
                foreach (var dish in Tables.FoodConfigs.Where(dish => dish.Ingredients.FirstOrDefault() == first))
                    prepareOutputMap[dish.Id] = way.Input;
        }
    }

    /// <summary>A food has left the kitchen: there is room to make another one, and what that is made of.</summary>
    void AllowOneMore(int food)
    {
        if (!prepareOutputMap.TryGetValue(food, out var input))
            return;
        prepareLimits[input]++;
        if (input != food)
            AllowOneMore(input);
    }

    /// <summary>Trays are filled when one is empty. Plates that two kinds of dish share are only filled to order.</summary>
    bool HasRoom(PrepareStruct way)
    {
        if (Desk.FindSupply(way.Output) is not null)
            return Desk.IsLackLimitFood(way.Output) && !Desk.CookComponents.Exists(machine => IsMaking(machine, way.Output));
        var plates = PlatesOf(way);
        return !foodsToPrepare.Exists(other => other != way && PlatesOf(other).Exists(plates.Contains))
            || plates.Count - prepareLimits[way.Input] <
                orderFoods.Sum(wanted => prepareOutputMap.GetValueOrDefault(wanted.Key) == way.Input ? wanted.Value : 0);
    }

    static bool IsMaking(CookComponent machine, int food) => machine.IsUnlock && !machine.IsIdle() && machine.Output == food;
}
