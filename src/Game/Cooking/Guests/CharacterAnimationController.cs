namespace Dwellory;

/// <summary>Moves the figure of a guest.</summary>
public sealed class CharacterAnimationController : Component;
