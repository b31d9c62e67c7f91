using System.Numerics;

namespace Dwellory;

/// <summary>Another player's home, shown on the player's own map.</summary>
static class GuestWorld
{
    public static DecorationManager Map => GameMain.App.DecorationMgr;

    /// <summary>The home in a map that the server has sent; null when it holds none.</summary>
    public static StorageCookWorld? Read(string json) =>
        FriendHome.Parse(json)?.GetValueOrDefault(DecorationManager.HomeWorld);

    public static DecorationWorld Show(StorageCookWorld home)
    {
        Map.EnableUpdate = true;
        Map.RefreshWorld(DecorationManager.HomeWorld, home, fromLogin: false);
        Map.CurrentWorld!.PinchMap?.ForceClearMoveLockCount();
        return Map.CurrentWorld;
    }

    /// <summary>On a nearly square screen the cards over the home are smaller.</summary>
    public static void FitTablet(UIWindow window, params ReadOnlySpan<string> groups)
    {
        if (!DeviceHelper.IsTablet)
            return;
        foreach (var group in groups)
            window.Part(group).SetScale(0.8f);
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
    const float SecondsAstray = 4, NearEnough = 1; // the latter in world units

    (Vector2 Position, float Scale)? firstView;
    double touchedAt;

    protected abstract void EnterWorld();
    protected abstract void Left();

    public override void Enter(object[] objs)
    {
        firstView = null;
        EnterWorld();
        AudioManager.PlayMusic("bgm_visit/bgm_visit");
    }

    /// <summary>
    /// A visitor may look around, but there is no way out of here but by digging or stealing: the view comes back by itself.
    /// </summary>
    public override void Update(float elapsed)
    {
        if (GuestWorld.Map.CurrentWorld?.PinchMap is not { InFocus: false } camera)
            return;
        var view = (Position: GuestWorld.Map.GetCamera().Node.WorldPosition.AsVector2(), Scale: camera.CurrentCameraScale);
        if (Pointer.IsDown || Pointer.Wheel != 0)
            (firstView, touchedAt) = (firstView ?? view, Time.RealNow);
        else if (firstView is var (position, scale) && Time.RealNow > touchedAt + SecondsAstray)
        {
            firstView = null;
            if (Vector2.Distance(view.Position, position) > NearEnough || view.Scale < scale)
                camera.FocusPosition(position, scale, null);
        }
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
