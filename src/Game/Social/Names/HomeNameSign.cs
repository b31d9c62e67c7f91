namespace Dwellory;

/// <summary>Writes on the name sign whose home is shown: the player's, or the neighbour's during a visit or a steal.</summary>
sealed class HomeNameSign : Component
{
    static string Name => SceneFsm.mInstance.GetCurrSceneType() switch
    {
        SceneType.Visit => VisitFriendMoudule.Instance.m_PlayerInfo.FacebookName,
        SceneType.Steal => StealModule.Instance.m_StealPlayerInfo.FacebookName,
        _ => StorageManager.Instance.GetStorage<StorageCommon>().FacebookName,
    };

    /// <summary>Gives a building its writing, if it has a place for one.</summary>
    public static void AddTo(Node building) => building.Find("Picture/HomeName")?.GetOrAdd<HomeNameSign>();

    protected override void OnCreated() => this.Follow(() =>
        this.Part<Label>("").SetName(Name != "" ? Name : LocalizationManager.Instance.GetLocalizedString("&key.map_home_no_name")));
}
