namespace Dwellory;

/// <summary>The player is at home: all ways begin and end here.</summary>
public sealed class SceneFsmWorld : FsmState<SceneFsm>
{
    const int HomeWorld = 1;

    public override void Enter(object[] objs)
    {
        if (objs is [SceneWorldPara last, ..])
        {
            GameStaticMemberManager.Instance.LastLevelId = last.LastLevelId;
            GameStaticMemberManager.Instance.LastSuccessed = last.LastLevelSuccess;
        }
        GameMain.App.WorldMgr.EnterWorld(HomeWorld);
    }

    public override void Exit()
    {
        Tween.CompleteAll();
        UIManager.Instance.ClearAllWindows();
        GameMain.App.WorldMgr.ExitWorld();
    }
}
