namespace Game.Tests.App;

/// <summary>A service for values that the developers change from afar.</summary>
sealed class RemoteValues : Dictionary<string, string>, IRemoteValues
{
    public bool IsInitialized { get; init; }
    public string GetString(string key) => this.GetValueOrDefault(key, "");
    public bool GetBool(string key) => GetString(key) == "true";
    public Task<RemoteFetch> Fetch(TimeSpan cacheTime) => Task.FromResult<RemoteFetch>(new RemoteFetch.Done(default));
    public void Activate() { }
}
