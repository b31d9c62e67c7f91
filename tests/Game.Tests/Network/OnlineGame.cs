using Dwellory.Server;
using Dwellory.Tables.Tests;

namespace Game.Tests.Network;

/// <summary>An installed game and a real game server, which both can be started again.</summary>
public abstract class OnlineGame : IAsyncLifetime
{
    readonly string folder = Directory.CreateTempSubdirectory("dwellory-online").FullName;
    readonly string usualFolder = Machine.DataFolder;

    protected static readonly TimeSpan ServerAhead = TimeSpan.FromHours(5);

    protected GameServer Server { get; private set; } = null!;

    protected static APIManager Api => APIManager.Instance;
    protected static AccountManager Account => AccountManager.Instance;
    protected static StorageManager Save => StorageManager.Instance;

    public async ValueTask InitializeAsync()
    {
        TableLog.Error = _ => { };
        Machine.DataFolder = folder;
        Server = await StartServer();
        StartGame(new KeyValueStore());
    }

    public async ValueTask DisposeAsync()
    {
        APIManager.NextDoor = null;
        ConfigurationController.Instance = null!;
        Stage.Reset();
        Machine.DataFolder = usualFolder;
        await Server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    protected async Task RestartServer()
    {
        await Server.DisposeAsync();
        Server = await StartServer();
    }

    /// <summary>Ends the program and starts it again with what it has stored, or with the store of another computer.</summary>
    protected void StartGame(KeyValueStore store)
    {
        Stage.Reset(() => DateTime.UtcNow);
        Stage.Store = store;
        ConfigurationController.Instance = new ConfigurationController
        {
            API_Server_URL_Beta = Server.Url,
            API_Server_Secret_Beta = Server.Secret,
            Socket_IO_Enabled = true,
        };
        IServerClient.Current = Api;
        Save.Init([new StorageCommon(), new StorageCook()]);
        Account.Init();
    }

    /// <summary>Plays until something has happened. Answers come in real time, so this waits a little between frames.</summary>
    protected static void PlayUntil(Func<bool> happened)
    {
        for (var end = DateTime.UtcNow.AddSeconds(20); !happened(); Thread.Sleep(1))
        {
            Assert.True(DateTime.UtcNow < end, "It did not happen in 20 seconds.");
            Stage.Step(1 / 60f);
            Stage.EndFrame();
        }
    }

    /// <summary>The reply, or the error, of a request.</summary>
    protected static (ErrorCode Error, TReply? Reply) Ask<TRequest, TReply>(TRequest request)
        where TRequest : Google.Protobuf.IMessage where TReply : class, Google.Protobuf.IMessage
    {
        (ErrorCode, TReply?)? answer = null;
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

    Task<GameServer> StartServer() => GameServer.Start(new ServerOptions
    {
        DataFolder = System.IO.Path.Combine(folder, "server"),
        Tables = new GameTables(new WrittenTexts()),
        AllowsCheats = true,
        Clock = new ClockOfAnotherCountry(),
    });

    /// <summary>No two computers agree on the time.</summary>
    sealed class ClockOfAnotherCountry : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + ServerAhead;
    }
}
