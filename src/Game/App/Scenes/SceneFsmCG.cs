namespace Dwellory;

/// <summary>The opening film plays; when it stops, the world begins.</summary>
public sealed class SceneFsmCG : FsmState<SceneFsm>
{
    public override void Enter(object[] objs) =>
        GameMain.App.CGVideoMgr.SetVideoCallback(() => { }, () => SceneFsm.mInstance.ChangeScene(SceneType.World));
}
