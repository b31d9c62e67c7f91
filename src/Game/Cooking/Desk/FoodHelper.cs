namespace Dwellory;

/// <summary>The rules of foods that all of the kitchen shares: what can be done with one, its level and its price.</summary>
public sealed partial class FoodHelper : Manager<FoodHelper>
{
    // The letters of a food's type.
    const char Raw = 'b', Mergeable = 'c', Burnt = 'd', Dish = 'e', Ready = 'f';

    /// <summary>Whether it goes on a machine.</summary>
    public bool CheckIfCanProcess(FoodConfig? food) => Is(food, Raw);

    /// <summary>Whether it joins others on a plate.</summary>
    public bool CheckIfCanMerge(FoodConfig? food) => Is(food, Mergeable);

    public bool CheckIsFoodScorched(FoodConfig? food) => Is(food, Burnt);

    /// <summary>Whether a customer can get it from a plate or a machine.</summary>
    public bool CheckIfCanProvide(FoodConfig? food) => food is { Servable: 1 } && (Is(food, Dish) || Is(food, Ready));

    /// <summary>Whether it waits in a place of its own until a customer gets it.</summary>
    public bool CheckIsOrderFood(FoodConfig? food) => food is { Servable: 1 } && Is(food, Ready);

    static bool Is(FoodConfig? food, char letter) => food is not null && food.Type.Contains(letter);

    public bool CheckFoodUnlock(LevelCollection levelCollection, int foodId) =>
        CheckFoodUnlock(levelCollection.MapConfigSet, levelCollection.LevelId, foodId);

    public bool CheckFoodUnlock(MapConfigSet mapConfigSet, int levelId, int foodId) =>
        mapConfigSet.GetFoodConfigByFoodId(foodId) is { } food && levelId >= food.UnlockLevel;

    /// <summary>A food's upgrade level; -1 while it is locked.</summary>
    /// <param name="expected">
    /// Asks for the level that a player has by then, in place of this player's own. It is that of the item which has the food as
    /// its first, or -1 without one.
    /// </param>
    public int GetFoodLevel(LevelCollection levelCollection, int foodId, bool expected = false) =>
        GetFoodLevel(levelCollection.MapConfigSet, levelCollection.LevelId, foodId, levelCollection.FoodLevels, expected);

    /// <inheritdoc cref="GetFoodLevel(LevelCollection, int, bool)"/>
    public int GetFoodLevel(MapConfigSet mapConfigSet, int levelId, int foodId, Dictionary<int, int> foodLevels, bool expected)
    {
        if (!CheckFoodUnlock(mapConfigSet, levelId, foodId))
            return -1;
        if (!expected)
            return foodLevels.GetValueOrDefault(foodId);

        return mapConfigSet.UpgradeConfigs
            .Where(upgrade => upgrade.UnlockLevelId <= levelId && upgrade.FoodIds is [var first, ..] && first == foodId)
            .Select(static upgrade => upgrade.Level)
            .DefaultIfEmpty(-1).Max();
    }

    public int GetFoodPrice(LevelCollection levelCollection, int foodId, bool expected = false) =>
        GetFoodPrice(levelCollection.MapConfigSet, levelCollection.LevelId, foodId, levelCollection.FoodLevels, expected);

    /// <summary>What a customer pays for a food: for a dish that is the price of its parts.</summary>
    public int GetFoodPrice(MapConfigSet mapConfigSet, int levelId, int foodId, Dictionary<int, int> foodLevels, bool expected)
    {
        if (mapConfigSet.GetFoodConfigByFoodId(foodId) is not { } food)
            return 0;
        if (food.Ingredients.Count > 0 && food.FormulaId > 0)
        {
            var recipe = mapConfigSet.GetFormulaConfigById(food.FormulaId);
            return food.Ingredients.Sum(part => PriceOf(part) * WeightOf(recipe, part));
        }
        if (food.Ingredients.Count > 0 && food.Price.Count == 0)
            return mapConfigSet.FormulaConfigs.Find(recipe => recipe.OutPut == foodId) is { Ingredients: [var source, ..] }
                ? PriceOf(source)
                : 0;

        var level = GetFoodLevel(mapConfigSet, levelId, foodId, foodLevels, expected);
        return level >= 0 && level < food.Price.Count ? food.Price[level] : 0;

        int PriceOf(int part) => GetFoodPrice(mapConfigSet, levelId, part, foodLevels, expected);
    }

    static int WeightOf(FormulaConfig? recipe, int part)
    {
        var place = recipe?.Ingredients.IndexOf(part) ?? -1;
        return place >= 0 && place < recipe!.PriceWeights.Count ? recipe.PriceWeights[place] : 1;
    }

    /// <summary>Parts with a higher priority go on first: a part may come when all that outrank it are there.</summary>
    public bool CheckIfCanInsertChildFood(FormulaConfig? formula, List<int> currentChildren, int child)
    {
        var place = formula?.Ingredients.LastIndexOf(child) ?? -1;
        if (place < 0)
            return false;
        for (var i = 0; i < formula!.Priority.Count; i++)
            if (formula.Priority[i] > formula.Priority[place] && !currentChildren.Contains(formula.Ingredients[i]))
                return false;
        return true;
    }

    public void PlayFoodSound(LevelCollection levelCollection, int foodId)
    {
        if (levelCollection.MapConfigSet.GetFoodConfigByFoodId(foodId) is { Audio: not "" } food)
            AudioManager.PlayInTurn(food.Audio);
    }
}
