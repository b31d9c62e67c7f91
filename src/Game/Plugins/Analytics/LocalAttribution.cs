namespace Nuvlet;

/// <summary>Stands in for an attribution service: events go to the log, and only an invitation's link is a campaign.</summary>
public sealed class LocalAttribution : Component, IAttributionService
{
    readonly Dictionary<string, string> sessionParameters = [];
    readonly Queue<AttributionEvent> waiting = [];
    AttributionSettings settings = null!;

    /// <summary>Makes the session or the next event fail, once.</summary>
    public bool FailsNext { get; set; }

    public string DeviceId => field ??= LocalIds.Kept("AttributionDeviceId");
    public string AdvertisingId => "";
    public string PushToken { get; private set; } = "";

    public void Start(AttributionSettings settings)
    {
        this.settings = settings;
        Run(RunSession);
    }

    public void Track(AttributionEvent tracked) => waiting.Enqueue(tracked);
    public void SetPartnerParameter(string key, string value) => sessionParameters[key] = value;
    public void SetCallbackParameter(string key, string value) => sessionParameters[key] = value;
    public void SetPushToken(string token) => PushToken = token;

    async Task RunSession()
    {
        await Wait.RealSeconds(settings.StartDelay);
        var inviteCode = LinkSource.Instance.StartLink?.QueryString["invite_code"] ?? "";
        if (Answer(settings.SessionSuccess, settings.SessionFailure))
            settings.AttributionChanged(inviteCode == ""
                ? new("Organic", "", "Organic", "", "", "", "", DeviceId)
                : new("Invite", "", "Invite", "", "", "", inviteCode, DeviceId));
        while (true)
        {
            await Wait.Until(() => waiting.Count > 0);
            var (token, parameters, revenue) = waiting.Dequeue();
            var names = string.Join(", ", parameters.Keys.Concat(sessionParameters.Keys));
            var earned = revenue is null ? "none" : $"{revenue.Price} {revenue.Currency}";
            settings.LogInfo($"Attribution: {token} with [{names}], revenue {earned}");
            Answer(settings.EventSuccess, settings.EventFailure);
        }
    }

    bool Answer(Action<AttributionAnswer> success, Action<AttributionAnswer> failure)
    {
        (var fails, FailsNext) = (FailsNext, false);
        (fails ? failure : success)(new(fails ? "Not kept" : "Kept on this computer", $"{Time.UtcNow:s}", DeviceId, fails ? false : null));
        return !fails;
    }
}

/// <summary>The names by which the stand-ins know this installation.</summary>
static class LocalIds
{
    /// <summary>A random text that is made once and then kept in the key-value store.</summary>
    public static string Kept(string key)
    {
        if (!Stage.Store.Has(key))
            Stage.Store.Set(key, Guid.NewGuid().ToString("N"));
        return Stage.Store.GetString(key);
    }
}
