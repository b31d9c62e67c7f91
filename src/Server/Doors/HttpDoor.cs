using Microsoft.AspNetCore.Http;
using TorvikSDK.Network.API;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>
/// Requests over HTTP. All of them come as POST; the verb that their route names stands in a header.
/// Errors of the protocol stand in headers, too: the status only tells whether the server was reached.
/// </summary>
sealed class HttpDoor(GameServer server, Doorkeeper keeper)
{
    static readonly Dictionary<(string Path, string Method), string> Requests =
        APIConfig.Load("").ToDictionary(route => (route.Value.uri, route.Value.method), route => route.Key);

    public async Task Answer(HttpContext context)
    {
        var headers = context.Request.Headers;
        var answer = Requests.TryGetValue((context.Request.Path.Value ?? "", headers[Headers.Method].ToString()), out var request)
            ? await Handle(context.Request, request)
            : new Answer((int)ErrorCode.ApiNotExistsError, "no such request", []);
        if (request == nameof(CLogin) && answer.Errno == 0)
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

    async Task<Answer> Handle(HttpRequest request, string requestClass)
    {
        using var body = new MemoryStream();
        await request.Body.CopyToAsync(body, request.HttpContext.RequestAborted);
        return server.HandleBody(
            request.Headers[Headers.Token], requestClass, body.ToArray(), packed: request.Headers.ContainsKey(Headers.Gzip));
    }
}
