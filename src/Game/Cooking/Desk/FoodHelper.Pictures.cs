using System.Numerics;

namespace Dwellory;

/// <summary>How foods are drawn in wishes, in flight and on plates: a dish shows the node of each of its parts.</summary>
public sealed partial class FoodHelper
{
    /// <summary>A copy of a food that will fly, still hidden.</summary>
    public Node GenerateFlyFoodNodeFromPool(LevelCollection levelCollection, int foodId, Vector3 worldPos)
    {
        var food = levelCollection.MapConfigSet.GetFoodConfigByFoodId(foodId);
        var copy = GameItemPool.Instance.GetFlyFoodClone(food?.OrderPrefab ?? "")
            ?? throw new InvalidOperationException(
                $"The food {foodId} has no picture that could fly: give it one in the kitchen's tables.");
        copy.WorldPosition = worldPos;
        InitFoodNode(levelCollection, foodId, copy);
        return copy;
    }

    /// <summary>Lets the picture of a wish show one food.</summary>
    public void InitFoodNode(LevelCollection levelCollection, int foodId, Node sourceTs)
    {
        sourceTs.Find("Checked")?.Active = false;
        if (sourceTs.Find("Scale") is not { } scale || levelCollection.MapConfigSet.GetFoodConfigByFoodId(foodId) is not { } food)
            return;
        scale.Active = true;
        if (food.Ingredients.Count == 0)
            LevelNodes.Show(scale, GetFoodLevel(levelCollection, foodId));
        else
            DrawDish(levelCollection, food, scale, static part => part.OrderHungPoint,
                root => RefreshStaticSprites(levelCollection, foodId, root));
    }

    /// <summary>The plate or board below a dish looks like the plates of the kitchen that hold it.</summary>
    public void RefreshStaticSprites(LevelCollection levelCollection, int foodId, Node staticSpritesRoot) =>
        RefreshStaticSprites(levelCollection, levelCollection.MapConfigSet.PlateRegionConfigs.Find(plate =>
            plate.SupplyMaterials.Contains(foodId)), staticSpritesRoot);

    internal void RefreshStaticSprites(LevelCollection levelCollection, PlateRegionConfig? plate, Node root)
    {
        root.Active = true;
        if (plate?.StaticSpritesBindFood >= 1)
            LevelNodes.Show(root, GetFoodLevel(levelCollection, plate.StaticSpritesBindFood));
        else if (plate?.StaticSpritesBindArea >= 1)
            LevelNodes.Show(root, GameHelper.Instance.GetAreaLevel(levelCollection, plate.StaticSpritesBindArea));
    }

    /// <summary>Shows a dish by its parts; null clears the picture.</summary>
    /// <param name="pointOf">Names the nodes of a part, joined by ",".</param>
    internal void DrawDish(LevelCollection levelCollection, FoodConfig? dish, Node scale, Func<FoodConfig, string> pointOf,
        Action<Node> refreshStatic)
    {
        scale.Active = true;
        foreach (var child in scale.Children)
            if (IsStatic(child))
                refreshStatic(child);
            else
            {
                child.Active = child.Name == "layout";
                if (child.Active)
                    HideChildren(child);
            }

        var foods = levelCollection.MapConfigSet;
        HashSet<string> shown = [];
        foreach (var id in dish?.Ingredients ?? [])
            if (foods.GetFoodConfigByFoodId(id) is { } part && part.OrderPrefab == dish!.OrderPrefab)
                foreach (var name in pointOf(part).Split(','))
                    if (name != "" && scale.Find(name) is { } point)
                    {
                        shown.Add(name);
                        point.Active = true;
                        HideChildren(point);
                        point.Find(LevelNameOf(levelCollection, part))?.Active = true;
                    }

        // What stands for a part that is missing, such as the closed bun.
        foreach (var child in scale.Children)
            if (!IsStatic(child) && !shown.Contains(child.Name)
                && foods.FoodConfigs.Find(food => pointOf(food) == child.Name) is { MutexHungPoint: not "" } missing
                && scale.Find(missing.MutexHungPoint) is { } stand)
            {
                stand.Active = true;
                LevelNodes.Show(stand, GetFoodLevel(levelCollection, missing.Id));
            }
    }

    /// <summary>"Level1", or "Level1_2" for a part whose look also depends on another food's level.</summary>
    internal string LevelNameOf(LevelCollection levelCollection, FoodConfig part) =>
        $"Level{GetFoodLevel(levelCollection, part.Id)}" +
        (part.FoodHungPointKeyFoodId >= 1 ? $"_{GetFoodLevel(levelCollection, part.FoodHungPointKeyFoodId)}" : "");

    static bool IsStatic(Node node) => node.Name.Contains("StaticSprites");

    static void HideChildren(Node node)
    {
        foreach (var child in node.Children)
            child.Active = false;
    }
}
