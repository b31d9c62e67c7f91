/*
 * Enters the home world and leaves it again: coming from a level first stores that level's id and
 * result, and leaving completes tweens and clears windows before the world itself goes.
 */
namespace Dwellory;

/// <summary>The player is at home: all ways begin and end here.</summary>
public sealed class SceneFsmWorld : FsmState<SceneFsm>
{
    public override void Enter(object[] objs)
    {
        if (objs is [SceneWorldPara last, ..])
        {
            GameStaticMemberManager.Instance.LastLevelId = last.LastLevelId;
            GameStaticMemberManager.Instance.LastSuccessed = last.LastLevelSuccess;
        }
        GameMain.App.WorldMgr.EnterWorld(DecorationManager.HomeWorld);
    }

    public override void Exit()
    {
        Tween.CompleteAll();
        UIManager.Instance.ClearAllWindows();
        GameMain.App.WorldMgr.ExitWorld();
    }
}
