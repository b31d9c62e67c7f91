using Dwellory.Server;
using Dwellory.Tables;
using TorvikSDK;

namespace Dwellory.Desktop;

/// <summary>The server that the game plays on: one of its own, in this process, or the one that was asked for.</summary>
sealed class GameConnection : IDisposable
{
    /// <summary>Holds the secret of a server that was named on the command line, which others can read.</summary>
    const string SecretVariable = "DWELLORY_SERVER_SECRET";

    readonly Task<GameServer>? own;
    readonly Uri? other;

    GameConnection(Task<GameServer>? own, Uri? other) => (this.own, this.other) = (own, other);

    public static GameConnection Open(Options options) =>
        options.Server is { } other ? new(null, other) : new(Task.Run(() => Start(options)), null);

    /// <summary>Waits until the server is ready and tells the game where to find it.</summary>
    /// <exception cref="NoServerException">The game's own server could not start.</exception>
    public void TellGame()
    {
        var (address, secret) = own is null
            ? (other!.GetLeftPart(UriPartial.Authority), Environment.GetEnvironmentVariable(SecretVariable) ?? "")
            : (Server.Url, Server.Secret);
        ConfigurationController.Instance = ConfigurationController.Instance.ServedBy(address, secret);
    }

    GameServer Server
    {
        get
        {
            try
            {
                return own!.GetAwaiter().GetResult();
            }
            catch (Exception error) when (error is InvalidOperationException or IOException or UnauthorizedAccessException)
            {
                throw new NoServerException($"The game's server can't start. {error.Message}");
            }
        }
    }

    static Task<GameServer> Start(Options options)
    {
        var content = new BuiltContent(Options.ContentFolder);
        return GameServer.Start(new ServerOptions
        {
            DataFolder = Path.Combine(options.DataFolder, "server"),
            Tables = GameTables.Load(content),
            Content = content,
            CalendarDay = options.CalendarDay,
            AllowsCheats = options.IsDebugBuild,
        });
    }

    public void Dispose()
    {
        if (own is { IsCompletedSuccessfully: true })
            own.Result.DisposeAsync().AsTask().Wait();
    }
}

sealed class NoServerException(string message) : Exception(message);
