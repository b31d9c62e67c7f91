/*
 * Sends protobuf requests to the server and reads its replies. Ask and Refusal both go through
 * Try, which encodes the message with the shared secret, and Send, which posts it to the route
 * registered under the request's class name. The outcome travels in a header and not in the HTTP
 * status, so a refusal is a normal answer here. Logging in doesn't set Token; the caller does
 * that.
 */
using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;
using TorvikSDK.Network.API;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server.Tests;

/// <summary>Speaks to the server as the game does, over HTTP.</summary>
sealed class Client(string url, string secret)
{
    public Client(GameServer server) : this(server.Url, server.Secret) { }

    /// <summary>
    /// Shared by the tests. Redirects aren't followed, so Send fails on one instead of quietly
    /// asking elsewhere.
    /// </summary>
    public static readonly HttpClient Web = new(new SocketsHttpHandler { AllowAutoRedirect = false });

    readonly BodyCodec codec = new(secret);

    public string? Token { get; set; }

    /// <summary>
    /// The checksum is the lower-case hex SHA-1 of the device followed by the secret. A caller who
    /// passes a wrong secret gets a login that must be refused.
    /// </summary>
    public static CLogin Login(string device, string secret) => new()
    {
        DeviceId = device,
        Checksum = Convert.ToHexStringLower(SHA1.HashData(Encoding.UTF8.GetBytes(device + secret))),
        Platform = Platform.Google,
    };

    /// <summary>The reply of a request that must succeed.</summary>
    public async Task<TReply> Ask<TReply>(IMessage request) where TReply : IMessage<TReply>, new()
    {
        var (error, reply) = await Try<TReply>(request);
        Assert.Equal(ErrorCode.Success, error);
        return reply;
    }

    /// <summary>
    /// Returns Success if the request was not refused. Request merely fills the type parameter, as
    /// the reply isn't parsed.
    /// </summary>
    public async Task<ErrorCode> Refusal(IMessage request) => (await Try<Request>(request, readReply: false)).Error;

    public async Task<(ErrorCode Error, TReply Reply)> Try<TReply>(IMessage request, bool readReply = true) where TReply : IMessage<TReply>, new()
    {
        var route = APIConfig.APIEntries[request.Descriptor.Name];
        var (body, packed) = codec.Encode(request, route.gzip);
        return await Send<TReply>(request.Descriptor.Name, body, packed, readReply);
    }

    public async Task<(ErrorCode Error, TReply Reply)> Send<TReply>(string requestClass, byte[] body, bool packed, bool readReply = true) where TReply : IMessage<TReply>, new()
    {
        var route = APIConfig.APIEntries[requestClass];
        using var post = new HttpRequestMessage(HttpMethod.Post, url + route.uri) { Content = new ByteArrayContent(body) };
        post.Headers.Add(Headers.Method, route.method);
        post.Headers.Add(Headers.AcceptGzip, "1");
        if (Token != null)
            post.Headers.Add(Headers.Token, Token);
        // Follows what Encode reports for this body, not the route's gzip setting.
        if (packed)
            post.Headers.Add(Headers.Gzip, "1");

        using var response = await Web.SendAsync(post, TestContext.Current.CancellationToken);
        // Throws on any status outside 200 to 299; the game's own errors arrive with a success
        // status.
        response.EnsureSuccessStatusCode();
        var error = (ErrorCode)int.Parse(response.Headers.GetValues(Headers.Errno).Single());
        var answer = codec.Decode(await response.Content.ReadAsByteArrayAsync(TestContext.Current.CancellationToken), response.Headers.Contains(Headers.Gzip));
        // The parser is built by hand because the type parameter gives no access to the message's
        // static Parser.
        return (error, readReply ? new MessageParser<TReply>(() => new TReply()).ParseFrom(answer) : new TReply());
    }
}
