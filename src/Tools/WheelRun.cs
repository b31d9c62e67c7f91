using System.Numerics;

namespace Dwellory.Tools;

/// <summary>Plays the wheel, visits and steals with real clicks, for tools and tests. It needs a <see cref="LocalServer"/>.</summary>
static class WheelRun
{
    public const string SpinButton = "SpinGroup/SpinButton";

    /// <summary>From here on the wheel has every kind of slot.</summary>
    const int AppleCart = 3101670;

    static SpinModule Module => SpinModule.Instance;
    static SceneType Scene => SceneFsm.mInstance.GetCurrSceneType();

    /// <summary>The wheel shows, nothing covers it, and it waits for the player.</summary>
    public static bool IsIdle =>
        UISpinController.Shown is { IsSpinning: false, CanCloseSpin: true, TakesTaps: true }
            && !UIRoot.Instance.mUILoadingRoot.Active;

    /// <summary>Builds a home that has come far enough, and opens its wheel.</summary>
    /// <param name="homeLevel">Decides the highest bet.</param>
    public static UISpinController Open(int homeLevel = 10)
    {
        HomeMap.BuildUpTo(AppleCart);
        UserDataMoudule.Instance.HomeLevel = homeLevel;
        GameRun.PlayUntil(static () => !UIRoot.Instance.mUILoadingRoot.Active && Module.PrepareCheckBuildingPointIdList is not null);
        HomeMap.TakeRewards();
        GameRun.Play(10);
        GameNetConnection.Instance.RequestSyncBagData(isForce: true);
        GameNetConnection.Instance.RequestSpinList(static _ => UIManager.Instance.OpenWindow<UISpinController>(), waitLoading: false);
        GameRun.PlayUntil(static () => IsIdle, "The wheel doesn't open");
        GameRun.Play(50);
        return UISpinController.Shown!;
    }

    /// <summary>Taps the button for a spin whose prize the server is asked for, and plays until the answer is there.</summary>
    public static void Spin(SpinType wish)
    {
        Module.m_DebugSpinType = (int)wish;
        GameRun.Tap(SpinButton);
        GameRun.PlayUntil(static () => Module.m_SpinResult >= 0, "The spin gets no result");
        Module.m_DebugSpinType = -1;
    }

    /// <summary>Wins a visit or a steal and plays until the player can act there.</summary>
    public static void Travel(SpinType trip)
    {
        Spin(trip);
        GameRun.PlayUntil(static () => NextTap() is not null, "The other home doesn't show");
    }

    public static void Hold(float seconds)
    {
        var point = Aim.At(SpinButton) ?? throw new InvalidOperationException("The spin button can't be reached.");
        Pointer.Push(new InputEvent(InputKind.Down, Position: point));
        GameRun.Play((int)(seconds / GameRun.FrameSeconds));
        Pointer.Push(new InputEvent(InputKind.Up, Position: point));
        GameRun.Play(1);
    }

    /// <summary>Plays, and in another home taps whatever waits for a tap.</summary>
    public static void PlayUntil(Func<bool> isSo) => GameRun.PlayUntil(() =>
    {
        if (isSo())
            return true;
        if (Time.Frame % 20 == 0 && NextTap() is { } point)
            Pointer.Tap(point);
        return false;
    }, $"The wheel is stuck in the scene {Scene}");

    /// <summary>Where a guest would tap now.</summary>
    public static Vector2? NextTap() => Scene switch
    {
        SceneType.Visit => Aim.At("ButtonGroup/ConfirmButton") ?? Aim.At("UIVisitGetBox/BlackAlpha")
            ?? UIRoot.Instance.mWorldUIRoot.GetAllInTree<UIVisitRewardPointController>(hidden: false)
                .Select(static point => Aim.At(point.Part("RewaedPointButton"))).FirstOrDefault(static place => place is not null),
        SceneType.Steal => Aim.At("ButtonGroup/ConfirmButton") ?? (HomeMap.Map.IsPauseTouch ? null : TreeCrown()),
        _ => null,
    };

    static Vector2 TreeCrown() =>
        HomeMap.Point(ConstDefine.BUILDING_POINT_FRIEND_TREE).CurrentBuilding!.CollectTipTransform!.LocalToScreen(default);
}
