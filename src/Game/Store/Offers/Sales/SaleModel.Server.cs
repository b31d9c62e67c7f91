namespace Dwellory;

/// <summary>Fetches the special sales and their resources.</summary>
public sealed partial class SaleModel
{
    static readonly string[] offerWindows = [SpecialOffer1Controller.Path, SpecialOffer2Controller.Path];

    readonly Dictionary<string, (ulong StartTime, ulong EndTime, bool ManualEnd)> activityCheckDatas = [];

    /// <summary>Counts the restarts, so that no reply for the last account is taken.</summary>
    int generation;

    /// <summary>The client ids of the sales that the server has announced, running or not, in its order.</summary>
    public List<string> ActivityBundleIdList { get; private set; } = [];

    public void RequestActivityInfosFromServer()
    {
        var asked = generation;
        APIManager.Instance.Send<CGetNewResBundles, SGetNewResBundles>(
            new() { Platform = Platform.Google, Version = ulong.Parse(AssetConfigController.Instance.VersionCode) },
            reply =>
            {
                if (IsAlive && asked == generation)
                    ParseActivityServerData(ParseServerData(reply));
            },
            static (error, text, _) => DebugUtil.LogError("The list of sales did not come: {0} {1}", error, text));
    }

    public List<SaleBundleModel> ParseServerData(SGetNewResBundles reply)
    {
        List<SaleBundleModel> all = [];
        foreach (var bundle in reply.BundleActivities)
        {
            if (!Tables.InitServerConfigs(bundle) || !IsAcceptable(Tables.serverSaleUIConfig))
                continue;
            var (rows, look) = (Tables.serverSaleConfigs, Tables.serverSaleUIConfig);
            var earlier = all.Count(sale => sale.ServerBundleId == bundle.BundleId);
            var withoutPartner = look.ItemCount == SaleConfig.InPairs ? rows.Count % 2 : 0;
            List<SaleBundleModel> sales = [.. rows.SkipLast(withoutPartner).Select((row, i) =>
                new SaleBundleModel(bundle.BundleId, $"{bundle.BundleId}_{earlier + i}", row, look)
                {
                    StartTime = bundle.StartTime,
                    EndTime = bundle.EndTime,
                    ManualEnd = bundle.ManualEnd,
                    ResourcePath = [.. bundle.ResourcePath],
                })];
            SaleBundleModel.SizePiles(sales);
            all.AddRange(sales);
        }
        return all;
    }

    /// <summary>Each reply replaces the whole list.</summary>
    public void ParseActivityServerData(List<SaleBundleModel> sales)
    {
        List<string> ids = [.. sales.Select(static sale => sale.ClientBundleId)];
        var hasChanged = !ids.SequenceEqual(ActivityBundleIdList);
        foreach (var sale in sales)
        {
            var times = (sale.StartTime, sale.EndTime, sale.ManualEnd);
            hasChanged |= activityCheckDatas.GetValueOrDefault(sale.ClientBundleId) != times;
            activityCheckDatas[sale.ClientBundleId] = times;
            m_ActivityResDict[sale.ServerBundleId] = sale.ResourcePath;
            m_ActivityResDownloadedDict.TryAdd(sale.ServerBundleId, false);
            Tables.InitConfigs(sale);
        }
        ActivityBundleIdList = ids;
        CheckActivityResState();
        if (hasChanged)
            EventDispatcher.Instance.DispatchEvent(new SaleUpdateEvent());
    }

    public void TryPullBundleRes() => Pull(ActivityResType.Bundle);

    /// <summary>Forgets what was fetched for the last account.</summary>
    public void ResetUserGroup()
    {
        generation++;
        activityCheckDatas.Clear();
        ActivityBundleIdList = [];
    }

    /// <summary>A server may choose between the two offer windows, and its names must not lead out of the content.</summary>
    static bool IsAcceptable(ServerSaleUIConfig look) =>
        offerWindows.Contains(look.ShowUI) && $"{look.ItemCellUI}/{look.MainUIButton}".Split('/').All(ActivityFile.IsPlain)
        && (look.Atlas == "" || ActivityFile.IsPlain(look.Atlas));

    /// <summary>Only once the sale's resources are here can this be told.</summary>
    static bool HasTemplates(SaleConfig sale) => Exists(sale.ItemCellUI) && Exists(sale.MainUIButton);

    static bool Exists(string template) => ResourcesManager.Instance.LoadResource<Template>("UI/" + template) is not null;
}

/// <summary>The sales that may show have changed.</summary>
public sealed class SaleUpdateEvent() : BaseEvent("SALE_UPDATE");
