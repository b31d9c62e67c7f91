namespace Dwellory;

/// <summary>The player logs in. The login window brings the game on from here.</summary>
public sealed class SceneFsmLogin : FsmState<SceneFsm>
{
    public override void Enter(object[] objs) => UIManager.Instance.OpenWindow<UILoginController>();
}
