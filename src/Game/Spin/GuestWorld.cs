namespace Dwellory;

/// <summary>Another player's home, shown on the player's own map.</summary>
static class GuestWorld
{
    public static DecorationManager Map => GameMain.App.DecorationMgr;

    /// <summary>The home in a map that the server has sent; null when it holds none.</summary>
    public static StorageCookWorld? Read(string json) =>
        GameMain.App.ClientHelper.ParseWorldFromJson(json)?.GetValueOrDefault(DecorationManager.HomeWorld);

    public static DecorationWorld Show(StorageCookWorld home)
    {
        Map.EnableUpdate = true;
        Map.RefreshWorld(DecorationManager.HomeWorld, home, fromLogin: false);
        Map.CurrentWorld!.PinchMap?.ForceClearMoveLockCount();
        return Map.CurrentWorld;
    }

    /// <summary>Closes the hedge, and goes home behind it.</summary>
    public static void Leave(Action? atHome = null)
    {
        Map.EnableUpdate = false;
        UIRoot.Instance.ShowVisitOrStealLoading(() =>
        {
            SceneFsm.mInstance.ChangeScene(SceneType.World);
            atHome?.Invoke();
        }, null);
    }
}

/// <summary>A scene in another player's home.</summary>
public abstract class SceneFsmGuestWorld : FsmState<SceneFsm>
{
    protected abstract void EnterWorld();
    protected abstract void Left();

    public override void Enter(object[] objs)
    {
        EnterWorld();
        AudioManager.PlayMusic("bgm_visit/bgm_visit");
    }

    public override void Exit()
    {
        Tween.CompleteAll();
        UIManager.Instance.ClearAllWindows();
        Left();
    }
}

public sealed class SceneFsmFriendWorld : SceneFsmGuestWorld
{
    protected override void EnterWorld() => GameMain.App.VisitMgr.EnterWorld();
    protected override void Left() => GameMain.App.VisitMgr.Clean();
}

public sealed class SceneFsmStealWorld : SceneFsmGuestWorld
{
    protected override void EnterWorld() => GameMain.App.StealMgr.EnterWorld();
    protected override void Left() => GameMain.App.StealMgr.Clean();
}
