namespace Dwellory;

/// <summary>The ways into a cooking level.</summary>
public sealed partial class WorldManager
{
    /// <summary>The level whose start window was opened last.</summary>
    public WorldMoudule.CookLevel? m_CurrCookLevel { get; private set; }

    /// <summary>Opens the start window of a restaurant's next level.</summary>
    /// <param name="autoSelectBoostId">A helper to choose ahead; -1 for none.</param>
    public void OpenStartUIWithMapId(int mapId, int autoSelectBoostId) =>
        OpenStartUIWithLevelId(UserDataMoudule.Instance.GetNextLevelId(mapId), autoSelectBoostId);

    public void OpenStartUIWithLevelId(int levelId, int autoSelectBoostId)
    {
        StartCollection.Instance.Init(levelId, null);
        m_CurrCookLevel = new(StartCollection.Instance.CopyConfig, EActivityType.NONE, autoSelectBoostId);
        UIManager.Instance.OpenWindow<CookingLevelStartUIController>()?.SetData(m_CurrCookLevel);
    }
}
