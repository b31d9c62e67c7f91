using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using TorvikSDK.Network.API;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>
/// The game server: it answers requests and keeps the players. Clients come over the web, or call it directly
/// in the same process, as a scripted run does that is faster than real time.
/// </summary>
public sealed class GameServer : IAsyncDisposable
{
    static readonly TimeSpan LookAround = TimeSpan.FromSeconds(1);

    /// <summary>The address by which the present request has come. Other computers know the server by others than its own one.</summary>
    readonly AsyncLocal<string?> askedAt = new();

    readonly IDisposable folderLock;
    readonly Pictures pictures;
    readonly Pages pages;
    readonly Town town;
    readonly Doorkeeper keeper = new();
    readonly CancellationTokenSource closing = new();
    WebApplication? web;
    ITimer? clockwork;

    GameServer(ServerOptions options)
    {
        folderLock = FolderLock.Take(
            options.DataFolder, "server.lock", $"Another game server already keeps its players in {options.DataFolder}.");
        Secret = ServerFile.SecretOf(options.DataFolder);
        Codec = new BodyCodec(Secret);
        pictures = new Pictures(Path.Combine(options.DataFolder, "pictures"), () => askedAt.Value ?? Url);
        pages = new Pages(() => askedAt.Value ?? Url);
        town = new Town(options, Secret, pictures, pages);
    }

    /// <summary>Where clients find the server, such as "http://127.0.0.1:4567". Paths start right after it.</summary>
    public string Url { get; private set; } = "";

    /// <summary>Proves that a login comes from a client of ours, and enciphers all bodies.</summary>
    public string Secret { get; }

    internal BodyCodec Codec { get; }

    public static async Task<GameServer> Start(ServerOptions options)
    {
        var server = new GameServer(options);
        try
        {
            (server.web, server.Url) =
                await WebHost.Start(new(options.Address, options.Port), server.keeper, host => server.AddDoors(host, options.Content));
            new ServerFile(server.Url, server.Secret).Write(options.DataFolder);
            server.clockwork = options.Clock.CreateTimer(_ => server.town.PassTime(), null, LookAround, LookAround);
            return server;
        }
        catch
        {
            await server.DisposeAsync();
            throw;
        }
    }

    /// <summary>
    /// Answers one request: the token of its player, its class name ("CSpin") and its bytes, neither packed nor enciphered.
    /// </summary>
    public Answer Handle(string? token, string requestClass, byte[] message) => town.Handle(token, requestClass, message);

    /// <summary>Answers a request whose body comes as it travels and unpacks to no more than <paramref name="limit"/> bytes.</summary>
    internal Answer HandleBody(string? token, string requestClass, byte[] body, bool packed, int limit = BodyCodec.MaxMessage)
    {
        try
        {
            return Handle(token, requestClass, Codec.Decode(body, packed, limit));
        }
        catch (InvalidDataException)
        {
            return new Answer((int)ErrorCode.ParameterError, "unreadable request", []);
        }
    }

    /// <summary>
    /// From now on the player hears what they did not ask for: class name ("PSteal") and bytes. It comes on any thread
    /// and must be taken at once. Null when the token speaks for nobody.
    /// </summary>
    public IDisposable? Listen(string? token, Action<string, byte[]> hear) => town.Listen(token, hear);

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
        var (http, socket, files) = (new HttpDoor(this, keeper), new SocketDoor(this, closing.Token), new FileDoor(content, pictures));
        var pageDoor = new PageDoor(pages, content);
        host.UseWebSockets();
        host.Use((context, next) =>
        {
            askedAt.Value = $"{context.Request.Scheme}://{context.Request.Host}";
            if (town.Knows(TokenOf(context.Request)))
                keeper.Welcome(context);
            return next(context);
        });
        host.Run(context =>
            SocketDoor.IsMeant(context) ? socket.Answer(context)
            : pageDoor.Find(context.Request) is { } page ? page.ExecuteAsync(context)
            : FileDoor.IsMeant(context) ? files.Answer(context)
            : http.Answer(context));
    }

    /// <summary>Requests bring the token in a header, the channel in its address.</summary>
    static string? TokenOf(HttpRequest request) => request.Headers[Headers.Token].FirstOrDefault() ?? request.Query[Headers.Token];
}
