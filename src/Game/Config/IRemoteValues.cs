namespace Dwellory;

/// <summary>A service that holds values which the developers can change at any time.</summary>
public interface IRemoteValues
{
    bool IsInitialized { get; }

    /// <summary>Empty when there is no such value.</summary>
    string GetString(string key);

    bool GetBool(string key);

    /// <summary>Gets new values, unless the last ones are younger than that.</summary>
    Task<RemoteFetch> Fetch(TimeSpan cacheTime);

    /// <summary>Lets the fetched values count.</summary>
    void Activate();
}

/// <summary>How a fetch of remote values has ended.</summary>
public abstract record RemoteFetch
{
    public sealed record Done(DateTime Time) : RemoteFetch;
    public sealed record Pending : RemoteFetch;

    /// <summary>The service was asked too often.</summary>
    public sealed record Throttled(DateTime Until) : RemoteFetch;

    /// <param name="Reason">Null when the service doesn't know it itself.</param>
    public sealed record Failed(string? Reason) : RemoteFetch;
}
