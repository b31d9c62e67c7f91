/*
 * Carries an Exchange to the server as an HTTP post, or hands it to NextDoor within the process.
 * Both roads find the route, wait for a login where the route needs one, sign the request and pass
 * the result to Exchange.Take. FindRoute and IsLoggedInFor fail the exchange themselves, so on
 * null or false the caller just returns. Results reach the game later, through the queues that
 * OnLateUpdate empties.
 */
using System.Globalization;
using System.Net;
using System.Net.Http.Headers;
using Google.Protobuf;

namespace TorvikSDK.Network.API;

/// <summary>The road over HTTP, and the short one to a server in the same process.</summary>
public sealed partial class APIManager
{
    const string Protobuf = "protobuf";

    /// <summary>
    /// Redirects aren't followed, so a 302 ends as an HttpError with the text "302". Unpacking is
    /// left to the codec. A body larger than MaxBody raises HttpRequestException, which
    /// SendOverHttp turns into a failure.
    /// </summary>
    static readonly HttpClient http =
        new(new SocketsHttpHandler { AllowAutoRedirect = false, AutomaticDecompression = DecompressionMethods.None })
        {
            MaxResponseContentBufferSize = BodyCodec.MaxBody,
            Timeout = Timeout.InfiniteTimeSpan, // each request has its own
        };

    async Task SendOverHttp(Exchange exchange)
    {
        if (!HasNetwork)
        {
            exchange.Fail(ErrorCode.NetworkError, "no network");
            return;
        }
        if (FindRoute(exchange) is not { } route || !await IsLoggedInFor(route, exchange))
            return;

        // The time starts after the wait for the login, so that wait takes nothing from it. It
        // covers both sending and reading the body; running out cancels either and leads to the
        // timeout error.
        using var end = new CancellationTokenSource(TimeSpan.FromSeconds(TimeoutOf(route)));
        using var post = MakePost(exchange, route);
        try
        {
            using var response = await Wait.For(http.SendAsync(post, end.Token));
            if (response.IsSuccessStatusCode || response.StatusCode == HttpStatusCode.NotModified)
                TakeResponse(exchange, response, await Wait.For(response.Content.ReadAsByteArrayAsync(end.Token)));
            else
                exchange.Fail(ErrorCode.HttpError, ((int)response.StatusCode).ToString());
        }
        catch (TaskCanceledException)
        {
            exchange.Fail(ErrorCode.HttpTimeoutError, "http request timeout");
        }
        catch (HttpRequestException error)
        {
            exchange.Fail(ErrorCode.UnknownError, error.Message);
        }
    }

    static APIEntry? FindRoute(Exchange exchange)
    {
        if (APIConfig.APIEntries.TryGetValue(exchange.Name, out var route))
            return route;
        exchange.Fail(ErrorCode.ApiNotExistsError, "api mapping dosen't contain the " + exchange.Name);
        return null;
    }

    /// <summary>Whether a request may go out. While a login is under way, those that need one wait for it.</summary>
    async Task<bool> IsLoggedInFor(APIEntry route, Exchange exchange)
    {
        if (route.ignoreAuth || loginStatus == LoginStatus.LOGIN)
            return true;
        if (loginStatus == LoginStatus.LOGOUT)
        {
            exchange.Fail(ErrorCode.TokenExpireError, "not login");
            return false;
        }

        // The time-out becomes a number of checks: 60 frames a second and 10 seconds give 600, and
        // the 601st check finds zero and gives up. The login status is tested first, so a login
        // seen on that last check still counts.
        var framesLeft = Time.FrameRate * TimeoutOf(route);
        await Wait.Until(() => loginStatus == LoginStatus.LOGIN || framesLeft-- <= 0);
        if (loginStatus != LoginStatus.LOGIN)
            exchange.Fail(ErrorCode.HttpTimeoutError, "timeout wating for login lock");
        return loginStatus == LoginStatus.LOGIN;
    }

    HttpRequestMessage MakePost(Exchange exchange, APIEntry route)
    {
        var (body, packed) = codec!.Encode(exchange.Request, route.gzip);
        var post = new HttpRequestMessage(HttpMethod.Post, host + route.uri) { Content = new ByteArrayContent(body) };
        post.Content.Headers.ContentType = new MediaTypeHeaderValue("application/octet-stream");
        post.Headers.Add(Headers.Type, Protobuf);
        post.Headers.Add(Headers.Method, route.method);
        // Added without validation, because Add would throw on a user agent that breaks the
        // header's format.
        foreach (var (name, value) in DescribeClient())
            post.Headers.TryAddWithoutValidation(name, value);
        // Signing after the wait records the token that really goes out; Take compares it with the
        // current one, so that an expiry error for an old token doesn't end a renewed login. An
        // empty token sends no header.
        if (exchange.Sign() is { Length: > 0 } token)
            post.Headers.Add(Headers.Token, token);
        if (packed)
            post.Headers.Add(Headers.Gzip, "1");
        return post;
    }

    /// <summary>What the server wants to know of every client, on both roads.</summary>
    static IEnumerable<(string Name, string Value)> DescribeClient() =>
    [
        (Headers.AcceptGzip, "1"),
        (Headers.Platform, DeviceHelper.GetPlatformString()),
        (Headers.ClientVersionName, DeviceHelper.GetAppVersion()),
        (Headers.ClientVersionCode, TorvikNativeBridge.GetVersionCode().ToString()),
        ("User-Agent", DeviceHelper.GetUserAgent()),
    ];

    void TakeResponse(Exchange exchange, HttpResponseMessage response, byte[] body)
    {
        try
        {
            // A missing or non-numeric header becomes UnknownError. Decoding and parsing both
            // happen inside this try, so a body that fails either way still answers the exchange.
            var errno = int.TryParse(First(Headers.Errno), NumberStyles.AllowLeadingSign, null, out var number)
                ? number
                : (int)ErrorCode.UnknownError;
            exchange.Take(
                errno <= 0, errno, First(Headers.Errmsg) ?? "Unknow", codec!.Decode(body, response.Headers.Contains(Headers.Gzip)));
        }
        catch (Exception error) when (error is InvalidDataException or InvalidProtocolBufferException)
        {
            exchange.FailToRead(error);
        }

        string? First(string header) => response.Headers.TryGetValues(header, out var values) ? values.FirstOrDefault() : null;
    }

    [NotUsed] public byte[] gzip(byte[] data) => Gzip.Pack(data);
    [NotUsed] public byte[] gunzip(byte[] data) => Gzip.Unpack(data, BodyCodec.MaxMessage);

    async Task AskNextDoor(Exchange exchange)
    {
        if (FindRoute(exchange) is not { } route || !await IsLoggedInFor(route, exchange))
            return;
        // The message goes over as plain bytes, without the codec, and the reply's bytes go
        // straight to Take.
        var (errno, errmsg, reply) = NextDoor!.Handle(exchange.Sign(), exchange.Name, exchange.Request.ToByteArray());
        exchange.Take(errno == 0, errno, errmsg, reply);
    }
}
