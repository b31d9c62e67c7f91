/*
 * Turns a bundle's tables into the list of sales that this player is offered. InitServerConfigs
 * fills the table properties and then calls WalkChain, which finds the player's group, starts at
 * the link that the group names and follows NextSaleId. InitConfigs stores finished sales by
 * client id. The group and link lookups search the tables read last, so ask them about that bundle
 * before reading another.
 */
namespace Dwellory;

/// <summary>
/// Reads the tables of a sale bundle, puts the player into a group, and keeps the sales that the group's chain offers.
/// </summary>
public sealed class SaleConfigManager : Manager<SaleConfigManager>
{
    /// <summary>By client id. Those of ended bundles stay, for purchases that arrive late.</summary>
    public Dictionary<string, SaleConfig> SaleConfigs { get; } = [];

    // Of the bundle that was read last. A sale keeps what it needs of them.
    public List<ServerSaleConfig> serverSaleConfigs { get; private set; } = [];
    public List<SingleSaleListConfig> serverSingleSaleListConfigs { get; private set; } = [];
    public List<DoubleSaleListConfig> serverDoubleSaleListConfigs { get; private set; } = [];
    public List<SaleUserGroupConfig> serverUserGroupConfigs { get; private set; } = [];
    public ServerSaleUIConfig serverSaleUIConfig { get; private set; } = new();

    /// <summary>False for a bundle whose tables are missing or can't be read.</summary>
    public bool InitServerConfigs(BundleResActivity bundle)
    {
        // Only InvalidDataException turns into a false result; any other exception reaches the
        // caller.
        try
        {
            using var file = TableFile.Parse(bundle.BundleId, bundle.Config);
            ReplaceLocalConfigManager.Instance.AddedI18nConfigs(file.Rows<AddedI18nConfig>(ConfigConst.C_I18nTableName));
            using var tables = file.Inner("config");
            // Leaves before the properties below are touched, so the tables of the previous bundle
            // stay in place. The texts above have been added by then.
            if (tables is null || file.Alone<ServerSaleUIConfig>("uiconfig") is not { } look)
                return false;
            // The look, both link lists and the groups must be set before WalkChain runs, because
            // it reads them from these properties and not from arguments.
            serverSaleUIConfig = look;
            serverDoubleSaleListConfigs = tables.Rows<DoubleSaleListConfig>("doublesalelist");
            serverSingleSaleListConfigs = tables.Rows<SingleSaleListConfig>("singlesalelist");
            serverUserGroupConfigs = tables.Rows<SaleUserGroupConfig>("usergroup");
            var rows = tables.Rows<ServerSaleConfig>("config");
            // When the chain yields nothing, for want of a group, a link or a matching row, all
            // the rows are offered, without a link set by the walk.
            serverSaleConfigs = WalkChain(bundle.BundleId, rows) is [_, ..] chain ? chain : rows;
            return true;
        }
        catch (InvalidDataException error)
        {
            DebugUtil.LogError("The sale {0} is passed over: {1}", bundle.BundleId, error.Message);
            return false;
        }
    }

    /// <summary>The group is chosen once for a bundle, whatever the player pays later.</summary>
    public SaleUserGroupConfig? GetUserGroupConfig(string serverBundleId)
    {
        var (groups, chosen) = (serverUserGroupConfigs, StorageManager.Instance.GetStorage<StorageCook>().SaleDataGroupUser);
        // The saved group counts only while the table still has it. Otherwise a new one is chosen
        // below and overwrites the saved id.
        if (chosen.TryGetValue(serverBundleId, out var id) && groups.Find(group => group.Id == id) is { } known)
            return known;
        var payments = new PiggyBankPlayer().Payments;
        // Tries the group that matches the payments, then one with a negative minimum, then the
        // first. The result is null only for an empty table, and then nothing is saved.
        var fitting = groups.Find(group => group.Matches(payments))
            ?? groups.Find(static group => group.RevenueUSDCentsMin < 0) ?? groups.FirstOrDefault();
        if (fitting is not null)
            chosen[serverBundleId] = fitting.Id;
        return fitting;
    }

    /// <summary>
    /// Null when there is no group or the group's first link isn't in the table.
    /// </summary>
    public SingleSaleListConfig? GetSingleSaleListConfig(string serverBundleId) =>
        GetUserGroupConfig(serverBundleId) is { } group ? SingleLink(group.SingleSaleListId) : null;

    public DoubleSaleListConfig? GetDoubleSaleListConfig(string serverBundleId) =>
        GetUserGroupConfig(serverBundleId) is { } group ? PairLink(group.DoubleSaleListId) : null;

    /// <summary>
    /// A later sale with the same client id replaces the earlier one.
    /// </summary>
    public void InitConfigs(SaleBundleModel model) => SaleConfigs[model.ClientBundleId] = model.ToSaleConfig();

    public SaleConfig? GetConfig(string activityBundleId) => SaleConfigs.GetValueOrDefault(activityBundleId);

    SingleSaleListConfig? SingleLink(int id) => serverSingleSaleListConfigs.Find(link => link.Id == id);
    DoubleSaleListConfig? PairLink(int id) => serverDoubleSaleListConfigs.Find(link => link.Id == id);

    /// <summary>A chain that leads back into itself ends there.</summary>
    List<ServerSaleConfig> WalkChain(string bundleId, List<ServerSaleConfig> rows)
    {
        List<ServerSaleConfig> offered = [];
        HashSet<int> visited = [];
        // ItemCount decides which link table is walked. Links 1, 2, 3 with 3 pointing back to 1
        // offer the sales of 1, 2 and 3, then stop at the second visit to 1. A NextSaleId without
        // a link gives null, which also ends the walk.
        if (serverSaleUIConfig.ItemCount == SaleConfig.InPairs)
            for (var link = GetDoubleSaleListConfig(bundleId); IsNew(link?.Id); link = PairLink(link.NextSaleId))
                link!.SaleConfigId.ForEach(id => Take(id, null, link));
        else
            for (var link = GetSingleSaleListConfig(bundleId); IsNew(link?.Id); link = SingleLink(link.NextSaleId))
                Take(link!.SaleConfigId, link, null);
        return offered;

        // Marks the link as visited while asking, so it must be called just once for each step.
        bool IsNew(int? linkId) => linkId is { } id && visited.Add(id);

        void Take(int id, SingleSaleListConfig? single, DoubleSaleListConfig? pair)
        {
            // An id without a row is skipped and the walk goes on. A found row keeps its link,
            // since the link tables are replaced when the next bundle is read.
            if (rows.Find(row => row.Id == id) is not { } sale)
                return;
            (sale.Single, sale.Double) = (single, pair);
            offered.Add(sale);
        }
    }
}
