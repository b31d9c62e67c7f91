using Google.Protobuf;

namespace TorvikSDK.Network.API;

/// <summary>
/// The connection to the game server. A request goes over the channel while that is open, and over HTTP otherwise; its
/// answer comes through exactly one of its callbacks, in a later frame.
/// </summary>
public sealed partial class APIManager : Manager<APIManager>, IServerClient
{
    const float SecondsBetweenHeartBeats = 30;

    // At most one of each is delivered in a frame: a burst of answers must not make the picture stutter.
    readonly Queue<Action> pushCallbackQueue = new();
    readonly Queue<Action> respCallbakQueue = new();
    readonly Queue<Action> errorCallbackQueue = new();

    string host = "";
    BodyCodec? codec;
    float heartBeatTimer;

    /// <summary>A game server in this very process, for runs that are faster than real time. It then answers everything.</summary>
    public static IServerNextDoor? NextDoor
    {
        get => Surroundings.Current.NextDoor;
        set => Surroundings.Current.NextDoor = value;
    }

    public bool HasNetwork { get; private set; }
    [NotUsed] public DeviceHelper.NetworkStatus GetNetworkStatus => DeviceHelper.GetNetworkStatus();
    public bool HasLogin => AccountManager.Instance.HasLogin;
    public LoginStatus loginStatus => AccountManager.Instance.loginStatus;
    public bool Inited { get; private set; }

    public override void InitImmediately() => init();

    /// <summary>Reads where the server is and the secret that both ends share.</summary>
    public void init()
    {
        var settings = ConfigurationController.Instance;
        host = settings.APIServerURL;
        APIConfig.ClassName = settings.APIConfigClassName;
        codec = settings.APIServerSecret == "" ? null : new BodyCodec(settings.APIServerSecret);
        DebugUtil.Log("api server host = {0}", host);
        LookForNetwork();
        Inited = true;
    }

    /// <summary>Forgets the login.</summary>
    public void Clear() => AccountManager.Instance.Clear();

    /// <summary>Sends a request. "CSpin" is answered by "SSpin"; an error may come with a reply, too.</summary>
    public void Send<TRequest, TResponse>(TRequest request, Action<TResponse>? onResponse, Action<ErrorCode, string, TResponse?>? onError)
        where TRequest : IMessage where TResponse : class, IMessage
    {
        if (typeof(TResponse) == typeof(IMessage))
            DebugUtil.LogWarning(
                "TorvikSDK.Network.API.APIManager.Send is deprecated, please use TorvikSDK.Network.API.APIManager.Send<T1,T2> instead.");
        else if (MessageTypes.ReplyOf(typeof(TRequest).Name) != typeof(TResponse).Name)
        {
            DebugUtil.LogError("request type {0} response type {1} not match", typeof(TRequest).Name, typeof(TResponse).Name);
            onError?.Invoke(ErrorCode.ParameterError, "request and response type not match", null);
            return;
        }
        var exchange = new Exchange(this, request, reply => onResponse?.Invoke((TResponse)reply),
            (error, text, reply) => onError?.Invoke(error, text, (TResponse?)reply));
        Start(exchange, mayUseChannel: exchange.Name != nameof(CLogin));
    }

    /// <summary>Sends a request whose class is only known at run time. It always goes over HTTP.</summary>
    public void Send(IMessage request, Action<IMessage>? onResponse, Action<ErrorCode, string, IMessage?>? onError) => Start(
        new Exchange(this, request, reply => onResponse?.Invoke(reply), (error, text, reply) => onError?.Invoke(error, text, reply)),
        mayUseChannel: false);

    void Start(Exchange exchange, bool mayUseChannel)
    {
        if (NextDoor != null)
            Run(() => AskNextDoor(exchange));
        else if (mayUseChannel && WebsocketConnted)
            Run(() => SendOverChannel(exchange));
        else
            Run(() => SendOverHttp(exchange));
    }

    public void SendCommonGameEvent(BiEventCommon.Types.CommonGameEventType type, params string[] texts) =>
        BIManager.Instance.SendCommonGameEvent(type, texts);

    protected override void OnUpdate(float seconds)
    {
        heartBeatTimer += seconds;
        if (heartBeatTimer > SecondsBetweenHeartBeats || HasClockJumped())
        {
            heartBeatTimer = 0;
            LookForNetwork();
            HeartBeat();
        }
        ReconnectWhenDue(seconds);
    }

    // Late in the frame, so that an answer that has come in it is delivered in it.
    protected override void OnLateUpdate(float seconds)
    {
        DeliverOne(pushCallbackQueue);
        DeliverOne(respCallbakQueue);
        DeliverOne(errorCallbackQueue);
    }

    static void DeliverOne(Queue<Action> queue)
    {
        if (!queue.TryDequeue(out var callback))
            return;
        try
        {
            callback();
        }
        catch (Exception error)
        {
            BIManager.Instance.SendException(error, 0);
        }
    }

    void LookForNetwork() => HasNetwork = NextDoor != null || codec != null && Machine.IsOnline;

    static int TimeoutOf(APIEntry route) => Math.Max(ConfigurationController.Instance.APIServerTimeout, route.timeout);

    /// <summary>One request on its way. Only its first result counts.</summary>
    sealed class Exchange(APIManager manager, IMessage request, Action<IMessage> onResponse, Action<ErrorCode, string, IMessage?> onError)
    {
        bool isAnswered;
        string? token;

        public IMessage Request => request;
        public string Name => request.Descriptor.Name;

        /// <summary>The login with which it goes out now.</summary>
        public string? Sign() => token = AccountManager.Instance.Token;

        public void Succeed(IMessage reply)
        {
            if (!isAnswered)
                manager.respCallbakQueue.Enqueue(() => onResponse(reply));
            isAnswered = true;
        }

        public void Fail(ErrorCode error, string text, IMessage? reply = null)
        {
            if (!isAnswered)
                manager.errorCallbackQueue.Enqueue(() => onError(error, text, reply));
            isAnswered = true;
        }

        /// <summary>
        /// Takes the server's answer. An error with the login is first told to the account, unless that has been renewed since.
        /// </summary>
        public void Take(bool isSuccess, int errno, string errmsg, byte[] body)
        {
            var reply = MessageTypes.Find(MessageTypes.ReplyOf(Name))!.ParseFrom(body);
            if (isSuccess)
            {
                Succeed(reply);
                return;
            }
            if (errno == (int)ErrorCode.TokenExpireError && token == AccountManager.Instance.Token)
                AccountManager.Instance.OnTokenExpire();
            else if (errno == (int)ErrorCode.RefreshTokenExpireError)
                AccountManager.Instance.OnRefreshTokenExpire();
            Fail((ErrorCode)errno, errmsg, reply);
        }

        /// <summary>The answer came but can't be read.</summary>
        public void FailToRead(Exception error)
        {
            Fail(ErrorCode.UnknownError, error.GetBaseException().ToString());
            // Telling the developers about a report that failed would fail as well.
            if (Name != nameof(CSendEvents))
                BIManager.Instance.SendException(error, 0);
        }
    }
}
