namespace Dwellory;

/// <summary>The kitchen of a restaurant while it is improved. Who leaves it comes home to the restaurant's next level.</summary>
public sealed class SceneFsmUpgradeShop : FsmState<SceneFsm>
{
    const string Music = "bgm_upgrade/bgm_upgrade";

    public override void Enter(object[] objs)
    {
        var map = ((EnterUpgradeShopParm)objs[0]).MapId;
        UIManager.Instance.OpenWindow<UpgradeCookerController>($"Map{map}/UpgradeCooker", "Maps")?.InitWindow(map);
        AudioManager.PlayMusic(Music);
    }

    public override void Exit()
    {
        UIManager.Instance.ClearAllWindows();
        GameMain.App.WorldMgr.AutoOpenCookingStart = true;
        GameMain.App.WorldGuideMgr.GuideExecuteActions = null;
    }

    /// <summary>Goes home behind the curtains.</summary>
    /// <param name="closed">Runs while nobody sees it, before the scene changes.</param>
    public static void Leave(int mapId, Action closed) => LevelExit.ToWorld(closed: () =>
    {
        GameMain.App.WorldMgr.StartMapId = mapId;
        closed();
    });
}
