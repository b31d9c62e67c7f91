using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using TorvikSDK.Network.API;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>
/// Requests over HTTP. All of them come as POST; the verb that their route names stands in a header.
/// Errors of the protocol stand in headers, too: the status only tells whether the server was reached.
/// </summary>
sealed class HttpDoor(GameServer server, Doorkeeper keeper)
{
    /// <summary>
    /// Bytes of a stranger's body, packed or not: a login is far smaller, and what all strangers together may fill is this often
    /// <see cref="Doorkeeper.MostStrangers"/>.
    /// </summary>
    const int MostFromStranger = 128 << 10;

    static readonly Dictionary<(string Path, string Method), (string Class, bool NeedsLogin)> Requests =
        APIConfig.Load("").ToDictionary(
            route => (route.Value.uri, route.Value.method), route => (route.Key, !route.Value.ignoreAuth));

    public async Task Answer(HttpContext context)
    {
        var headers = context.Request.Headers;
        var answer = Requests.TryGetValue((context.Request.Path.Value ?? "", headers[Headers.Method].ToString()), out var request)
            ? await Handle(context, request.Class, request.NeedsLogin)
            : new Answer((int)ErrorCode.ApiNotExistsError, "no such request", []);
        if (request.Class == nameof(CLogin) && answer.Errno == 0)
            keeper.Welcome(context);

        var (body, packed) = server.Codec.Encode(answer.Message, mayPack: headers.ContainsKey(Headers.AcceptGzip));
        var reply = context.Response.Headers;
        reply[Headers.Errno] = answer.Errno.ToString();
        reply[Headers.Errmsg] = answer.Errmsg;
        // The client unpacks whenever it sees this header, whatever it says.
        if (packed)
            reply[Headers.Gzip] = "1";
        context.Response.ContentType = "application/octet-stream";
        context.Response.ContentLength = body.Length;
        await context.Response.Body.WriteAsync(body, context.RequestAborted);
    }

    /// <summary>Who is speaking decides how much is read, before any of it is.</summary>
    async Task<Answer> Handle(HttpContext context, string requestClass, bool needsLogin)
    {
        var isStranger = keeper.IsStranger(context);
        if (isStranger && needsLogin)
            return new Answer((int)ErrorCode.TokenExpireError, "token expired", []);
        var limit = isStranger ? MostFromStranger : BodyCodec.MaxBody;
        context.Features.GetRequiredFeature<IHttpMaxRequestBodySizeFeature>().MaxRequestBodySize = limit;
        using var body = new MemoryStream();
        try
        {
            await context.Request.Body.CopyToAsync(body, context.RequestAborted);
        }
        catch (BadHttpRequestException)
        {
            return new Answer((int)ErrorCode.ParameterError, "too long", []);
        }
        var headers = context.Request.Headers;
        return server.HandleBody(headers[Headers.Token], requestClass, body.ToArray(), headers.ContainsKey(Headers.Gzip), limit);
    }
}
