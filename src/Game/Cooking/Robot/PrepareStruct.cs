namespace Dwellory;

/// <summary>Something that the robot can cook: what goes in, what comes of it, and what to tap for that.</summary>
public sealed class PrepareStruct
{
    /// <summary>The raw food; for a machine that needs none the same as <see cref="Output"/>.</summary>
    public required int Input { get; init; }

    /// <summary>What must lie on the plate before the output, such as a bun; 0 for nothing.</summary>
    public int Box { get; init; }

    public required int Output { get; init; }
    public required BaseComponent FoodComponent { get; init; }
    public BaseComponent? BoxComponent { get; init; }
}
