/*
 * Checks which part may go on a dish next, given the parts already there and each part's priority
 * in the recipe.
 */
namespace Game.Tests.Cooking;

public sealed class RecipeTests
{
    /// <summary>Parts of a higher priority go on first.</summary>
    [Theory]
    [InlineData(4, "", false)]
    [InlineData(4, "1 2 3", true)]
    [InlineData(2, "", false)]
    [InlineData(3, "1", true)]
    [InlineData(1, "", true)]
    [InlineData(5, "1 2 3 4", false)]
    public void The_order_of_a_recipe(int part, string onTheDish, bool mayCome)
    {
        // Part 1 comes first and 4 last; 3 may come before 2 because both have priority 2. Part 5
        // isn't in the recipe and is refused.
        var recipe = new FormulaConfig { Ingredients = [1, 2, 3, 4], Priority = [3, 2, 2, 1] };
        // Without RemoveEmptyEntries an empty dish would yield one empty string, on which
        // int.Parse throws.
        var there = onTheDish.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse).ToList();
        Assert.Equal(mayCome, new FoodHelper().CheckIfCanInsertChildFood(recipe, there, part));
    }
}
