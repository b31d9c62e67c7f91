namespace Dwellory;

/// <summary>The game is always in one of these scenes; <see cref="Non"/> stands for "none yet".</summary>
public enum SceneType { Non, Launch, Login, CG, World, Game, UpgradeShop, Visit, Steal }
