namespace TorvikSDK.Network.API;

/// <summary>A game server that runs in the same process and is called instead of written to.</summary>
public interface IServerNextDoor
{
    /// <summary>Answers one request: the player's token, the request's class name and its bytes.</summary>
    (int Errno, string Errmsg, byte[] Reply) Handle(string? token, string request, byte[] message);

    /// <summary>
    /// Tells the player's client, on any thread, what it did not ask for: class name and bytes. Null for an unknown token.
    /// </summary>
    IDisposable? Listen(string? token, Action<string, byte[]> hear);
}
