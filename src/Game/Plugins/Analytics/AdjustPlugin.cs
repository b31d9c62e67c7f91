/*
 * Passes game events to an attribution service and remembers where the service says the
 * installation came from. Initialize has to run first: it creates the node, adds the service to it
 * and starts it with the callbacks; before that, tracking calls do nothing and the ids are empty.
 * TrackEvent finds the token configured for an event and turns its JSON into parameters. The
 * service answers through the callbacks, which write to the log, and AttributionChangedCallback
 * also stores the attribution and the invite code for the getters.
 */
using System.Globalization;
using System.Text.Json;
using static TorvikSDK.Network.API.Protocol.BiEventCommon.Types;

namespace Nuvlet;

/// <summary>The provider over the attribution service: which events count for a campaign, and where an installation came from.</summary>
public sealed class AdjustPlugin : IDataStatProvider, IAttribution
{
    const float StartDelay = 10; // seconds

    readonly CoveredGame cover = new();
    /// <summary>
    /// Starts as an empty configuration, and Initialize keeps it when none is found, so the other
    /// methods need no null check.
    /// </summary>
    AdjustConfigInfo m_ConfigInfo = new();
    IAttributionService? service;
    AttributionData? attributionData;
    /// <summary>
    /// Stays empty until an invitation is reported. A later attribution of another kind does not
    /// clear it.
    /// </summary>
    string inviteCode = "";

    public PluginDefine? m_MyDefine { get; private set; }

    /// <summary>The object on which the service lives.</summary>
    public Node? m_Agent { get; private set; }

    public override void Initialize()
    {
        m_ConfigInfo = PluginsInfoManager.Instance.GetPluginConfig<AdjustConfigInfo>(Constants.Adjust) ?? m_ConfigInfo;
        m_MyDefine = new PluginDefine(m_ConfigInfo.appToken ?? "", Constants.Adjust, "1.0");
        m_Agent = BuiltInResources.Load<Template>("Export/Plugins/Adjust")?.Create(Stage.Root)
            ?? throw new InvalidDataException("The built-in resource 'Adjust' is missing.");
        m_Agent.Name = Constants.Adjust;
        service = m_Agent.Add<LocalAttribution>();
        // The session begins only after StartDelay. LocalAttribution queues events tracked in
        // those 10 seconds, and no attribution can be expected sooner.
        service.Start(new AttributionSettings(m_MyDefine.m_PluginParam, StartDelay)
        {
            IsProduction = true,
            SendsInBackground = false,
            BuffersEvents = true,
            OpensDeferredDeeplinks = true,
            LogInfo = static line => DebugUtil.Log("{0}", line),
            EventSuccess = EventSuccessCallback,
            EventFailure = EventFailureCallback,
            SessionSuccess = SessionSuccessCallback,
            SessionFailure = SessionFailureCallback,
            DeferredDeeplink = DeferredDeeplinkCallback,
            AttributionChanged = AttributionChangedCallback,
        });
    }

    public override void TrackEvent(string eventId, long secondsInUTC, string info)
    {
        // The configuration decides which events count: one without a token, or with an empty one,
        // is logged and dropped.
        if (m_ConfigInfo.GetValue(eventId) is not { Length: > 0 } token)
        {
            DebugUtil.LogWarning("config not contain the event : " + eventId);
            return;
        }
        try
        {
            // The JSON text "null" deserializes to null without an error, so it is turned into the
            // same exception as malformed JSON.
            var values = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(info) ?? throw new JsonException("No object.");
            // JsonElement takes values of any type, and ToString makes them text: {"price": 1.99,
            // "isTest": false} becomes "1.99" and "False", which WithRevenue parses again.
            var tracked = new AttributionEvent(token, values.ToDictionary(static pair => pair.Key, static pair => pair.Value.ToString()));
            service?.Track(eventId == "purchase" ? WithRevenue(tracked) : tracked);
        }
        catch (Exception error) when (error is JsonException or FormatException or KeyNotFoundException)
        {
            // Also reached when a purchase lacks an entry or its price is no number. The whole
            // event is then dropped, not sent without its revenue.
            DebugUtil.LogWarning("adjust send event invalid json");
            DebugUtil.Log("Error is " + error.Message);
        }
    }

    /// <summary>
    /// Skips the configuration: the caller supplies the service's own token, and the event has
    /// neither parameters nor revenue.
    /// </summary>
    public void TrackEventWithToken(string eventToken) => service?.Track(new AttributionEvent(eventToken, []));

    public void SetPartnerParameter(string name, string value) => service?.SetPartnerParameter(name, value);
    public void SetSessionParameter(string key, string value) => service?.SetCallbackParameter(key, value);
    public void SetPushToken(string token) => service?.SetPushToken(token);

    public override string GetTrackeeID() => service?.DeviceId ?? "";
    public string GetIdfa() => service?.AdvertisingId ?? "";
    public string GetInviteCode() => inviteCode;
    public AttributionData? GetAdjustAttribution() => attributionData;
    /// <summary>
    /// The token is appended as the first query parameter, so the configured page must not bring a
    /// query of its own.
    /// </summary>
    public override string GetTrackerUrl(string name) =>
        ConfigurationController.Instance.PageOf("invite") + "?tracker=" + m_ConfigInfo.GetTrackerToken(name);

    public override void DisposePlugin(string pluginName) => m_MyDefine = null;
    [NotUsed] public void OnHideGame(bool isGameShown) => cover.Set(isGameShown);

    /// <summary>A test purchase brings no revenue.</summary>
    static AttributionEvent WithRevenue(AttributionEvent purchase)
    {
        var values = purchase.PartnerParameters;
        // Read before the test flag is looked at, so a test purchase needs all three entries too.
        // The invariant culture makes "1.99" mean 1.99 everywhere; where the point separates
        // thousands it would be read as 199.
        var revenue = new Revenue(double.Parse(values["price"], CultureInfo.InvariantCulture), values["currency"], values["transactionId"]);
        return bool.Parse(values["isTest"]) ? purchase : purchase with { Revenue = revenue };
    }

    static void EventSuccessCallback(AttributionAnswer answer) => LogAnswer("Event tracked successfully!", answer);
    static void EventFailureCallback(AttributionAnswer answer) => LogAnswer("Event tracking failed!", answer);
    static void SessionSuccessCallback(AttributionAnswer answer) => LogAnswer("Session tracked successfully!", answer);
    static void SessionFailureCallback(AttributionAnswer answer) => LogAnswer("Session tracking failed!", answer);

    // The query may hold a coupon.
    static void DeferredDeeplinkCallback(string? deeplinkURL)
    {
        DebugUtil.Log("Deferred deeplink reported!");
        // Split gives at least one piece, so a link without a query is logged whole.
        DebugUtil.Log(deeplinkURL is null ? "Deeplink URL is null!" : "Deeplink URL: " + deeplinkURL.Split('?')[0]);
    }

    void AttributionChangedCallback(AttributionData attribution)
    {
        // Stored before the event below is sent, so whoever reacts to that event already finds the
        // new attribution.
        attributionData = attribution;
        LogValues("Attribution changed!",
            ("Tracker name", attribution.TrackerName), ("Tracker token", attribution.TrackerToken), ("Network", attribution.Network),
            ("Campaign", attribution.Campaign), ("Adgroup", attribution.AdGroup), ("Creative", attribution.Creative),
            ("Click label", attribution.ClickLabel), ("ADID", attribution.Adid));
        // LocalAttribution puts the invite code into the click label: a start link with
        // invite_code=AB12 gives the tracker name "Invite" and the label "AB12". An organic
        // installation has an empty label and leaves the code as it was.
        if (attribution is { TrackerName: "Invite", ClickLabel.Length: > 0 })
            inviteCode = attribution.ClickLabel;
        BIManager.Instance.SendCommonGameEvent(CommonGameEventType.AdjustIdUpdated, GetTrackeeID());
    }

    /// <summary>
    /// WillRetry is null on a success, so its line is left out there; a failure shows "True" or
    /// "False".
    /// </summary>
    static void LogAnswer(string title, AttributionAnswer answer) => LogValues(title,
        ("Message", answer.Message), ("Timestamp", answer.Timestamp), ("Adid", answer.Adid), ("WillRetry", answer.WillRetry?.ToString()));

    /// <summary>
    /// The title is logged in any case, while null or empty values are skipped.
    /// </summary>
    static void LogValues(string title, params ReadOnlySpan<(string Name, string? Value)> values)
    {
        DebugUtil.Log(title);
        foreach (var (name, value) in values)
            if (!string.IsNullOrEmpty(value))
                DebugUtil.Log("{0}: {1}", name, value);
    }
}
