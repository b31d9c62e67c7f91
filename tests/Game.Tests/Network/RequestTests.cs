/*
 * Checks how requests and answers travel between Api and a running server: over the websocket once
 * it is open, over http while it is not, or by direct calls to a server next door. Tests of the
 * channel log in first, then call InitWebsocket and play on until it is connected. Errors come
 * back as codes, whether the server refuses, nobody answers, or the request never leaves.
 */
using Dwellory.Server;

namespace Game.Tests.Network;

public class RequestTests : OnlineGame
{
    [Fact]
    public void After_the_login_requests_go_over_the_channel_and_pushes_come()
    {
        Login();
        Api.InitWebsocket();
        PlayUntil(() => Api.WebsocketConnted);
        var pushes = new List<PVisited>();
        Api.OnPush<PVisited>(pushes.Add);

        Assert.Equal(ErrorCode.Success, Ask<CGetInit, SGetInit>(new()).Error);
        // A refusal by the server must come through the channel as its own code, not as a failed
        // connection.
        Assert.Equal(ErrorCode.DwelloryNotEnoughError, Ask<CUseFriendToken, SUseFriendToken>(new() { Count = 7 }).Error);
        Assert.Equal(ErrorCode.Success, Ask<CDwelloryDebug, SDwelloryDebug>(new() { DebugType = DebugType.TestPushSelfVisit }).Error);
        // The push is no part of the reply to the debug request, so it has to be waited for
        // separately.
        PlayUntil(() => pushes.Count > 0);
    }

    [Fact]
    public void A_broken_channel_is_replaced_by_http_and_opens_again()
    {
        Login();
        Api.InitWebsocket();
        PlayUntil(() => Api.WebsocketConnted);

        // Logging in anew makes the open channel drop, which the next line waits for. The request
        // after it must succeed without the channel, and the channel must then return with no
        // second call of InitWebsocket.
        Account.Login(new CLogin { RefreshToken = Account.RefreshToken }, null);
        PlayUntil(() => !Api.WebsocketConnted);
        Assert.Equal(ErrorCode.Success, Ask<CGetInit, SGetInit>(new()).Error);
        PlayUntil(() => Api.WebsocketConnted);
    }

    [Fact]
    public async Task A_request_ends_also_when_its_server_is_gone()
    {
        Login();
        Api.InitWebsocket();
        PlayUntil(() => Api.WebsocketConnted);
        // A timeout of 1 keeps the wait short; without it the test would last as long as the
        // configured one.
        ConfigurationController.Instance = ConfigurationController.Instance with { API_Server_Timeout_Beta = 1 };
        await Server.DisposeAsync();

        Assert.Equal(ErrorCode.HttpTimeoutError, Ask<CGetInit, SGetInit>(new()).Error);
        await RestartServer();
    }

    [Fact]
    public void Answers_are_delivered_one_a_frame()
    {
        APIManager.NextDoor = new NextDoor(Server);
        Login();
        var frames = new List<int>();

        for (var i = 0; i < 3; i++)
            Api.Send<CHeartBeat, SHeartBeat>(new(), _ => frames.Add(Time.Frame), null);
        // The three requests leave in the same frame, so only the delivery can spread the answers
        // over frames n, n + 1 and n + 2.
        PlayUntil(() => frames.Count == 3);

        Assert.Equal([frames[0], frames[0] + 1, frames[0] + 2], frames);
    }

    [Fact]
    public void Request_and_reply_must_belong_together()
    {
        ErrorCode? error = null;

        // CSpin doesn't go with SSteal. The error is there right after Send, with no login and no
        // frame played, so the pair is checked before anything is awaited.
        Api.Send<CSpin, SSteal>(new(), null, (code, _, _) => error = code);

        Assert.Equal(ErrorCode.ParameterError, error);
    }

    [Fact]
    public void Time_goes_by_the_servers_clock_and_cannot_be_set_back()
    {
        var now = Today;
        // The stage reads its clock through this lambda, so a later change of the local variable
        // turns the device's clock.
        Stage.Reset(() => now);
        IServerClient.Current = Api;
        Login();
        // The server's lead less one minute of tolerance: once the game's time is further ahead
        // than this, it has taken over the server's clock.
        var ahead = (ulong)ServerAhead.TotalMilliseconds - 60_000;
        PlayUntil(() => Api.GetServerTime() > (ulong)Time.UtcMilliseconds + ahead);
        var before = Api.GetServerTime();

        now -= TimeSpan.FromHours(1);

        // The device's clock has gone back an hour, yet the game's time must be the same to the
        // millisecond.
        Assert.Equal(before, Api.GetServerTime());
    }

    /// <summary>
    /// Hands requests straight to the server's methods, with no network between them.
    /// </summary>
    sealed class NextDoor(GameServer server) : IServerNextDoor
    {
        public (int, string, byte[]) Handle(string? token, string request, byte[] message)
        {
            var answer = server.Handle(token, request, message);
            return (answer.Errno, answer.Errmsg, answer.Message);
        }

        public IDisposable? Listen(string? token, Action<string, byte[]> hear) => server.Listen(token, hear);
    }
}
