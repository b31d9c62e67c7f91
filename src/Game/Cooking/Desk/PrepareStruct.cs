namespace Dwellory;

/// <summary>One step of the auto-player: a food goes into a container, and something new comes of it.</summary>
public sealed class PrepareStruct
{
    public int Input { get; set; }
    public int Box { get; set; }
    public int Output { get; set; }

    /// <summary>What holds the food.</summary>
    public BaseComponent? FoodComponent { get; set; }

    /// <summary>What holds the container.</summary>
    public BaseComponent? BoxComponent { get; set; }
}
