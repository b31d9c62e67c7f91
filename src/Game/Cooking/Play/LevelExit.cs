namespace Dwellory;

/// <summary>The ways home and to the kitchen shop, behind the curtains.</summary>
static class LevelExit
{
    /// <param name="parameter">From which level the player comes, where the home wants to know it.</param>
    /// <param name="closed">Runs while nobody sees it, before the scene changes.</param>
    public static void ToWorld(SceneWorldPara? parameter = null, Action? closed = null) =>
        Leave(new() { m_NextSceneType = SceneType.World }, parameter, closed);

    public static void ToKitchenShop(int mapId, Action? closed = null) =>
        Leave(new() { m_NextSceneType = SceneType.UpgradeShop, m_Parm1 = mapId }, new EnterUpgradeShopParm { MapId = mapId }, closed);

    static void Leave(CurtainsLoadingParm parm, object? parameter, Action? closed)
    {
        parm.m_IsNextSceneResPreloaded = true;
        UIRoot.Instance.ShowCookingLoading(parm, () =>
        {
            closed?.Invoke();
            SceneFsm.mInstance.ChangeScene(parm.m_NextSceneType, parameter is null ? [] : [parameter]);
        }, null);
    }
}
