namespace Dwellory;

/// <summary>Something that a customer still waits for, and the plate on which the auto-player makes it.</summary>
sealed class RobotWish(Customer customer, FoodConfig food)
{
    public Customer Customer { get; } = customer;
    public FoodConfig Food { get; } = food;
    public PlateComponent? Plate { get; set; }

    /// <summary>The parts that are not on the plate yet.</summary>
    public List<int> Missing { get; set; } = food.Ingredients;

    /// <summary>The oven in which it bakes already.</summary>
    public CookComponent? Oven { get; set; }

    /// <summary>It has a plate, or an empty one is kept for it.</summary>
    public bool HasRoom { get; set; }

    /// <summary>How to cook the part that it lacks and that is not on its way yet.</summary>
    public PrepareStruct? ToCook { get; set; }

    /// <summary>Its part is on a machine, from which it must go on a plate.</summary>
    public bool IsCooking { get; set; }

    /// <summary>All its parts are on the plate.</summary>
    public bool IsReady => Plate is not null && Missing.Count == 0;
}
