/*
 * Talks to the server from outside over HTTP, raw TCP lines and WebSockets, and checks what it
 * does with malformed bodies, foreign tokens, oversized or unfinished requests, pushed messages
 * and content downloads. The tests share the village and the logged-in client that Inhabited sets
 * up. Several send a heartbeat from that client at the end, which shows that the server still
 * answers its player after the trouble before. Connect builds on Open and goes one step further in
 * the handshake, while Raw writes requests by hand where HttpClient would not send them as they
 * are.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text;
using TorvikSDK.Network.API;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server.Tests;

/// <summary>For tests that measure the memory of the whole process: they run when all others are done.</summary>
[CollectionDefinition(DisableParallelization = true)]
public sealed class Alone;

[Collection<Alone>]
public sealed class DoorTests : Inhabited
{
    /// <summary>
    /// Asked anew at each use, so it belongs to the test that is running. A static field would keep
    /// the token of the first test.
    /// </summary>
    static CancellationToken Cancel => TestContext.Current.CancellationToken;

    [Fact]
    public async Task Nonsense_gets_an_error_and_costs_the_others_nothing()
    {
        // The garbage is encoded with the server's own secret, so it survives decoding and fails
        // only as a message: 0x0A announces field 1 with a length, 0x7F says 127 bytes, and none
        // follow.
        var codec = new BodyCodec(village.Server.Secret);
        var garbage = codec.Encode([0x0A, 0x7F], mayPack: false).Body;
        // Zeros pack down to a small body, so the limit has to hold for the unpacked size, here
        // one byte above MaxMessage.
        var bomb = RC4.Encrypt(Encoding.UTF8.GetBytes(village.Server.Secret), Gzip.Pack(new byte[BodyCodec.MaxMessage + 1]));

        // The same bytes go out under both flags. They were never packed, so with packed: true the
        // unpacking already has to fail, and the error must be the same.
        Assert.Equal(ErrorCode.ParameterError, (await client.Send<SSpin>("CSpin", garbage, packed: false)).Error);
        Assert.Equal(ErrorCode.ParameterError, (await client.Send<SSpin>("CSpin", garbage, packed: true)).Error);
        Assert.Equal(ErrorCode.ParameterError, (await client.Send<SCreateProfile>("CCreateProfile", bomb, packed: true)).Error);
        Assert.Equal((int)ErrorCode.ApiNotExistsError, village.Server.Handle(client.Token, "CNothing", []).Errno);
        // SSpin is the name of an answer. It exists as a message type but must not be found as a
        // request.
        Assert.Equal((int)ErrorCode.ApiNotExistsError, village.Server.Handle(client.Token, "SSpin", []).Errno);
        // The last token starts with the whole valid one, so a check of the beginning alone would
        // let it through.
        foreach (var token in new[] { "", "x", "100001.x", "999.x", client.Token + "x" })
            Assert.Equal(ErrorCode.TokenExpireError, await new Client(village.Server) { Token = token }.Refusal(new CHeartBeat()));
        Assert.StartsWith("HTTP/1.1 431", await Raw("GET / HTTP/1.1\r\nHost: localhost\r\nX: " + new string('x', 100_000)));
        // The line comes from this very machine, yet with a foreign name in Host the answer is
        // 403.
        Assert.StartsWith("HTTP/1.1 403", await Raw("POST /api/heart_beat HTTP/1.1\r\nHost: game.example\r\nContent-Length: 0\r\n\r\n"));

        await client.Ask<SHeartBeat>(new CHeartBeat());
    }

    [Fact]
    public async Task The_channel_answers_requests_and_tells_what_nobody_asked_for()
    {
        await client.Ask<SPrepareSpin>(new CPrepareSpin { AreaId = 100 });
        var energy = 0u;
        // Four spins bring the energy below the full 120, or there would be nothing to restore and
        // to tell later on. The value after the last spin is the base of the range checked below.
        for (var spin = 0; spin < 4; spin++)
            energy = (await client.Ask<SSpin>(new CSpin { MultipleCount = 1 })).Bag.SpinEnergy;
        using var channel = await Connect(client.Token);
        var codec = new BodyCodec(village.Server.Secret);
        Assert.Equal(SocketPacketType.Connect, (await channel.Receive(Cancel))?.Type);

        await channel.Send(SocketPacket.Request(7, "CUnlockFriendTree", [], packed: false), Cancel);
        var reply = await channel.Receive(Cancel);
        // An answer carries the id of its request, the error number as its first text, with "0"
        // for success, and a flag that tells Decode whether the body is packed.
        Assert.Equal((SocketPacketType.Ack, 7, "0"), (reply!.Type, reply.Id!.Value, reply.Text(0)));
        Assert.Equal(30u, SUnlockFriendTree.Parser.ParseFrom(codec.Decode(reply.Body, reply.Flag(3))).Bag.FriendToken);
        // The tree has given 30 apples, so spending 99 is refused. The refusal comes as an
        // ordinary answer, and the channel stays open for what follows.
        await channel.Send(SocketPacket.Request(8, "CUseFriendToken", codec.Encode(new CUseFriendToken { Count = 99 }, false).Body, packed: false), Cancel);
        Assert.Equal("182", (await channel.Receive(Cancel))!.Text(0));

        village.Clock.Pass(TimeSpan.FromHours(1));
        village.Clock.Ring();
        var push = await channel.Receive(Cancel);
        Assert.Equal(("/push", "PSpinEnergyRestore"), (push!.Text(0), push.Text(1)));
        // An hour restores up to 60 energy, ten for every ten minutes, and four spins cost 40 at
        // most. The value must have grown but may not pass 120.
        Assert.InRange(PSpinEnergyRestore.Parser.ParseFrom(codec.Decode(push.Body, false)).Bag.SpinEnergy, energy + 1, 120u);
        push = await channel.Receive(Cancel);
        Assert.Equal(("/push", "PFriendTreeRestore"), (push!.Text(0), push.Text(1)));
        Assert.Equal(10u, PFriendTreeRestore.Parser.ParseFrom(codec.Decode(push.Body, false)).Bag.FriendTreeCount);
        // It is told once.
        await client.Ask<SHeartBeat>(new CHeartBeat());
        await channel.Send(SocketPacket.Request(9, "CHeartBeat", [], packed: false), Cancel);
        // A push told a second time would arrive ahead of this answer, and the Id would not be 9.
        Assert.Equal(9, (await channel.Receive(Cancel))!.Id);
    }

    [Fact]
    public async Task The_channel_is_closed_to_foreign_tokens_and_garbled_packets()
    {
        // A wrong token still gets the Open packet that Connect waits for. It is refused only in
        // answer to the Connect packet, and the null after that means the line has ended.
        using var foreign = await Connect("100001.x");
        Assert.Equal(SocketPacketType.ConnectError, (await foreign.Receive(Cancel))?.Type);
        Assert.Null(await foreign.Receive(Cancel));

        // The bare socket is kept beside the channel because SocketChannel sends well-formed
        // packets only through SocketPacket; the nonsense goes around it, and the channel then
        // reads what comes back.
        using var socket = await Open(client.Token);
        using var garbled = new SocketChannel(socket);
        await socket.SendAsync("9 nonsense"u8.ToArray(), WebSocketMessageType.Text, true, Cancel);
        Assert.Equal(SocketPacketType.Open, (await garbled.Receive(Cancel))?.Type);
        Assert.Null(await garbled.Receive(Cancel));
    }

    /// <summary>
    /// The first case breaks the limit on size, with one attachment of 2000 bytes before any login.
    /// The second breaks the limit on number, with two small attachments from a player.
    /// </summary>
    [Theory]
    [InlineData(false, 1, 2000)]
    [InlineData(true, 2, 10)]
    public async Task The_channel_takes_little_from_strangers_and_one_attachment_from_players(bool isIn, int attachments, int bytes)
    {
        // The stranger stops after opening the socket and never sends the Connect packet, so for
        // the server nobody has logged in on this line.
        using var channel = isIn ? await Connect(client.Token) : new SocketChannel(await Open("nobody"));
        // Takes the packet that is already on its way, Connect for the player and Open for the
        // stranger, so that the next Receive can find nothing but the end.
        await channel.Receive(Cancel);
        var request = SocketPacket.Request(7, "CHeartBeat", [], packed: false);

        // The line ends: politely, or while the rest is still being sent.
        var end = await Record.ExceptionAsync(async () =>
        {
            await channel.Send(request with { Attachments = [.. Enumerable.Repeat(new byte[bytes], attachments)] }, Cancel);
            Assert.Null(await channel.Receive(Cancel).WaitAsync(TimeSpan.FromSeconds(15), Cancel));
        });

        // A line left open runs into the 15 seconds and gives a TimeoutException, and a packet
        // received instead of the end gives a failed assertion. Both are recorded above and fail
        // here.
        Assert.True(end is null or WebSocketException, end?.Message);
    }

    [Fact]
    public async Task However_many_strangers_come_players_stay_and_are_answered()
    {
        using var channel = await Connect(client.Token);
        Assert.Equal(SocketPacketType.Connect, (await channel.Receive(Cancel))?.Type);
        List<TcpClient> strangers = [];
        // These lines connect and send nothing. With twice the number allowed, at least
        // MostStrangers of them have to be closed by the server.
        for (var i = 0; i < 2 * Doorkeeper.MostStrangers; i++)
        {
            strangers.Add(new TcpClient());
            await strangers[i].ConnectAsync(IPAddress.Loopback, new Uri(village.Server.Url).Port, Cancel);
        }

        var ends = strangers.ConvertAll(End);
        // Waits for the server to close lines, one completion at a time. A server that keeps them
        // all would hold the test here until it is cancelled.
        while (ends.Count(static end => end.IsCompleted) < Doorkeeper.MostStrangers)
            await Task.WhenAny(ends.Where(static end => !end.IsCompleted));
        await client.Ask<SHeartBeat>(new CHeartBeat());
        // A newcomer must get in although lines of strangers may still be open, and the channel
        // opened before the rush must still answer.
        await new Client(village.Server).Ask<SLogin>(Client.Login("new", village.Server.Secret));
        await channel.Send(SocketPacket.Request(7, "CHeartBeat", [], packed: false), Cancel);
        Assert.Equal(7, (await channel.Receive(Cancel))?.Id);
        strangers.ForEach(static stranger => stranger.Dispose());

        // Completes when the server closes the line, in order or by a reset, and also when the
        // test disposes of the client at the end.
        static async Task End(TcpClient line)
        {
            try
            {
                await line.GetStream().CopyToAsync(Stream.Null, Cancel);
            }
            catch (Exception error) when (error is IOException or ObjectDisposedException)
            {
            }
        }
    }

    [Theory]
    [InlineData("CLogin")]
    [InlineData("CUpdateProfile")]
    public async Task Strangers_fill_no_memory_however_much_they_send(string request)
    {
        const int strangers = 100;
        var route = APIConfig.Load("")[request];
        // The head promises a body of MaxBody bytes and carries no token, so both requests come
        // from a stranger, whatever they ask for.
        var head = $"POST {route.uri} HTTP/1.1\r\nHost: localhost\r\n{Headers.Method}: {route.method}\r\nContent-Length: {BodyCodec.MaxBody}\r\n\r\n";
        var part = new byte[BodyCodec.MaxBody / 64];
        var lines = Enumerable.Range(0, strangers).Select(_ => new TcpClient()).ToArray();
        // Taken when the clients and the shared part already exist, so that they do not count as
        // growth.
        var before = GC.GetTotalMemory(forceFullCollection: true);

        // The last byte never comes: whatever waits for the whole has to be kept until then.
        await Task.WhenAll(lines.Select(async line =>
        {
            await line.ConnectAsync(IPAddress.Loopback, new Uri(village.Server.Url).Port, Cancel);
            var stream = line.GetStream();
            await stream.WriteAsync(Encoding.ASCII.GetBytes(head), Cancel);
            // Reads while the sending goes on: an answer or a closed line completes this task and
            // stops the loop. WhenAny does not throw for a failed write, so a line cut by the
            // server is no failure.
            var answer = stream.ReadAsync(new byte[1], Cancel).AsTask();
            for (var sent = 0; sent < 63 && !answer.IsCompleted; sent++)
                await Task.WhenAny(answer, stream.WriteAsync(part, Cancel).AsTask());
        }));

        // Keeping the bodies would take 63/64 of MaxBody for each of the 100 lines, nearly eight
        // times this limit. The lines must still be open here, since closing them would let the
        // server free what it holds. Shrinking memory passes too.
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, strangers * BodyCodec.MaxBody / 8);
        await client.Ask<SHeartBeat>(new CHeartBeat());
        Array.ForEach(lines, static line => line.Dispose());
    }

    [Fact]
    public async Task Overlong_requests_are_not_read_or_kept()
    {
        // 2 << 20 makes a device name of 2,097,152 characters.
        var login = Client.Login(new string('x', 2 << 20), village.Server.Secret);
        var complaint = new CSendUserComplainMessage { Message = new UserComplainMessage { Message = "Hello", Email = new string('x', 100_000) } };

        Assert.Equal(ErrorCode.ParameterError, await new Client(village.Server).Refusal(login));
        Assert.Equal(ErrorCode.ParameterError, await client.Refusal(complaint));

        // On one and the same line: whoever was refused once is still a stranger.
        using var line = new HttpClient(new SocketsHttpHandler { MaxConnectionsPerServer = 1 });
        // Ten zero bytes are no login either, but are refused for another reason than their
        // length. The 204,800 bytes that follow on the same connection must be refused as too
        // long.
        Assert.NotEqual("too long", await LogIn(10));
        Assert.Equal("too long", await LogIn(200 << 10));

        async Task<string> LogIn(int bytes)
        {
            var route = APIConfig.Load("")[nameof(CLogin)];
            using var post = new HttpRequestMessage(HttpMethod.Post, village.Server.Url + route.uri) { Content = new ByteArrayContent(new byte[bytes]) };
            post.Headers.Add(Headers.Method, route.method);
            using var answer = await line.SendAsync(post, Cancel);
            return answer.Headers.GetValues(Headers.Errmsg).Single();
        }
    }

    [Fact]
    public async Task Content_is_fetched_whole_or_in_parts()
    {
        // The private file lies outside the content folder and does exist, so the 404 further down
        // comes from the path and not from a missing file.
        village.Write("ui/uicommon.ab", "0123456789");
        village.Write("Version.4.txt", "{}");
        village.Write("../private.txt", "no");

        async Task<HttpResponseMessage> Fetch(string path, long? from = null, HttpMethod? method = null)
        {
            var request = new HttpRequestMessage(method ?? HttpMethod.Get, village.Server.Url + path);
            // The game asks for one byte too many.
            request.Headers.Range = from is null ? null : new RangeHeaderValue(from, 10);
            return await Client.Web.SendAsync(request, Cancel);
        }

        Assert.Equal("{}", await (await Fetch("/android/Version.4.txt")).Content.ReadAsStringAsync(Cancel));
        Assert.Equal(10, (await Fetch("/android/v1_0_0/ui/uicommon.ab", method: HttpMethod.Head)).Content.Headers.ContentLength);
        // The range 4-10 reaches past the last byte, number 9, and is cut to 4-9, which gives
        // "456789". Starting at 10 leaves nothing to send, hence 416.
        var rest = await Fetch("/android/v1_0_0/ui/uicommon.ab", from: 4);
        Assert.Equal((HttpStatusCode.PartialContent, "456789"), (rest.StatusCode, await rest.Content.ReadAsStringAsync(Cancel)));
        Assert.Equal(HttpStatusCode.RequestedRangeNotSatisfiable, (await Fetch("/android/v1_0_0/ui/uicommon.ab", from: 10)).StatusCode);
        // Written by hand so that the encoded slashes reach the server just as they stand here.
        Assert.StartsWith("HTTP/1.1 404", await Raw("GET /android/v1_0_0/..%2F..%2Fprivate.txt HTTP/1.1\r\nHost: localhost\r\nConnection: close\r\n\r\n"));
        Assert.Equal(HttpStatusCode.NotFound, (await Fetch("/android/v1_0_0/ui/nothing.ab")).StatusCode);
    }

    /// <summary>
    /// Waits for the server's Open, then asks to connect. The reply, Connect or ConnectError, is
    /// left for the caller to receive, who also has to dispose of the channel.
    /// </summary>
    async Task<SocketChannel> Connect(string? token)
    {
        var channel = new SocketChannel(await Open(token));
        Assert.Equal(SocketPacketType.Open, (await channel.Receive(Cancel))?.Type);
        await channel.Send(new SocketPacket(SocketPacketType.Connect), Cancel);
        return channel;
    }

    /// <summary>
    /// The token travels in the query of the address. Even an unknown one gets a socket; what it is
    /// worth shows later.
    /// </summary>
    async Task<WebSocket> Open(string? token)
    {
        var socket = new ClientWebSocket();
        await socket.ConnectAsync(new Uri($"{village.Server.Url.Replace("http", "ws")}/socket.io/?{SocketChannel.Protocol}&x-token={token}"), Cancel);
        return socket;
    }

    /// <summary>Sends bytes that no HTTP client would send.</summary>
    async Task<string> Raw(string request)
    {
        using var line = new TcpClient();
        await line.ConnectAsync(IPAddress.Loopback, new Uri(village.Server.Url).Port, Cancel);
        var stream = line.GetStream();
        await stream.WriteAsync(Encoding.ASCII.GetBytes(request), Cancel);
        // A single read returns what has arrived so far, at most 1000 bytes. That serves callers
        // that look at the status line alone.
        var buffer = new byte[1000];
        return Encoding.ASCII.GetString(buffer, 0, await stream.ReadAsync(buffer, Cancel));
    }
}
