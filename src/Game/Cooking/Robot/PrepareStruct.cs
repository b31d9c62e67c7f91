namespace Dwellory;

/// <summary>Something that the auto-player can cook: a raw food, what comes of it, and where the raw food is taken from.</summary>
public sealed class PrepareStruct
{
    public required int Input { get; init; }
    public required int Output { get; init; }
    public required BaseComponent FoodComponent { get; init; }
}
