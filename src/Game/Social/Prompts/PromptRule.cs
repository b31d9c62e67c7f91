namespace Dwellory;

/// <summary>What the rules of the popups have in common. An obstacle is the reason why a window must not open, or null.</summary>
static class PromptRule
{
    public static string? ObstacleAfterWin(int unlockLevel) =>
        GameMain.App.StoryMgr.IsRunning ? "a story runs"
        : !GameMain.App.WorldMgr.WasLastLevelWon ? "the last level was not won"
        : !UserDataMoudule.Instance.IsLevelUnlocked(unlockLevel) ? "its level is locked"
        : null;

    public static bool Allows(string prompt, string? obstacle)
    {
        DebugUtil.Log("{0}: {1}", prompt, obstacle ?? "due");
        return obstacle is null;
    }
}
