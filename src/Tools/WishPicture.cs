namespace Dwellory.Tools;

/// <summary>Draws dishes as customers wish for them, without a customer.</summary>
static class WishPicture
{
    /// <summary>A part of a dish has a point in its picture, but is no wish.</summary>
    public static bool IsWish(FoodConfig food) => food.OrderPrefab != "" && (food.Ingredients.Count > 0 || food.OrderHungPoint == "");

    /// <summary>A dish as customers wish for it, with all that is on it at one level.</summary>
    public static Node Draw(int map, MapConfigSet kitchen, FoodConfig food, int level)
    {
        var cell = new Node($"{food.Id} level {level}");
        var dish = Template.Create($"Maps/Map{map}/{food.OrderPrefab}", cell);
        dish.Find("Checked")!.Active = false;
        var parts = food.Ingredients.Select(id => kitchen.GetFoodConfigByFoodId(id)!.OrderHungPoint).ToList();
        var scale = dish.Find("Scale")!;
        foreach (var part in scale.Children)
            part.Active = parts.Count == 0 ? part.Name == $"Level{level}" : parts.Contains(part.Name);
        foreach (var look in scale.Children.SelectMany(part => part.Children))
            look.Active = look.Name == $"Level{level}";
        return cell;
    }
}
