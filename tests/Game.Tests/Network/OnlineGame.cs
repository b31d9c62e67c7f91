/*
 * Gives each test a game and a real server that can be restarted apart from each other.
 * InitializeAsync starts the server first, because StartGame copies its address and secret into
 * the configuration. The server's data stays in the computer's folder over a restart, while the
 * game has just the store it is given. Ask and Login turn calls with callbacks into plain ones by
 * playing on until the answer is there. StillClock holds the server's time still.
 */
using Dwellory.Server;
using Dwellory.Tables.Tests;
using Game.Tests.App;

namespace Game.Tests.Network;

/// <summary>An installed game and a real game server, which both can be started again.</summary>
public abstract class OnlineGame : IAsyncLifetime
{
    readonly Computer computer = new();

    /// <summary>
    /// The game's clock starts here, at 12:00. The server's stands at 17:00, five hours ahead, so
    /// code that mixes the two times shows up.
    /// </summary>
    protected static readonly DateTime Today = new(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>No two computers agree on the time.</summary>
    protected static readonly TimeSpan ServerAhead = TimeSpan.FromHours(5);

    protected GameServer Server { get; private set; } = null!;

    protected static APIManager Api => APIManager.Instance;
    protected static AccountManager Account => AccountManager.Instance;
    protected static StorageManager Save => StorageManager.Instance;

    public async ValueTask InitializeAsync()
    {
        TableLog.Error = _ => { };
        Server = await StartServer();
        StartGame(new KeyValueStore());
    }

    public async ValueTask DisposeAsync()
    {
        // The game goes first, then the server, and the folder last, because the server keeps its
        // data in it.
        Stage.Reset();
        await Server.DisposeAsync();
        computer.Dispose();
        GC.SuppressFinalize(this);
    }

    protected async Task RestartServer()
    {
        // The old server must let go of the data folder before the new one opens it. A running
        // game keeps its configuration, so call StartGame afterwards to take up the new server.
        await Server.DisposeAsync();
        Server = await StartServer();
    }

    /// <summary>Ends the program and starts it again with what it has stored, or with the store of another computer.</summary>
    protected void StartGame(KeyValueStore store)
    {
        // The reset comes before the rest, which sets up the fresh stage. The store has to be in
        // place before Save and Account are initialised, since they begin with what it holds.
        Stage.Reset(() => Today);
        Stage.Store = store;
        ConfigurationController.Instance = new ConfigurationController
        {
            API_Server_URL_Beta = Server.Url,
            API_Server_Secret_Beta = Server.Secret,
            API_Server_Timeout_Beta = RealTime.NoTimeout,
            Socket_IO_Enabled = true,
        };
        IServerClient.Current = Api;
        Save.Init([new StorageCommon(), new StorageCook()]);
        Account.Init();
    }

    protected static void PlayUntil(Func<bool> happened) => RealTime.PlayUntil(happened);

    /// <summary>The reply, or the error, of a request.</summary>
    protected static (ErrorCode Error, TReply? Reply) Ask<TRequest, TReply>(TRequest request)
        where TRequest : Google.Protobuf.IMessage where TReply : class, Google.Protobuf.IMessage
    {
        (ErrorCode, TReply?)? answer = null;
        // Both callbacks fill the same variable, so the wait ends on success and on error alike.
        // An error may carry a reply as well, and it is passed on.
        Api.Send<TRequest, TReply>(request, reply => answer = (ErrorCode.Success, reply), (error, _, reply) => answer = (error, reply));
        PlayUntil(() => answer != null);
        return answer!.Value;
    }

    protected static bool Login()
    {
        bool? result = null;
        Account.Login(answer => result = answer);
        PlayUntil(() => result != null);
        return result!.Value;
    }

    /// <summary>
    /// The folder is the same at each start, which is how players and tokens outlast RestartServer.
    /// </summary>
    Task<GameServer> StartServer() => GameServer.Start(new ServerOptions
    {
        DataFolder = System.IO.Path.Combine(computer.Folder, "server"),
        Tables = new GameTables(new WrittenTexts()),
        AllowsCheats = true,
        Clock = new StillClock(Today + ServerAhead),
    });
}

sealed class StillClock(DateTime now) : TimeProvider
{
    /// <summary>
    /// The conversion goes by the kind of the DateTime, so pass a UTC time; a local or unspecified
    /// one is taken with the computer's own offset.
    /// </summary>
    public override DateTimeOffset GetUtcNow() => now;
}
