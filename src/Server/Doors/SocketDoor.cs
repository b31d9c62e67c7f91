/*
 * Serves one socket.io connection from handshake to close. Answer accepts the web socket, then
 * runs two loops: Talk reads packets and hands requests to the game server, while SendAll writes
 * whatever stands in a bounded queue. Replies, pings and pushed messages come from different
 * threads, so they all go through that queue and only SendAll writes to the socket. A client has
 * to connect with a valid token before its events are handled. Both loops share one cancellation
 * source, which a silent client, a closing server or an aborted request sets off.
 */
using System.Net.WebSockets;
using System.Text.Json.Nodes;
using System.Threading.Channels;
using Microsoft.AspNetCore.Http;
using TorvikSDK.Network.API;

namespace Dwellory.Server;

/// <summary>The socket.io channel: the same requests as over HTTP, and what the player is told without asking.</summary>
sealed class SocketDoor(GameServer server, CancellationToken closing)
{
    const string Path = "/socket.io/";

    /// <summary>
    /// The greeting tells the client both values, and Talk waits for their sum: 25 + 20 = 45
    /// seconds without a packet end the connection.
    /// </summary>
    static readonly TimeSpan PingInterval = TimeSpan.FromSeconds(25), PingTimeout = TimeSpan.FromSeconds(20);

    // A client that takes nothing any more is gone.
    const int MostWaiting = 1000;

    /// <summary>Bytes of a message before the token was checked: enough to ask for that.</summary>
    const int MostFromStranger = 1024;

    public static bool IsMeant(HttpContext context) => context.Request.Path == Path;

    public async Task Answer(HttpContext context)
    {
        // EIO is the Engine.IO protocol version; a plain HTTP request or another version gets
        // status 400 before any socket is accepted.
        if (!context.WebSockets.IsWebSocketRequest || context.Request.Query["EIO"] != "4")
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }

        using var channel = new SocketChannel(await context.WebSockets.AcceptWebSocketAsync());
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(closing, context.RequestAborted);
        // When 1000 packets wait, TryWrite fails and Send completes the queue instead of blocking
        // its caller, which may be a timer or another player's request. SendAll then sends what is
        // left and closes the channel.
        var outgoing = Channel.CreateBounded<SocketPacket>(MostWaiting);
        void Send(SocketPacket packet)
        {
            if (!outgoing.Writer.TryWrite(packet))
                outgoing.Writer.TryComplete();
        }

        // Queued before the timer, the sender and Talk start, so that the greeting is the first
        // packet the client gets.
        Send(Greeting());
        using var pings = new Timer(_ => Send(new SocketPacket(SocketPacketType.Ping)), null, PingInterval, PingInterval);
        var sending = SendAll(channel, outgoing.Reader, patience.Token);
        try
        {
            await Talk(channel, context.Request.Query[Headers.Token], Send, patience);
        }
        catch (Exception error) when (IsEnd(error))
        {
        }
        // Completing the queue lets SendAll finish what is waiting, such as a refusal, before it
        // closes. It must be awaited, since the channel and the cancellation source are disposed
        // when this method returns.
        outgoing.Writer.TryComplete();
        await sending;
    }

    async Task Talk(SocketChannel channel, string? token, Action<SocketPacket> send, CancellationTokenSource patience)
    {
        // Also marks whether the token was accepted: while it is null, messages are held to the
        // small limit and events are ignored.
        IDisposable? listening = null;
        try
        {
            while (true)
            {
                channel.Limit = listening is null ? MostFromStranger : SocketChannel.MaxMessage;
                // Each round starts the 45 seconds anew, so any packet, even one that no case
                // below handles, keeps the connection alive. After the last round, what remains of
                // them also bounds the final sending.
                patience.CancelAfter(PingInterval + PingTimeout);
                switch (await channel.Receive(patience.Token))
                {
                    case null or { Type: SocketPacketType.Close }:
                        return;
                    case { Type: SocketPacketType.Disconnect }:
                        send(new SocketPacket(SocketPacketType.Disconnect));
                        return;
                    case { Type: SocketPacketType.Connect } packet:
                        // A repeated connect keeps the first subscription, so pushes don't arrive
                        // twice. A first connect to a namespace other than "/" is refused just
                        // like a bad token.
                        listening ??= packet.Namespace == "/"
                            ? server.Listen(token,
                                (name, message) => send(SocketPacket.Push(name, server.Codec.Encode(message, mayPack: false).Body)))
                            : null;
                        if (listening is null)
                        {
                            var refusal = new JsonObject { ["message"] = "token expired" };
                            send(new SocketPacket(SocketPacketType.ConnectError, refusal) { Namespace = packet.Namespace });
                            return;
                        }
                        send(new SocketPacket(SocketPacketType.Connect, new JsonObject { ["sid"] = NewId() }));
                        break;
                    // Only events with an id can be answered; others are dropped. The request is
                    // handled before the next packet is read, so replies are queued in the order
                    // of the requests.
                    case { Type: SocketPacketType.Event, Id: { } id } packet when listening != null:
                        send(Reply(id, Handle(token, packet)));
                        break;
                }
            }
        }
        finally
        {
            // Ends the subscription however the loop is left, or the player's messages would still
            // be sent to a finished queue.
            listening?.Dispose();
        }
    }

    /// <summary>The packet's arguments are the request's class, its body and whether that is packed.</summary>
    Answer Handle(string? token, SocketPacket packet) => server.HandleBody(token, packet.Text(0), packet.Body, packed: packet.Flag(2));

    SocketPacket Reply(int id, Answer answer)
    {
        // A reply carries a flag that says whether its body is packed. A push is given none, so
        // Talk encodes pushes with packing off.
        var (body, packed) = server.Codec.Encode(answer.Message, mayPack: true);
        return SocketPacket.Reply(id, answer.Errno, answer.Errmsg, body, packed);
    }

    static async Task SendAll(SocketChannel channel, ChannelReader<SocketPacket> packets, CancellationToken cancel)
    {
        try
        {
            // Ends when the queue is completed and empty, not as soon as it is completed; only
            // then is the channel closed.
            await foreach (var packet in packets.ReadAllAsync(cancel))
                await channel.Send(packet, cancel);
            await channel.Close(cancel);
        }
        catch (Exception error) when (IsEnd(error))
        {
        }
    }

    /// <summary>A garbled packet, a broken line or a silent client end their own connection and nothing else.</summary>
    static bool IsEnd(Exception error) => error is FormatException or WebSocketException or OperationCanceledException or IOException;

    static SocketPacket Greeting() => new(SocketPacketType.Open, new JsonObject
    {
        ["sid"] = NewId(),
        ["upgrades"] = new JsonArray(),
        ["pingInterval"] = (int)PingInterval.TotalMilliseconds,
        ["pingTimeout"] = (int)PingTimeout.TotalMilliseconds,
        ["maxPayload"] = SocketChannel.MaxMessage,
    });

    static string NewId() => Guid.NewGuid().ToString("N");
}
