namespace Dwellory;

/// <summary>The guests of a level.</summary>
public sealed class CustomerManager
{
    /// <summary>The guest who gets a finished food, and the place in his order; null when nobody waits for it.</summary>
    public TorvikTuple<Customer, int>? GetMatchOrderByFoodId(int foodId) => null;
}
