using System.Net.WebSockets;

namespace TorvikSDK.Network.API;

/// <summary>
/// One connection of the channel, from dialling to its end. It works on other threads and reports on the main one; a line
/// that was hung up reports nothing any more.
/// </summary>
sealed class SocketLine(Uri address)
{
    const string HungUp = "The server has hung up.";

    // A server that is gone without a word would otherwise leave every request waiting for its time-out.
    static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(20);

    readonly CancellationTokenSource end = new();
    SocketChannel? channel;

    /// <summary>The server has let us in.</summary>
    public Action? Connected { get; init; }

    /// <summary>The connection that stood has ended, whatever the reason.</summary>
    public Action? Disconnected { get; init; }

    /// <summary>No connection came about.</summary>
    public Action<Exception>? Failed { get; init; }

    /// <summary>An event or an answer has come.</summary>
    public Action<SocketPacket>? Received { get; init; }

    public bool IsOpen { get; private set; }

    public void Dial() => _ = Task.Run(Talk);

    public void HangUp()
    {
        IsOpen = false;
        end.Cancel();
    }

    public void Send(SocketPacket packet) => _ = Task.Run(async () =>
    {
        try
        {
            await channel!.Send(packet, end.Token);
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException or ObjectDisposedException)
        {
            // The listening side notices the end as well, and tells it.
        }
    });

    async Task Talk()
    {
        try
        {
            using var socket = new ClientWebSocket();
            socket.Options.KeepAliveTimeout = LongestSilence;
            await socket.ConnectAsync(address, end.Token);
            using (channel = new SocketChannel(socket))
                while (await channel.Receive(end.Token) is { } packet)
                    await Take(packet);
            throw new WebSocketException(HungUp);
        }
        catch (Exception error)
        {
            Report(() =>
            {
                var wasOpen = IsOpen;
                IsOpen = false;
                if (wasOpen)
                    Disconnected?.Invoke();
                else
                    Failed?.Invoke(error);
            });
        }
    }

    async Task Take(SocketPacket packet)
    {
        switch (packet.Type)
        {
            case SocketPacketType.Open:
                await channel!.Send(new SocketPacket(SocketPacketType.Connect), end.Token);
                break;
            case SocketPacketType.Ping:
                await channel!.Send(new SocketPacket(SocketPacketType.Pong), end.Token);
                break;
            case SocketPacketType.Connect:
                Report(() =>
                {
                    IsOpen = true;
                    Connected?.Invoke();
                });
                break;
            case SocketPacketType.Disconnect or SocketPacketType.Close:
                throw new WebSocketException(HungUp);
            case SocketPacketType.ConnectError:
                throw new WebSocketException("The server refuses the connection: " + packet.Data?["message"]);
            case SocketPacketType.Event or SocketPacketType.Ack:
                Report(() => Received?.Invoke(packet));
                break;
        }
    }

    void Report(Action news) => Stage.Post(() =>
    {
        if (!end.IsCancellationRequested)
            news();
    });
}
