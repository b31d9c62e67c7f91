namespace Dwellory;

/// <summary>There is no login screen yet: the player goes straight home.</summary>
public sealed class SceneFsmLogin : FsmState<SceneFsm>
{
    public override void Enter(object[] objs)
    {
        GameMain.App.InitStorage();
        Stage.Post(() => SceneFsm.mInstance.ChangeScene(SceneType.World));
    }
}
