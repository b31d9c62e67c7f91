namespace Dwellory;

/// <summary>Many levels in a short time. There is no such event yet.</summary>
public sealed class LevelRushActivityModel : Manager<LevelRushActivityModel>
{
    public enum MainUIEntryMode { Non, MainStartUI, ActivityStartUI, GameOverUI }

    public bool IsActivityOpened() => false;

    public void CompleteLevel() { }
}

/// <summary>How far the rush has come, on the windows before and after a level.</summary>
public sealed class LevelRushFloatingObjectController : Component
{
    /// <summary>Shows what the level just won has added.</summary>
    public bool IsLevelComplete { get; set; }

    public void SetData(LevelRushActivityModel.MainUIEntryMode entryMode, int levelId) { }
}
