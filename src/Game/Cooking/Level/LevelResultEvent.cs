namespace Dwellory;

/// <summary>The player is home again after a cooking level.</summary>
public sealed class LevelResultEvent(int levelId, bool success) : BaseEvent("LEVEL_RESULT")
{
    public int LevelId { get; } = levelId;
    public bool Success { get; } = success;
}
