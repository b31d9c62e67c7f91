using Dwellory.Server;

namespace Dwellory.Desktop;

/// <summary>
/// What the game stands on: the player's folder, the values in it, and a server, which is one of its own in this process or the
/// one that was asked for. All of it gets ready on another thread, while the window opens.
/// </summary>
sealed class Foundation : IDisposable
{
    readonly Options options;
    readonly Stack<IDisposable> parts = new();
    Task preparing;
    KeyValueStore? store;
    GameServer? server;

    public Foundation(Options options)
    {
        this.options = options;
        preparing = Task.Run(Prepare);
    }

    /// <summary>The obstacle is another game with the same folder.</summary>
    public bool IsGameRunning { get; private set; }

    /// <summary>Waits until all is ready. Returns what keeps the game from starting, if anything.</summary>
    public Exception? FindObstacle()
    {
        try
        {
            preparing.GetAwaiter().GetResult();
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidOperationException)
        {
            return error;
        }
    }

    /// <summary>Begins anew after an obstacle.</summary>
    public void TryAgain() => preparing = Task.Run(Prepare);

    /// <summary>Tells the game where to find its values and its server.</summary>
    public void TellGame()
    {
        Stage.Store = store!;
        var (address, secret) = server is null
            ? (options.Server!.GetLeftPart(UriPartial.Authority), options.ServerSecret)
            : (server.Url, server.Secret);
        ConfigurationController.Instance = ConfigurationController.Instance.ServedBy(address, secret) with { IsElsewhere = server is null };
    }

    async Task Prepare()
    {
        try
        {
            IsGameRunning = true;
            parts.Push(FolderLock.Take(
                options.DataFolder, "game.lock", $"The game is running already with the data in {options.DataFolder}."));
            IsGameRunning = false;
            // A first start writes both.
            _ = Machine.Id;
            RijndaelManager.ReadKey();
            if (options.Server is null)
                parts.Push(new Running(server = await StartServer()));
            else if (await SecretCheck.IsWrong(options.Server, options.ServerSecret))
                throw new FormatException($"{options.Server} has another secret than the variable {Options.SecretVariable}.");
            parts.Push(store = new KeyValueStore(Path.Combine(options.DataFolder, "store.json")));
        }
        catch (Exception error)
        {
            IsGameRunning &= error is FolderException;
            Close();
            throw;
        }
    }

    Task<GameServer> StartServer()
    {
        var content = new BuiltContent(FilePathTools.StreamingAssetsPath);
        return GameServer.Start(new ServerOptions
        {
            DataFolder = Path.Combine(options.DataFolder, "server"),
            Tables = LoadTables(content),
            Content = content,
            CalendarDay = options.CalendarDay,
            AllowsCheats = options.IsDebugBuild,
        });
    }

    static GameTables LoadTables(BuiltContent content)
    {
        try
        {
            return GameTables.Load(content);
        }
        catch (InvalidDataException)
        {
            throw new InvalidDataException(ProgramFolder.Complain("is damaged"));
        }
    }

    void Close()
    {
        while (parts.TryPop(out var part))
            part.Dispose();
    }

    public void Dispose()
    {
        if (preparing.IsCompletedSuccessfully)
            Close();
    }

    sealed class Running(GameServer server) : IDisposable
    {
        public void Dispose() => server.DisposeAsync().AsTask().Wait();
    }
}
