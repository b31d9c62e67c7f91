namespace Dwellory;

/// <summary>The player is to give the home a name, or to decline.</summary>
public sealed record NamingDue : Due
{
    public override async Task Tell()
    {
        if (UIManager.Instance.OpenWindow<UiRenameController>() is { } window)
            await Wait.Until(() => !window.IsAlive);
    }

    public override void Settle() => GameMain.App.StoryMgr.KeepForResume(StoryTriggerType.RENAME_FINISHED, null);
}
