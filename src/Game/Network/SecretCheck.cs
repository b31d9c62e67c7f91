using Google.Protobuf;

namespace TorvikSDK.Network.API;

/// <summary>
/// Asks a server whether it has the same secret. With another one neither end can read the other, which looks like a broken
/// network to all who send requests.
/// </summary>
public static class SecretCheck
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(5);

    /// <summary>True only of a server that has answered: one that can't be reached now may be there later.</summary>
    public static async Task<bool> IsWrong(Uri server, string secret)
    {
        var route = APIConfig.Load("")[nameof(CGetConfig)];
        using var http = new HttpClient { Timeout = patience, MaxResponseContentBufferSize = BodyCodec.MaxBody };
        using var post = new HttpRequestMessage(HttpMethod.Post, new Uri(server, route.uri)) { Content = new ByteArrayContent([]) };
        post.Headers.Add(Headers.Method, route.method);
        try
        {
            using var response = await http.SendAsync(post);
            return response.Headers.TryGetValues(Headers.Errno, out var errno) && errno.First() == "0"
                && !CanRead(await response.Content.ReadAsByteArrayAsync(), secret);
        }
        catch (Exception error) when (error is HttpRequestException or OperationCanceledException)
        {
            return false;
        }
    }

    static bool CanRead(byte[] body, string secret)
    {
        try
        {
            return SGetConfig.Parser.ParseFrom(new BodyCodec(secret).Decode(body, packed: false)).Config is not null;
        }
        catch (InvalidProtocolBufferException)
        {
            return false;
        }
    }
}
