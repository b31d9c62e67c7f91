using Dwellory.Server;
using Google.Protobuf;

namespace Dwellory.Tools;

/// <summary>The real game server for a run without a window: it is called in the process and lives by the stage's clock.</summary>
public sealed class LocalServer : TimeProvider, IServerNextDoor, IDisposable
{
    public static readonly DateTime FirstNoon = new(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);

    static readonly Lazy<GameTables> tables = new(static () => GameTables.Load(new BuiltContent(GameRun.Content)));

    readonly GameServer server;
    readonly string folder;
    readonly int seed;
    readonly ConfigurationController usualSettings;
    DateTime stageStart, nextTick;
    TimeSpan setBy;
    Action? tick;
    IDisposable? channel;

    /// <param name="change">Changes the options of the server, such as the day of its calendar.</param>
    /// <param name="start">The time at which the run begins; noon of the calendar's first day without one.</param>
    public LocalServer(string folder, int seed = 1, Func<ServerOptions, ServerOptions>? change = null, DateTime? start = null)
    {
        (this.folder, this.seed, stageStart) = (folder, seed, start ?? FirstNoon);
        Stage.Reset();
        FilePathTools.StreamingAssetsPath = GameRun.Content;
        ConfigurationController.Instance = null!; // read anew from the built content
        usualSettings = ConfigurationController.Instance;
        var options = new ServerOptions
        {
            DataFolder = Path.Combine(folder, "server"),
            Tables = tables.Value,
            Content = new BuiltContent(GameRun.Content),
            Clock = this,
            Random = new Random(seed),
            AllowsCheats = true,
        };
        server = Task.Run(() => GameServer.Start(change?.Invoke(options) ?? options)).GetAwaiter().GetResult();
        APIManager.NextDoor = this;
        ConfigurationController.Instance = usualSettings.ServedBy(server.Url, server.Secret);
    }

    /// <summary>Decides for each request, by its class name, what goes wrong on the way.</summary>
    public Func<string, WireFault> Fault { get; set; } = static _ => WireFault.None;

    /// <summary>Changes the answer to a request, for what this server never says but another may.</summary>
    public Func<string, byte[], byte[]> Forge { get; set; } = static (_, reply) => reply;

    /// <summary>Hears each batch of analytics that reaches the server.</summary>
    public event Action<CSendEvents>? Reported;

    /// <summary>The time of game and server. It moves with the frames and goes on over a restart.</summary>
    public DateTime Now => stageStart.AddSeconds(Time.RealNow);

    /// <summary>From now on every answer of one kind is changed on its way.</summary>
    public void Change<TReply>(Action<TReply> change) where TReply : IMessage, new() => Forge = (request, bytes) =>
    {
        if (request[1..] != typeof(TReply).Name[1..])
            return bytes;
        var reply = new TReply();
        reply.MergeFrom(bytes);
        change(reply);
        return reply.ToByteArray();
    };

    /// <summary>So much time passes at once for game and server.</summary>
    public void Skip(TimeSpan time) => stageStart += time;

    /// <summary>Sets the clock of both, ahead or back.</summary>
    public void SetClock(TimeSpan by)
    {
        Skip(by);
        setBy += by;
    }

    /// <summary>Starts the game on this server, or starts it again without a word to the run before.</summary>
    public void StartGame(KeyValueStore store)
    {
        (stageStart, nextTick) = (Now, Now);
        // The channel of a program that has ended is closed by the system.
        channel?.Dispose();
        GameRun.Start(folder, store, seed, () => Now, () => (long)(Now - setBy - DateTime.UnixEpoch).TotalMilliseconds);
        Stage.Root.AddChild("Server").Add(new Clockwork(this));
    }

    /// <summary>Ends the game without a word to it, and comes home again after a while.</summary>
    public void ComeBack(TimeSpan later = default)
    {
        Skip(later);
        StartGame(Stage.Store);
        GameRun.PlayUntilHome();
    }

    public (int Errno, string Errmsg, byte[] Reply) Handle(string? token, string request, byte[] message)
    {
        var fault = Fault(request);
        if (request == nameof(CSendEvents) && fault != WireFault.RequestLost)
            Reported?.Invoke(CSendEvents.Parser.ParseFrom(message));
        if (fault != WireFault.RequestLost && server.Handle(token, request, message) is var (errno, errmsg, reply)
            && fault == WireFault.None)
            return (errno, errmsg, Forge(request, reply));
        return ((int)ErrorCode.HttpError, "no answer", []);
    }

    public IDisposable? Listen(string? token, Action<string, byte[]> hear) => channel = server.Listen(token, hear);

    public override DateTimeOffset GetUtcNow() => Now;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        tick = () => callback(state);
        return base.CreateTimer(callback, state, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
    }

    public void Dispose()
    {
        Stage.Reset();
        APIManager.NextDoor = null;
        ConfigurationController.Instance = usualSettings;
        Task.Run(() => server.DisposeAsync().AsTask()).Wait();
    }

    /// <summary>Runs the server's timer once a second of the stage.</summary>
    sealed class Clockwork(LocalServer owner) : Component
    {
        protected override void OnUpdate(float seconds)
        {
            if (owner.Now < owner.nextTick)
                return;
            owner.nextTick = owner.Now.AddSeconds(1);
            owner.tick?.Invoke();
        }
    }
}

public enum WireFault { None, RequestLost, ReplyLost }
