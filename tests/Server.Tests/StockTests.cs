/*
 * Tests the socket protocol against the stock socket.io packages, once from each side: client.mjs
 * puts a request to our GameServer, and our SocketChannel puts one to server.mjs. Both scripts run
 * under Node in the Stock folder, and InitializeAsync sees to their packages before a test begins.
 * They report through standard output, client.mjs with one line of JSON and server.mjs with its
 * port.
 */
using System.Diagnostics;
using System.Net.WebSockets;
using System.Runtime.CompilerServices;
using System.Text.Json;
using TorvikSDK.Network.API;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server.Tests;

/// <summary>Our end of the socket channel against the programs that everybody uses.</summary>
public sealed class StockTests : IAsyncLifetime
{
    static CancellationToken Cancel => TestContext.Current.CancellationToken;

    static readonly string Folder = Path.Combine(Path.GetDirectoryName(ThisFile())!, "Stock");

    public async ValueTask InitializeAsync()
    {
        // xUnit runs this before each test, so a node_modules folder that is already there spares
        // the install.
        if (Directory.Exists(Path.Combine(Folder, "node_modules")))
            return;
        using var install = Start("npm", "ci", "--no-audit", "--no-fund");
        await install.WaitForExitAsync(Cancel);
        Assert.Equal(0, install.ExitCode);
    }

    public ValueTask DisposeAsync() => ValueTask.CompletedTask;

    [Fact]
    public async Task A_stock_client_gets_its_answer_from_our_server()
    {
        await using var village = await Village.Found();
        var player = await village.Enter();
        var codec = new BodyCodec(village.Server.Secret);
        // client.mjs sends false as the packed flag, so the body must not be packed.
        var request = Convert.ToHexStringLower(codec.Encode(new CGetConfig { Route = "minSupportAppVer" }, mayPack: false).Body);

        var answer = await Run("client.mjs", village.Server.Url, player.Token!, "CGetConfig", request);
        Assert.Equal(0, answer.GetProperty("errno").GetInt32());
        var body = codec.Decode(Convert.FromHexString(answer.GetProperty("body").GetString()!), answer.GetProperty("packed").GetBoolean());
        Assert.Equal("""{"google":0}""", SGetConfig.Parser.ParseFrom(body).Config.Json);

        // The token "x" is refused on connecting, so the script prints that error and its request
        // is never sent.
        Assert.Equal("token expired", (await Run("client.mjs", village.Server.Url, "x", "CHeartBeat", "")).GetProperty("refused").GetString());
    }

    [Fact]
    public async Task Our_channel_gets_its_answer_from_a_stock_server()
    {
        using var server = Start("node", "server.mjs");
        // The port is written once the server listens, so this read also waits until it can be
        // connected to.
        var port = await server.StandardOutput.ReadLineAsync(Cancel);
        using var socket = new ClientWebSocket();
        await socket.ConnectAsync(new Uri($"ws://127.0.0.1:{port}/socket.io/?{SocketChannel.Protocol}"), Cancel);
        using var channel = new SocketChannel(socket);

        Assert.Equal(SocketPacketType.Open, (await channel.Receive(Cancel))?.Type);
        await channel.Send(new SocketPacket(SocketPacketType.Connect), Cancel);
        Assert.Equal(SocketPacketType.Connect, (await channel.Receive(Cancel))?.Type);
        await channel.Send(SocketPacket.Request(3, "CSpin", [8, 1], packed: true), Cancel);
        // server.mjs pushes before it answers, so the two packets are read in this order.
        var push = await channel.Receive(Cancel);
        var answer = await channel.Receive(Cancel);

        Assert.Equal(("/push", "PSteal", "0801"), (push!.Text(0), push.Text(1), Convert.ToHexString(push.Body)));
        Assert.Equal((3, "0", "0801", true), (answer!.Id!.Value, answer.Text(0), Convert.ToHexString(answer.Body), answer.Flag(3)));
        // The end of its input makes server.mjs exit; otherwise the wait below would last until
        // the test is cancelled.
        server.StandardInput.Close();
        await server.WaitForExitAsync(Cancel);
    }

    static async Task<JsonElement> Run(string script, params string[] arguments)
    {
        using var process = Start("node", [script, .. arguments]);
        return JsonDocument.Parse(await process.StandardOutput.ReadToEndAsync(Cancel)).RootElement;
    }

    static Process Start(string program, params string[] arguments) => Process.Start(new ProcessStartInfo(program, arguments)
    {
        WorkingDirectory = Folder,
        RedirectStandardInput = true,
        RedirectStandardOutput = true,
    })!;

    /// <summary>
    /// The compiler fills in the path of this source file, so Folder lies in the source tree, not
    /// beside the built assembly.
    /// </summary>
    static string ThisFile([CallerFilePath] string path = "") => path;
}
