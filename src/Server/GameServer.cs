using System.Net;
using Google.Protobuf;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>
/// The game server: it answers requests and keeps the players. Clients come over the web, or call it directly
/// in the same process, as a scripted run does that is faster than real time.
/// </summary>
public sealed class GameServer : IAsyncDisposable
{
    static readonly TimeSpan LookAround = TimeSpan.FromSeconds(1);

    readonly Dispatcher dispatcher;
    readonly Logins logins;
    readonly PassingTime time;
    readonly FileStream folderLock;
    readonly CancellationTokenSource closing = new();
    readonly HashSet<Player> listeners = [];
    WebApplication? web;
    ITimer? clockwork;

    GameServer(ServerOptions options)
    {
        folderLock = LockFolder(options.DataFolder);
        Secret = ServerFile.SecretOf(options.DataFolder);

        var players = new PlayerStore(Path.Combine(options.DataFolder, "players"), options.Random);
        var economy = new Economy(options.Tables, options.Clock);
        var robots = new Robots(options.Tables);
        var callers = new Callers(robots, options.Clock);
        var wheel = new WheelRules(options.Tables);
        var goods = new Goods(options.Tables);
        logins = new Logins(players, options.Clock);
        time = new PassingTime(economy, callers);
        dispatcher = new Dispatcher(time);
        new AccountRequests(players, logins, economy, options.Clock, Secret).AddTo(dispatcher);
        new ProfileRequests().AddTo(dispatcher);
        new BagRequests(economy, wheel, options.Tables).AddTo(dispatcher);
        new WheelRequests(wheel, economy).AddTo(dispatcher);
        new NeighbourRequests(robots, wheel).AddTo(dispatcher);
        new TreeRequests(economy, options.Tables).AddTo(dispatcher);
        new ClaimRequests(goods).AddTo(dispatcher);
        new OrderRequests(goods).AddTo(dispatcher);
        new CalendarRequests(options.Tables, options.Content, options.Clock).AddTo(dispatcher);
        new LetterRequests(options.Tables, goods, options.Clock).AddTo(dispatcher);
    }

    /// <summary>Where clients find the server, such as "http://127.0.0.1:4567". Paths start right after it.</summary>
    public string Url { get; private set; } = "";

    /// <summary>Proves that a login comes from a client of ours, and enciphers all bodies.</summary>
    public string Secret { get; }

    public static async Task<GameServer> Start(ServerOptions options)
    {
        var server = new GameServer(options);
        try
        {
            (server.web, server.Url) = await WebHost.Start(new IPEndPoint(options.Address, options.Port), host => server.AddDoors(host, options.Content));
            new ServerFile(server.Url, server.Secret).Write(options.DataFolder);
            server.clockwork = options.Clock.CreateTimer(_ => server.PassTime(), null, LookAround, LookAround);
            return server;
        }
        catch
        {
            await server.DisposeAsync();
            throw;
        }
    }

    /// <summary>Answers one request: the token of its player, its class name ("CSpin") and its bytes, neither packed nor enciphered.</summary>
    public Answer Handle(string? token, string requestClass, byte[] message)
    {
        try
        {
            return new Answer(0, "", dispatcher.Handle(requestClass, message, () => logins.Find(token)).ToByteArray());
        }
        catch (RequestRefused refusal)
        {
            return new Answer((int)refusal.Error, refusal.Message, refusal.Reply?.ToByteArray() ?? []);
        }
        catch (Exception error)
        {
            Console.Error.WriteLine($"The server failed at {requestClass}: {error}");
            return new Answer((int)ErrorCode.UnknownError, "server error", []);
        }
    }

    /// <summary>
    /// From now on the player hears what they did not ask for: class name ("PSteal") and bytes. It comes on any thread
    /// and must be taken at once. Null when the token speaks for nobody.
    /// </summary>
    public IDisposable? Listen(string? token, Action<string, byte[]> hear)
    {
        if (logins.Find(token) is not { } player)
            return null;
        void Tell(IMessage message) => hear(message.Descriptor.Name, message.ToByteArray());
        player.Told += Tell;
        lock (listeners)
            listeners.Add(player);
        return new Listening(() =>
        {
            player.Told -= Tell;
            lock (listeners)
                if (!player.IsHeard)
                    listeners.Remove(player);
        });
    }

    public async ValueTask DisposeAsync()
    {
        await closing.CancelAsync();
        if (clockwork != null)
            await clockwork.DisposeAsync();
        if (web != null)
            await web.DisposeAsync();
        folderLock.Dispose();
    }

    void AddDoors(WebApplication host, BuiltContent? content)
    {
        var (http, socket) = (new HttpDoor(this), new SocketDoor(this, closing.Token));
        host.UseWebSockets();
        host.Run(context =>
            SocketDoor.IsMeant(context) ? socket.Answer(context)
            : content != null && context.Request.Path.StartsWithSegments(ContentDoor.Path, out var path) ? new ContentDoor(content).Answer(context, path.Value!.TrimStart('/'))
            : http.Answer(context));
    }

    /// <summary>Whoever listens hears at once what time has brought. All others learn it with their next request.</summary>
    void PassTime()
    {
        Player[] players;
        lock (listeners)
            players = [.. listeners];
        foreach (var player in players)
            try
            {
                time.Pass(player);
            }
            catch (IOException error)
            {
                Console.Error.WriteLine($"Player {player.Id} can't be stored: {error.Message}");
            }
    }

    static FileStream LockFolder(string folder)
    {
        Directory.CreateDirectory(folder);
        try
        {
            return new FileStream(Path.Combine(folder, "server.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException)
        {
            throw new InvalidOperationException($"Another game server already keeps its players in {folder}.");
        }
    }

    sealed class Listening(Action end) : IDisposable
    {
        public void Dispose() => end();
    }
}
