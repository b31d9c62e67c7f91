namespace Dwellory.Content.Tables;

/// <summary>A line of a restaurant's table [food].</summary>
sealed record Food(TextRow Line)
{
    public int Id { get; } = Line.Number("id");
    public string Kind { get; } = Line.Text("kind");
    public List<int> Parts { get; } = Line.Numbers("made of");
    public int From { get; } = Line.Number("from");
    public string Letter { get; } = Line.Text("letter");
    public string Name => Line.Text("name");

    public bool IsWish => Kind is "dish" or "baked" or "drink";

    /// <summary>It is put together on a plate.</summary>
    public bool IsOnPlate => Kind is "dish" or "begun" or "unbaked";

    /// <summary>It shows on a plate as a part of others.</summary>
    public bool IsPart => Kind is "cooked" or "ladled" or "base" or "topping";

    /// <summary>Its machine makes it out of nothing.</summary>
    public bool NeedsNoInput => Kind is "drink" or "ladled";

    /// <summary>The node of a kitchen's pictures that shows a part.</summary>
    public string Node => IsPart ? $"Food{Id}" : "";
}

/// <summary>The foods of one restaurant and what they have to do with each other.</summary>
sealed class Menu(int map, TableSources sources)
{
    public List<Food> Foods { get; } = [.. sources.Rows($"food {map}").Select(row => new Food(row))];

    public Food Find(int id, TextRow line) =>
        Foods.Find(food => food.Id == id) ?? throw line.Wrong($"There is no food {id}.", $"Correct it, or add it to [food {map}].");

    /// <summary>The parts that one sees in a dish. A baked one has those with which it went into the oven.</summary>
    public List<int> IngredientsOf(Food food) =>
        food.IsOnPlate ? food.Parts : food.Kind == "baked" ? Find(food.Parts.FirstOrDefault(), food.Line).Parts : [];

    /// <summary>What a machine makes of a food, and what is left when that waits too long.</summary>
    public (Food Done, Food? Burnt) Cook(Food supply)
    {
        if (supply.NeedsNoInput)
            return (supply, null);
        var done = After(supply, supply.Kind == "unbaked" ? "baked" : "cooked");
        return (done, After(done, "burnt"));
    }

    Food After(Food food, string kind) =>
        Foods.Find(other => other.Kind == kind && other.Parts.Contains(food.Id))
        ?? throw food.Line.Wrong(
            $"Nothing says what \"{food.Name}\" becomes when it is {kind}.", $"Add a {kind} food that is made of {food.Id}.");

    /// <summary>The dishes that are put together on a plate: all, or those of the picture that its line names under "for".</summary>
    public List<Food> DishesOn(TextRow plate)
    {
        var picture = plate.Optional("for");
        var dishes = Foods.FindAll(food => food.IsOnPlate && (picture == "" || food.Line.Text("picture") == picture));
        return dishes.Count > 0 ? dishes : throw plate.Wrong("No dish belongs on this plate.", "Name the picture of a dish under \"for\".");
    }

    /// <summary>All parts of some dishes, in the order in which they are drawn over each other.</summary>
    public List<Food> PartsOf(IEnumerable<Food> dishes) => Foods.FindAll(part => dishes.Any(dish => IngredientsOf(dish).Contains(part.Id)));
}
