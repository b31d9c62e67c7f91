namespace Dwellory;

/// <summary>There is no login screen yet: the player is logged in and goes home, with or without a server.</summary>
public sealed class SceneFsmLogin : FsmState<SceneFsm>
{
    public override void Enter(object[] objs)
    {
        GameMain.App.InitStorage();
        AccountManager.Instance.Login(_ =>
        {
            GameMain.App.InitSocket();
            SceneFsm.mInstance.ChangeScene(SceneType.World);
        });
    }
}
