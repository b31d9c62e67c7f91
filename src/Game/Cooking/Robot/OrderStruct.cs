namespace Dwellory;

/// <summary>What a customer still waits for, as the robot notes it.</summary>
public sealed class OrderStruct
{
    public List<int> Foods { get; set; } = [];
    public Customer Customer { get; set; } = null!;
}
