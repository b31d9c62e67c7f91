using Google.Protobuf;

namespace TorvikSDK.Network.API;

/// <summary>The channel: it stays open after the login, answers faster than HTTP, and the server can speak first on it.</summary>
public sealed partial class APIManager
{
    const float SecondsBetweenDials = 10;

    readonly Dictionary<string, Action<IMessage>> pushCallbacks = [];
    readonly Dictionary<int, Exchange> waiting = [];

    bool websocektInitCalled;
    float websocketAutoReconnectTimer;
    SocketLine? line;
    IDisposable? listening;
    int lastId;

    public bool WebsocketConnted => line is { IsOpen: true };

    /// <summary>Opens the channel if that is possible now. From the first call on it is opened again whenever it breaks.</summary>
    public void InitWebsocket()
    {
        websocektInitCalled = true;
        if (!Inited || !HasLogin || !ConfigurationController.Instance.SocketIOEnabled || WebsocketConnted || codec is null)
            return;
        if (NextDoor != null)
        {
            listening ??= NextDoor.Listen(AccountManager.Instance.Token, (name, message) => Stage.Post(() => TakePush(name, message)));
            return;
        }

        line?.HangUp();
        waiting.Clear(); // their time-outs answer them
        line = new SocketLine(ChannelAddress())
        {
            Connected = OnConnected,
            Disconnected = OnDisconnected,
            Failed = OnFailed,
            Received = OnReceived,
        };
        line.Dial();
    }

    /// <summary>Ends the channel, also while it is being dialled; it is opened again at once, with the token of then.</summary>
    public void CloseWebsocket()
    {
        listening?.Dispose();
        listening = null;
        if (WebsocketConnted)
        {
            line!.HangUp();
            OnDisconnected();
        }
        else if (websocektInitCalled)
            InitWebsocket();
    }

    /// <summary>
    /// Says who takes the messages of a class that the server sends of its own accord. There is one taker for each class.
    /// </summary>
    public void OnPush<T>(Action<T> callback) where T : IMessage
    {
        if (pushCallbacks.ContainsKey(typeof(T).Name))
            DebugUtil.Log("push callback duplicated, replacing...");
        pushCallbacks[typeof(T).Name] = message => callback((T)message);
    }

    Uri ChannelAddress()
    {
        (string Name, string Value)[] query =
            [(Headers.Token, AccountManager.Instance.Token ?? ""), (Headers.Type, Protobuf), (Headers.Encrypted, "true"),
                .. DescribeClient()];
        var values = string.Join('&', query.Select(pair => $"{pair.Name}={Uri.EscapeDataString(pair.Value)}"));
        return new Uri($"ws{host["http".Length..]}/socket.io/?{SocketChannel.Protocol}&{values}");
    }

    void ReconnectWhenDue(float seconds)
    {
        if (!websocektInitCalled || WebsocketConnted)
            return;
        websocketAutoReconnectTimer += seconds;
        if (websocketAutoReconnectTimer <= SecondsBetweenDials)
            return;
        websocketAutoReconnectTimer = 0;
        InitWebsocket();
    }

    async Task SendOverChannel(Exchange exchange)
    {
        if (FindRoute(exchange) is not { } route)
            return;
        var (body, packed) = codec!.Encode(exchange.Request, route.gzip);
        var id = ++lastId;
        waiting[id] = exchange;
        exchange.Sign(); // a new login opens a new line
        line!.Send(SocketPacket.Request(id, exchange.Name, body, packed));

        await Wait.Seconds(TimeoutOf(route));
        // It stays among the waiting ones: a late answer can still say that the login has ended.
        exchange.Fail(ErrorCode.HttpTimeoutError, "websocket timeout");
    }

    void OnConnected()
    {
        DebugUtil.Log("SocketIO Connect");
        EventManager.Instance.Trigger<SocketIOConnected>().Trigger();
        SendCommonGameEvent(BiEventCommon.Types.CommonGameEventType.SocketIoConnected);
    }

    void OnDisconnected()
    {
        DebugUtil.Log("SocketIO Disconnect");
        EventManager.Instance.Trigger<SocketIODisconnected>().Trigger();
        SendCommonGameEvent(BiEventCommon.Types.CommonGameEventType.SocketIoDisconnected);
        InitWebsocket();
    }

    void OnFailed(Exception error)
    {
        DebugUtil.LogError("SocketIO Error: {0}", error.Message);
        EventManager.Instance.Trigger<SocketIOError>().Trigger();
        SendCommonGameEvent(BiEventCommon.Types.CommonGameEventType.SocketIoError);
    }

    void OnReceived(SocketPacket packet)
    {
        if (packet.Type == SocketPacketType.Ack)
        {
            if (packet.Id is { } id && waiting.Remove(id, out var exchange))
                TakeAnswer(exchange, packet);
        }
        else if (packet.Text(0) == "/push")
            TakePush(packet.Text(1), codec!.Decode(packet.Body, packed: false));
        else if (packet.Text(0) == "/debug")
            DebugUtil.Log("websocket debug: {0}", packet.Data?.ToJsonString());
        else if (packet.Text(0) == "/error")
            DebugUtil.LogError("websocket error: {0}", packet.Data?.ToJsonString());
    }

    /// <summary>The arguments of an answer: error number, error text, body, whether that is packed.</summary>
    void TakeAnswer(Exchange exchange, SocketPacket packet)
    {
        try
        {
            var errno = int.Parse(packet.Text(0));
            exchange.Take(errno == 0, errno, packet.Text(1), codec!.Decode(packet.Body, packet.Flag(3)));
        }
        catch (Exception error)
            when (error is InvalidDataException or InvalidProtocolBufferException or FormatException or OverflowException)
        {
            exchange.FailToRead(error);
        }
    }

    void TakePush(string name, byte[] body)
    {
        if (!pushCallbacks.TryGetValue(name, out var callback))
        {
            DebugUtil.LogError("websocket push {0} no callbacks", name);
            return;
        }
        try
        {
            if (MessageTypes.Find(name)?.ParseFrom(body) is { } message)
                pushCallbackQueue.Enqueue(() => callback(message));
        }
        catch (InvalidProtocolBufferException error)
        {
            DebugUtil.LogError("websocket push {0} is unreadable: {1}", name, error.Message);
        }
    }
}
