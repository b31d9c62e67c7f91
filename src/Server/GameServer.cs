using System.Net;
using Google.Protobuf;
using Microsoft.AspNetCore.Builder;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>
/// The game server: it answers requests and keeps the players. Clients come over the web, or call it directly
/// in the same process, as a scripted run does that is faster than real time.
/// </summary>
public sealed class GameServer : IAsyncDisposable
{
    readonly Dispatcher dispatcher;
    readonly Logins logins;
    readonly FileStream folderLock;
    WebApplication? web;

    GameServer(ServerOptions options)
    {
        folderLock = LockFolder(options.DataFolder);
        Secret = ServerFile.SecretOf(options.DataFolder);
        var players = new PlayerStore(Path.Combine(options.DataFolder, "players"), options.Random);
        var economy = new Economy(options.Tables, options.Clock);
        logins = new Logins(players, options.Clock);
        dispatcher = new Dispatcher(economy);
        new AccountRequests(players, logins, options.Clock, Secret).AddTo(dispatcher);
        new ProfileRequests().AddTo(dispatcher);
        new BagRequests(economy, options.Tables).AddTo(dispatcher);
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
            var http = new HttpDoor(server);
            (server.web, server.Url) = await WebHost.Start(new IPEndPoint(options.Address, options.Port), host => host.Run(http.Answer));
            new ServerFile(server.Url, server.Secret).Write(options.DataFolder);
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

    public async ValueTask DisposeAsync()
    {
        if (web != null)
            await web.DisposeAsync();
        folderLock.Dispose();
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
}
