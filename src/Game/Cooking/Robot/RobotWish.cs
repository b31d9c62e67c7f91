namespace Dwellory;

/// <summary>Something that a guest still waits for, and the plate on which the auto-player makes it.</summary>
sealed class RobotWish(Customer customer, FoodConfig food)
{
    public Customer Customer { get; } = customer;
    public FoodConfig Food { get; } = food;
    public PlateComponent? Plate { get; set; }

    /// <summary>The parts that are not on the plate yet.</summary>
    public List<int> Missing { get; set; } = food.Ingredients;

    /// <summary>It only has to be served.</summary>
    public bool IsReady => Plate is not null && Missing.Count == 0;
}
