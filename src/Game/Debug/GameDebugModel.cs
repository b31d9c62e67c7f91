namespace Dwellory;

/// <summary>What the makers' tools act on while a level runs.</summary>
public sealed class GameDebugModel : Manager<GameDebugModel>
{
    public LevelCollection? LevelCollection { get; set; }
}
