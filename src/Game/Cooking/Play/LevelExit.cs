namespace Dwellory;

/// <summary>The ways out of a level, behind the curtains.</summary>
static class LevelExit
{
    /// <param name="parameter">From which level the player comes, where the home wants to know it.</param>
    public static void ToWorld(SceneWorldPara? parameter = null) => Leave(new() { m_NextSceneType = SceneType.World }, parameter);

    public static void ToKitchenShop(int mapId) =>
        Leave(new() { m_NextSceneType = SceneType.UpgradeShop, m_Parm1 = mapId }, new EnterUpgradeShopParm { MapId = mapId });

    static void Leave(CurtainsLoadingParm parm, object? parameter)
    {
        parm.m_IsNextSceneResPreloaded = true;
        UIRoot.Instance.ShowCookingLoading(parm, () => SceneFsm.mInstance.ChangeScene(parm.m_NextSceneType, parameter is null ? [] : [parameter]), null);
    }
}
