namespace TorvikSDK.Network.API;

/// <summary>What a packet of the socket channel is: Engine.IO 4 and socket.io 5 in one list.</summary>
public enum SocketPacketType
{
    /// <summary>The server's first word: session and ping times.</summary>
    Open,
    Close,
    /// <summary>Comes from the server; the client answers with <see cref="Pong"/>.</summary>
    Ping,
    Pong,
    Noop,
    Connect,
    Disconnect,
    Event,
    Ack,
    /// <summary>The server refuses the connection; the reason stands in "message".</summary>
    ConnectError,
}
