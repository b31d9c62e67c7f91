using System.Net.WebSockets;
using System.Text;

namespace TorvikSDK.Network.API;

/// <summary>Packets over an open WebSocket. The same class serves both ends.</summary>
public sealed class SocketChannel(WebSocket socket) : IDisposable
{
    /// <summary>The query that every client of the channel adds to "/socket.io/".</summary>
    public const string Protocol = "EIO=4&transport=websocket";

    /// <summary>Room for the largest body.</summary>
    public const int MaxMessage = BodyCodec.MaxBody;

    readonly SemaphoreSlim sending = new(1);
    readonly byte[] buffer = new byte[16 * 1024];

    /// <summary>The largest message that is taken.</summary>
    public int Limit { get; set; } = MaxMessage;

    public bool IsOpen => socket.State == WebSocketState.Open;

    /// <summary>Sends a packet with its attachments back to back, as the receiver expects them.</summary>
    public async Task Send(SocketPacket packet, CancellationToken cancel = default)
    {
        await sending.WaitAsync(cancel);
        try
        {
            await socket.SendAsync(Encoding.UTF8.GetBytes(packet.Encode()), WebSocketMessageType.Text, true, cancel);
            foreach (var attachment in packet.Attachments)
                await socket.SendAsync(attachment, WebSocketMessageType.Binary, true, cancel);
        }
        finally
        {
            sending.Release();
        }
    }

    /// <summary>
    /// The next whole packet, or null when the other end has closed. Fails with <see cref="FormatException"/> on anything else.
    /// </summary>
    public async Task<SocketPacket?> Receive(CancellationToken cancel = default)
    {
        if (await ReceiveMessage(cancel) is not var (type, message))
            return null;
        if (type != WebSocketMessageType.Text)
            throw new FormatException("A binary message belongs to no packet.");

        var (packet, count) = SocketPacket.Decode(Encoding.UTF8.GetString(message));
        var attachments = new byte[count][];
        for (var i = 0; i < count; i++)
        {
            if (await ReceiveMessage(cancel) is not var (attachmentType, attachment))
                return null;
            if (attachmentType != WebSocketMessageType.Binary)
                throw new FormatException("A packet's binary message is missing.");
            attachments[i] = attachment;
        }
        return packet with { Attachments = attachments };
    }

    /// <summary>Tells the other end that nothing more will come.</summary>
    public async Task Close(CancellationToken cancel = default)
    {
        if (socket.State is WebSocketState.Open or WebSocketState.CloseReceived)
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, cancel);
    }

    async Task<(WebSocketMessageType Type, byte[] Message)?> ReceiveMessage(CancellationToken cancel)
    {
        using var message = new MemoryStream();
        while (true)
        {
            var part = await socket.ReceiveAsync(buffer, cancel);
            if (part.MessageType == WebSocketMessageType.Close)
                return null;
            if (message.Length + part.Count > Limit)
                throw new FormatException($"A message is larger than {Limit} bytes.");
            message.Write(buffer, 0, part.Count);
            if (part.EndOfMessage)
                return (part.MessageType, message.ToArray());
        }
    }

    public void Dispose()
    {
        socket.Dispose();
        sending.Dispose();
    }
}
