namespace Dwellory;

/// <summary>The ways into a cooking level.</summary>
public sealed partial class WorldManager
{
    /// <summary>The level whose start window was opened last.</summary>
    public WorldMoudule.CookLevel? m_CurrCookLevel { get; private set; }

    /// <summary>Opens the start window of a restaurant's next level.</summary>
    /// <param name="autoSelectBoostId">A boost to choose ahead; -1 for none.</param>
    public void OpenStartUIWithMapId(int mapId, int autoSelectBoostId) =>
        OpenStartUIWithLevelId(UserDataMoudule.Instance.GetNextLevelId(mapId), autoSelectBoostId);

    /// <summary>Opens the start window of the newest restaurant's next level.</summary>
    public void OpenNextStartUI() => OpenStartUIWithMapId(UserDataMoudule.Instance.GetMaxUnlockMapId(), -1);

    public void OpenStartUIWithLevelId(int levelId, int autoSelectBoostId)
    {
        StartCollection.Instance.Init(levelId, null);
        m_CurrCookLevel = new(StartCollection.Instance.CopyConfig, EActivityType.NONE, autoSelectBoostId);
        UIManager.Instance.OpenWindow<CookingLevelStartUIController>()?.SetData(m_CurrCookLevel);
    }

    /// <summary>Opens the start window of a level of the restaurant event.</summary>
    /// <param name="givenFoodlvs">The upgrade level of each food, where the event fixes them.</param>
    public void OpenActivityStartUIWithLevelId(int levelId, Dictionary<int, int>? givenFoodlvs)
    {
        StartCollection.Instance.Init(levelId, givenFoodlvs);
        m_CurrCookLevel = new(StartCollection.Instance.CopyConfig, EActivityType.OPS_EVENT_TYPE_EXTERNAL_RESTAURANT, -1);
        UIManager.Instance.OpenWindow<UIActivityRestaurantStartUIController>()?.SetData(m_CurrCookLevel);
    }

    public bool IsLevelStartUIOpened() => UIManager.Instance.GetOpenWindow<CookingLevelStartUIController>() is not null;
}
