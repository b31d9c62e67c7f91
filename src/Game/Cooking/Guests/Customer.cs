namespace Dwellory;

/// <summary>One guest.</summary>
public sealed class Customer
{
    public OrderFrameController OrderController { get; set; } = null!;

    /// <summary>A served food has landed on a wish.</summary>
    public void ProvideFood(int foodId, int foodIndex) { }
}
