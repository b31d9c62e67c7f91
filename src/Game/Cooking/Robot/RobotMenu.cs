namespace Dwellory;

/// <summary>
/// What the auto-player knows of a kitchen: how each food comes about there, and how many of them the kitchen has room for.
/// </summary>
sealed class RobotMenu
{
    readonly DeskController desk;
    readonly MapConfigSet tables;
    readonly Dictionary<int, int> inputs = [];

    public RobotMenu(LevelCollection level)
    {
        (desk, tables) = (level.DeskCtr, level.MapConfigSet);
        foreach (var recipe in tables.FormulaConfigs)
            if (WayOf(recipe) is { } way)
                Ways.Add(way);
        foreach (var way in Ways)
        {
            Room[way.Input] = RoomFor(way);
            inputs[way.Output] = way.Input;
            foreach (var food in tables.FoodConfigs)
                if (way.Box == 0 ? food.Ingredients is [var first, ..] && first == way.Output : food.Ingredients.Count >= 2 && food.Ingredients.Contains(way.Box))
                    inputs[food.Id] = way.Input;
        }
    }

    /// <summary>The ways to begin a food, in the order of the recipes.</summary>
    public List<PrepareStruct> Ways { get; } = [];

    /// <summary>How many more of each raw food may be put to work now.</summary>
    public Dictionary<int, int> Room { get; } = [];

    /// <summary>The way by which a dish begins.</summary>
    public PrepareStruct? WayTo(int foodId) => inputs.TryGetValue(foodId, out var input) ? Ways.Find(way => way.Input == input) : null;

    /// <summary>A food has left the kitchen: there is room for the next.</summary>
    public void MakeRoom(int foodId)
    {
        if (inputs.TryGetValue(foodId, out var input))
            Room[input]++;
    }

    PrepareStruct? WayOf(FormulaConfig recipe)
    {
        if (recipe.Ingredients.Count > 2 || FoodHelper.Instance.CheckIsFoodScorched(tables.GetFoodConfigByFoodId(recipe.OutPut)))
            return null;
        var input = recipe.Ingredients.Count > 0 ? recipe.Ingredients[0] : recipe.OutPut;
        if (input == recipe.OutPut)
            return MachineFor(recipe) is { } machine ? new PrepareStruct { Input = input, Output = input, FoodComponent = machine } : null;
        if (PlaceOf(input) is not { } place)
            return null;
        // Some foods are served in a container that must stand there first, such as a bun.
        var inBox = tables.FoodConfigs.Find(food => food.Ingredients is [_, var second] && second == recipe.OutPut);
        if (inBox is null)
            return new PrepareStruct { Input = input, Output = recipe.OutPut, FoodComponent = place };
        return PlaceOf(inBox.Ingredients[0]) is { } box
            ? new PrepareStruct { Input = input, Box = inBox.Ingredients[0], Output = inBox.Id, FoodComponent = place, BoxComponent = box }
            : null;
    }

    CookComponent? MachineFor(FormulaConfig recipe) => desk.CookComponents.Find(machine =>
        machine is { IsUnlock: true, CookRegionConfig.AutoStart: 0 } && machine.CookRegionConfig.PhaseFormulaId1 == recipe.Id &&
        machine.CookRegionConfig.SupplyMaterial == recipe.OutPut);

    /// <summary>The open place that holds a food.</summary>
    public FoodComponent? PlaceOf(int foodId) => desk.FoodComponents.Find(place => place.IsUnlock && place.FoodRegionConfig.SupplyMaterial == foodId);

    int RoomFor(PrepareStruct way) => PlaceOf(way.Output) is not null
        ? 1
        : desk.PlateComponents.Count(plate => plate.IsUnlock && plate.PlateRegionConfig.SupplyMaterials.Contains(way.Box != 0 ? way.Box : way.Output));
}
