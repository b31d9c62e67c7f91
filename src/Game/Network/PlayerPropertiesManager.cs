/*
 * Keeps a stored copy of the player's server-side properties and a running guess at their purchase
 * type. Init loads the copy, asks the server for a newer one and works out the type; OnUpdate
 * repeats the last two at a fixed interval and adds a campaign lookup. The type is drawn from the
 * save, from remote flags and from the campaign's entry, and the campaign's answer is written back
 * to the save, where a later run finds it.
 */
using System.Text.Json;
using System.Text.RegularExpressions;
using Google.Protobuf;

namespace TorvikSDK;

/// <summary>What the server knows of the player, and from it and the save how likely they are to buy something.</summary>
public sealed partial class PlayerPropertiesManager : Manager<PlayerPropertiesManager>
{
    const float SYNC_INTERVAL = 120; // seconds
    const string PLAYER_PROPERTIES_KEY = "PlayerPropertiesPb";

    /// <summary>What the developers' forecast says of a player, the surest first.</summary>
    static readonly (string Flag, PlayerPurchaseType Type)[] Forecasts =
    [
        ("purchase_probability_most_likely", PlayerPurchaseType.HIGH_POSSIBILITY_TO_PAY),
        ("purchase_probability_middle", PlayerPurchaseType.LOW_POSSIBILITY_TO_PAY),
        ("purchase_probability_least_likely", PlayerPurchaseType.NO_POSSIBILITY_TO_PAY),
    ];

    float syncTimer;
    /// <summary>
    /// True from the moment Sync sends its question until Take handles the reply or the error.
    /// </summary>
    bool syncLock;

    public Personas PlayerProperties { get; private set; } = new();
    /// <summary>
    /// Set only by a reply from the server; a copy read by Load leaves it false.
    /// </summary>
    public bool IsInitialized { get; private set; }
    public PlayerPurchaseType PlayerPurchaseType { get; private set; }

    static StorageCommon? Common => StorageManager.Instance.GetStorage<StorageCommon>();

    public void Init(Action<bool>? cb)
    {
        Load();
        Sync(cb);
        FetchPlayerPurchaseType();
    }

    public void Load()
    {
        try
        {
            // Parsing throws before the assignment, so an unreadable copy leaves the properties as
            // they were.
            PlayerProperties = Personas.Parser.ParseFrom(Convert.FromBase64String(Stage.Store.GetString(PLAYER_PROPERTIES_KEY)));
        }
        catch (Exception error) when (error is FormatException or InvalidProtocolBufferException)
        {
            DebugUtil.LogError("The stored player properties are unreadable: {0}", error.Message);
        }
    }

    public void Save() => Stage.Store.Set(PLAYER_PROPERTIES_KEY, PlayerProperties.ToByteString().ToBase64());

    /// <summary>Asks the server anew. One question at a time: a second one is refused.</summary>
    public void Sync(Action<bool>? cb)
    {
        if (syncLock)
        {
            cb?.Invoke(false);
            return;
        }
        syncLock = true;
        Run(() => ChangeableConfig.Instance.FetchDataAsync(false));
        APIManager.Instance.Send<CGetPersonas, SGetPersonas>(new CGetPersonas(), reply => Take(reply.Personas, cb), (_, text, _) =>
        {
            DebugUtil.LogError(text);
            Take(null, cb);
        });
    }

    void Take(Personas? personas, Action<bool>? cb)
    {
        // Both outcomes of Sync end here, or the lock would stay shut. It opens before the
        // callback runs, so the callback may itself start another Sync.
        syncLock = false;
        if (personas != null)
        {
            PlayerProperties = personas.Clone();
            Save();
            IsInitialized = true;
        }
        cb?.Invoke(personas != null);
    }

    /// <summary>Whoever has paid counts as a payer. For all others there is a forecast; without one the last known guess stands.</summary>
    public void FetchPlayerPurchaseType()
    {
        if (Common is { } common)
        {
            // The saved guess is only a starting point: once a type is known, it must not
            // overwrite a newer forecast.
            if (PlayerPurchaseType == PlayerPurchaseType.UNKNOWN)
                PlayerPurchaseType = (PlayerPurchaseType)common.AdsPredictUserGroup;
            if (common.RevenueUSDCents != 0)
            {
                PlayerPurchaseType = PlayerPurchaseType.PAID;
                return;
            }
        }
        if (ChangeableConfig.Instance.Remote is not { IsInitialized: true } remote)
            return;
        // Not awaited, so the flags read below may still be those of an earlier fetch; newer ones
        // count in the next round.
        Run(() => ChangeableConfig.Instance.FetchDataAsync(false));
        // The order of Forecasts decides: with both the middle and the most likely flag set, the
        // result is HIGH_POSSIBILITY_TO_PAY. With no flag set, the present type is the default and
        // stays.
        PlayerPurchaseType = Forecasts.Where(forecast => remote.GetBool(forecast.Flag))
            .Select(forecast => forecast.Type).FirstOrDefault(PlayerPurchaseType);
    }

    /// <summary>Asks the server what it knows of players who came through the same campaign.</summary>
    public void FetchMarketingOverrides(Action<PlayerPurchaseType> cb)
    {
        if (Common?.Marketing.Campaign is not { Length: > 0 } campaign)
        {
            cb(PlayerPurchaseType.UNKNOWN);
            return;
        }
        APIManager.Instance.Send<CGetConfig, SGetConfig>(
            new CGetConfig { Route = "campaigns_group" },
            reply => cb(FindCampaign(reply.Config?.Json, campaign)),
            (_, text, _) =>
            {
                DebugUtil.LogError(text);
                cb(PlayerPurchaseType.UNKNOWN);
            });
    }

    /// <summary>Campaigns are the same when they differ only in case and white space.</summary>
    public static bool compareCampaign(string one, string other) =>
        Spaces().Replace(one, "").ToLowerInvariant() == Spaces().Replace(other, "").ToLowerInvariant();

    protected override void OnUpdate(float seconds)
    {
        syncTimer += seconds;
        if (syncTimer < SYNC_INTERVAL)
            return;
        // Starts again from zero and drops the excess: a frame that brings the timer to 120.5 is
        // followed by another full 120 seconds.
        syncTimer = 0;
        Sync(null);
        FetchPlayerPurchaseType();
        FetchMarketingOverrides(Override);
    }

    void Override(PlayerPurchaseType type)
    {
        // Types numbered below PAID change neither the guess nor the save, so a failed or empty
        // lookup can't wipe out a forecast that is numbered so.
        if (type < PlayerPurchaseType.PAID)
            return;
        PlayerPurchaseType = type;
        if (Common is { } common)
            common.AdsPredictUserGroup = (int)type;
    }

    static PlayerPurchaseType FindCampaign(string? json, string campaign)
    {
        if (string.IsNullOrEmpty(json))
            return PlayerPurchaseType.UNKNOWN;
        // The document is disposed on return, so the query must be run to its result here;
        // FirstOrDefault does that. Property names are campaigns and values are type numbers,
        // written as 7 or "7" alike. A matching entry below PAID is passed over, and with none
        // left the result is the enum's zero value.
        using var groups = JsonDocument.Parse(json);
        return groups.RootElement.EnumerateObject()
            .Where(group => compareCampaign(group.Name, campaign))
            .Select(group => (PlayerPurchaseType)int.Parse(group.Value.ToString()))
            .FirstOrDefault(type => type >= PlayerPurchaseType.PAID);
    }

    [GeneratedRegex(@"\s")]
    private static partial Regex Spaces();
}
