namespace Dwellory;

/// <summary>The apple tree as the server knows it: its levels, and what hangs on it.</summary>
public sealed class FriendTreeModule : ModuleBase
{
    Dictionary<int, DecorationBuildingLevelConfig> _levelDict = [];

    static StorageCook Cook => StorageManager.Instance.GetStorage<StorageCook>();

    public int MaxLevel { get; private set; }
    public int FriendTreeCoinsNum { get => Cook.FriendTreeCoins; set => Cook.FriendTreeCoins = value; }

    public bool IsUnlock() => UserDataMoudule.Instance.GetResourceAmount(ConstDefine.RESOURCE_TAG_FRIENDTREE_UNLOCK) > 0;

    public DecorationBuildingLevelConfig? GetBuildingLevelConfig(int level) => _levelDict.GetValueOrDefault(level);

    public void InitServerConfig(IEnumerable<SGetInit.Types.ServerConfig.Types.FriendTokenLevel> rows) => SetLevels(rows.Select(row => new DecorationBuildingLevelConfig
    {
        Level = (int)row.Level,
        ProduceId = (int)row.ProduceId,
        Limit = (int)row.Limit,
        RefillTime = (int)row.RefillTime,
        RefillAmount = (int)row.RefillAmount,
        PriceId = (int)row.PriceId,
        Price = (int)row.Price,
    }));

    /// <summary>Goes by the game's own table while there is no server.</summary>
    public void InitFakeConfig() => SetLevels(Config.Decoration.FriendTreeLevelList);

    /// <summary>Shows the apples anew.</summary>
    public void RefreshFriendTreeCoins() { }

    void SetLevels(IEnumerable<DecorationBuildingLevelConfig> rows)
    {
        _levelDict = [];
        foreach (var row in rows)
            _levelDict[row.Level] = row;
        MaxLevel = Math.Max(MaxLevel, _levelDict.Keys.DefaultIfEmpty().Max());
    }
}

/// <summary>Something about the apple tree has changed.</summary>
public sealed class FriendTreeNoticeEvent() : BaseEvent("UPDATE_FRIEND_TREE_NOTICE");
