namespace Nuvlet;

/// <summary>What the <see cref="AdjustPlugin"/> needs of an attribution service. Its answers come on the main thread.</summary>
public interface IAttributionService
{
    string DeviceId { get; }
    string AdvertisingId { get; }

    void Start(AttributionSettings settings);
    void Track(AttributionEvent tracked);
    void SetPartnerParameter(string key, string value);
    void SetCallbackParameter(string key, string value);
    void SetPushToken(string token);
}

/// <param name="StartDelay">Seconds until the session begins; events wait for it.</param>
public sealed record AttributionSettings(string AppToken, float StartDelay)
{
    /// <summary>Otherwise its events count as tests.</summary>
    public bool IsProduction { get; init; }

    public bool SendsInBackground { get; init; }

    /// <summary>Events may wait and leave together.</summary>
    public bool BuffersEvents { get; init; }

    public bool OpensDeferredDeeplinks { get; init; }

    /// <summary>Takes what the service tells of its work.</summary>
    public required Action<string> LogInfo { get; init; }

    public required Action<AttributionAnswer> EventSuccess { get; init; }
    public required Action<AttributionAnswer> EventFailure { get; init; }
    public required Action<AttributionAnswer> SessionSuccess { get; init; }
    public required Action<AttributionAnswer> SessionFailure { get; init; }
    public required Action<string?> DeferredDeeplink { get; init; }
    public required Action<AttributionData> AttributionChanged { get; init; }
}

public sealed record AttributionEvent(string Token, Dictionary<string, string> PartnerParameters, Revenue? Revenue = null);

/// <param name="TransactionId">By it the service drops duplicates.</param>
public sealed record Revenue(double Price, string Currency, string TransactionId);

/// <param name="WillRetry">Only failures say it.</param>
public sealed record AttributionAnswer(string Message, string Timestamp, string Adid, bool? WillRetry);
