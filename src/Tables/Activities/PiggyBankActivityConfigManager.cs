namespace Dwellory.Tables;

/// <summary>What the piggy banks have to know of the player.</summary>
public interface IPiggyBankPlayer
{
    PaymentHistory Payments { get; }

    /// <summary>The id of the bank that stands on the player's shelf now.</summary>
    string CurrentBank { get; }

    /// <summary>The group chosen for the running event, kept in the save; null before the choice.</summary>
    int? UserGroup { get; set; }
}

/// <summary>The piggy banks, and the row of them that fits what the player has spent.</summary>
public sealed class PiggyBankActivityConfigManager(IPiggyBankPlayer player)
    : ServerConfig<PiggyBankActivityConfig>("activity config error!")
{
    List<UserGroupConfig> userGroups = [];
    List<PiggyListConfig> links = [];
    List<PiggyBankActivityConfig>? row;

    /// <summary>The ids of all banks, sorted as text.</summary>
    public List<string> PiggyBankIdList => SortedIds(Rows);

    public List<PiggyBankActivityConfig> GetAllPiggyBankActivityConfigs() => Rows;

    /// <summary>The player's banks, one after the other.</summary>
    public List<PiggyBankActivityConfig> GetPiggyBankActivityConfigs() =>
        row ??= GetPiggyListConfig() is { } first ? [.. Chain(first).Select(BankOf).OfType<PiggyBankActivityConfig>()] : [.. Rows];

    /// <summary>The ids of the player's banks, sorted as text.</summary>
    public List<string> GetPiggyBankActivityConfigIDs() => SortedIds(GetPiggyBankActivityConfigs());

    /// <summary>A bank by its id; the one on the shelf for an empty id.</summary>
    public PiggyBankActivityConfig? GetConfig(string configId)
    {
        if (Rows.Count == 0)
            return null;

        var id = string.IsNullOrEmpty(configId) ? player.CurrentBank : configId;
        return Rows.Find(b => b.Id == id);
    }

    /// <summary>The player's group. It is chosen once for each event: later payments don't move anybody.</summary>
    public UserGroupConfig? GetUserGroupConfig()
    {
        if (userGroups.Count == 0)
            return null;
        if (player.UserGroup is { } kept && userGroups.Find(g => g.Id == kept) is { } known)
            return known;

        var payments = player.Payments;
        TableLog.Debug($"GetUserGroupConfig: {payments.Cents} {payments.MillisecondsSinceLast} {payments.AverageCents}");
        var group = userGroups.Find(g => g.Matches(payments)) ?? userGroups.Find(g => g.RevenueUSDCentsMin < 0) ?? userGroups[0];
        player.UserGroup = group.Id;
        return group;
    }

    /// <summary>The first link of the player's row.</summary>
    public PiggyListConfig? GetPiggyListConfig() =>
        links.Count > 0 && GetUserGroupConfig() is { } group ? links.Find(l => l.Id == group.PiggyListId) : null;

    /// <summary>Forgets the player's row; the next question makes it anew.</summary>
    public void ResetUserGroup() => row = null;

    public override void Clear()
    {
        base.Clear();
        (userGroups, links, row) = ([], [], null);
    }

    protected override void ReadMore(TableFile file)
    {
        var groups = file.Has(ConfigConst.C_UserGroupTableName) ? file.Rows<UserGroupConfig>(ConfigConst.C_UserGroupTableName) : userGroups;
        links = file.Has(ConfigConst.C_PiggyListTableName) ? file.Rows<PiggyListConfig>(ConfigConst.C_PiggyListTableName) : links;
        userGroups = groups;
        row = null;
    }

    IEnumerable<PiggyListConfig> Chain(PiggyListConfig first)
    {
        HashSet<int> seen = [];
        for (var link = first; link != null && seen.Add(link.Id); link = links.Find(l => l.Id == link.NextPiggyId))
            yield return link;
    }

    PiggyBankActivityConfig? BankOf(PiggyListConfig link) =>
        Rows.Find(b => int.TryParse(b.Id, out var id) && id == link.PiggyConfigId);

    static List<string> SortedIds(List<PiggyBankActivityConfig> banks) => [.. banks.Select(b => b.Id).Order(StringComparer.Ordinal)];
}
