namespace TorvikSDK.Network.API;

/// <summary>The connection to the game server.</summary>
public sealed class APIManager : Manager<APIManager>
{
    /// <summary>Opens the channel on which the server can speak first.</summary>
    public void InitWebsocket() { }
}
