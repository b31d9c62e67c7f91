/*
 * Holds the offers that can be bought for a time, one manager for each kind. The managers of
 * server offers supply only a row type, an error text and, where it differs, a table name; the
 * inherited InitConfigs parses each sending and swaps the rows in. The manager of the fail bundles
 * reads a shipped file through GameTables instead, at the first lookup, and keeps the rows for
 * later ones.
 */
namespace Dwellory.Tables;

public sealed class StoreDailySaleConfigManager()
    : OfferConfigManager<StoreDailySaleConfig>("StoreDailySaleConfigManager activity config error!")
{
    /// <summary>
    /// Hands out the current list itself. The next sending puts a new list in its place, so a
    /// reference kept from before still shows the old rows.
    /// </summary>
    public List<StoreDailySaleConfig> StoreDailySaleConfigs => Rows;
}

public sealed class HalloweenBundleConfigManager()
    : OfferConfigManager<HalloweenBundleConfig>("HalloweenBundleConfigManager activity config error!")
{
    public List<HalloweenBundleConfig> HalloweenBundleConfigs => Rows;
}

public sealed class LevelPropRushBundleConfigManager()
    : OfferConfigManager<LevelPropRushBundleConfig>("LevelPropRushBundleConfigManager activity config error!")
{
    public List<LevelPropRushBundleConfig> LevelPropRushBundleConfigs => Rows;
}

/// <summary>
/// Derives from ServerConfig directly because its rows are no OfferConfig, so there is no
/// FindConfig by shop item here.
/// </summary>
public sealed class NewYearBundleConfigManager()
    : ServerConfig<NewYearBundleConfig>(
        "NewYearBundleConfigManager::activity config error!", ConfigConst.C_NewYearBundleTableNmae, hasTexts: false)
{
    public List<NewYearBundleConfig> NewYearBundleConfigs => Rows;
}

/// <summary>The bundles for levels that were nearly won: a shipped file that is read when it is first asked for.</summary>
public sealed class MoreguestBundleConfigManager(GameTables tables)
{
    public const string Path = "Configs/BundleConfig/failbundle";

    /// <summary>
    /// Null until a file has been read; reading this property does not load it, only a lookup or
    /// InitConfigs does.
    /// </summary>
    public List<MoreguestBundleConfig>? configs { get; private set; }

    public void InitConfigs()
    {
        var text = tables.Texts.Read(Path);
        if (string.IsNullOrEmpty(text))
        {
            TableLog.Debug("Load buy_energy_bundle config error!");
            return;
        }

        // A row that can't be read is logged and left out, but a text that is no JSON object
        // throws InvalidDataException through the lookup that caused the loading.
        using var file = TableFile.OfBundle(Path, text);
        configs = file.Rows<MoreguestBundleConfig>("config");
    }

    /// <summary>The bundle that stands for a boost.</summary>
    public MoreguestBundleConfig? GetConfig(int rewardID) => Find(b => b.OriginalItem == rewardID);

    public MoreguestBundleConfig? GetConfigByShopItemId(int shopItemId) => Find(b => b.ShopItemId == shopItemId);

    MoreguestBundleConfig? Find(Predicate<MoreguestBundleConfig> match)
    {
        // Null means not loaded, so after a missing file each lookup tries again. An empty table
        // gives an empty list and is not read again.
        if (configs == null)
            InitConfigs();
        return configs?.Find(match);
    }
}
