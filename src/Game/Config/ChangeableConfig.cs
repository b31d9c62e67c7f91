namespace Dwellory;

/// <summary>
/// What the developers can change from afar: whole tables, and the group in which a player tries something out. Without a
/// service for that, the game plays with what it was shipped with.
/// </summary>
public sealed class ChangeableConfig
{
    const string Group = "group";
    const string LikelyPayer = "purchase_probability_most_likely";

    static readonly TimeSpan cacheTime = TimeSpan.FromHours(12);

    readonly Dictionary<string, string> defaults = [];
    string m_groupId = "";
    bool m_isTarget;

    public static ChangeableConfig Instance => RunningGame.Current.ChangeableConfig;

    /// <summary>The platform's service; null where there is none.</summary>
    public IRemoteValues? Remote { get; set; }

    /// <summary>Set once values from afar have arrived. Tables that were read before stay as they are.</summary>
    public bool HasNewRemoteData { get; private set; }

    IRemoteValues? Ready => Remote is { IsInitialized: true } ? Remote : null;

    /// <summary>Registers a shipped text and gives the one to use in its place.</summary>
    public string? AddChangeableConfig(string key, string value)
    {
        if (key == "" || value == "")
            return null;
        defaults[key] = value;
        return Ready?.GetString(key) is { Length: > 0 } remote ? remote : value;
    }

    [NotUsed]
    public string? GetRemoteStringValue(string key)
    {
        if (key == "")
        {
            DebugUtil.LogWarning("ChangeableConfig: key must not be null or empty");
            return null;
        }
        return Ready?.GetString(key) is { Length: > 0 } remote ? remote : defaults.GetValueOrDefault(key);
    }

    /// <summary>The player's group; empty when there is none.</summary>
    public string GetGroups() => m_groupId != "" ? m_groupId : Ready?.GetString(Group) ?? "";

    public void SetGroupId(string groupId)
    {
        m_isTarget = groupId != "";
        if (!m_isTarget)
        {
            Stage.Store.Delete(Group);
            return;
        }

        m_groupId = groupId;
        Stage.Store.Set(Group, groupId);
        if (StorageManager.Instance.Attribution is { } attribution)
        {
            attribution.SetPartnerParameter("abtests", groupId);
            DebugUtil.Log("Sync ABTest to adjust {0}", groupId);
        }
    }

    [NotUsed] public bool IsTargetPlayer() => m_isTarget || Stage.Store.GetString(Group) != "";

    [NotUsed] public bool EnableDefaultConfig() => true;

    /// <summary>Asks for new values. They count from the next start on; only the group is taken at once.</summary>
    public async Task FetchDataAsync(bool fetchImmediately)
    {
        if (Ready is not { } remote)
        {
            DebugUtil.Log("The service for remote values isn't ready.");
            return;
        }

        var isDebug = ConfigurationController.Instance.version == VersionStatus.DEBUG;
        switch (await Wait.For(remote.Fetch(isDebug || fetchImmediately ? TimeSpan.Zero : cacheTime)))
        {
            case RemoteFetch.Done done:
                remote.Activate();
                HasNewRemoteData = true;
                TakeGroup(remote);
                DebugUtil.Log("Remote data loaded and ready (last fetch time {0}).", done.Time);
                break;
            case RemoteFetch.Pending:
                DebugUtil.Log("Latest Fetch call still pending.");
                break;
            case RemoteFetch.Throttled throttled:
                DebugUtil.Log("Fetch throttled until {0}", throttled.Until);
                break;
            case RemoteFetch.Failed failed:
                DebugUtil.Log(failed.Reason is null
                    ? "Fetch failed for unknown reason"
                    : "Fetch failed for other reason : " + failed.Reason);
                break;
        }
    }

    void TakeGroup(IRemoteValues remote)
    {
        m_groupId = GetGroups();
        if (remote.GetBool(LikelyPayer))
            SDK.GetInstance().firebase?.TrackEvent("prediction_payer", Time.UtcMilliseconds / 1000, "{}");
        if (m_groupId == "")
            return;

        APIManager.Instance.Send<CGetTestGroups, SGetTestGroups>(new CGetTestGroups(),
            reply =>
            {
                if (reply.GroupIds.Count > 0)
                    SetGroupId(reply.GroupIds[0]);
            },
            (_, text, _) => DebugUtil.LogError(text));
    }
}
