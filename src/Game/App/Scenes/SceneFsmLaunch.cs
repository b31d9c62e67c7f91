namespace Dwellory;

/// <summary>The launch screen stands; its own chain brings the game to the login.</summary>
public sealed class SceneFsmLaunch : FsmState<SceneFsm>
{
    Node? screen;

    public override void Enter(object[] objs)
    {
        // The screen's own texts come before any bundle.
        Config.Locales.LoadBakLocale();
        screen = BuiltInResources.Load<Template>("Export/UI/UILaunch/UILaunch")?.Create(UIRoot.Instance.mRoot)
            ?? UIRoot.Instance.mRoot.AddChild("UILaunch");
        screen.Add<LaunchLoading>();
    }

    /// <summary>Lets the screen stand for a moment over the next one.</summary>
    [NotUsed]
    public async Task DelayDestroyLaunchObj()
    {
        await Wait.Seconds(0.5);
        Exit();
    }

    public override void Exit()
    {
        screen?.Destroy();
        screen = null;
    }
}
