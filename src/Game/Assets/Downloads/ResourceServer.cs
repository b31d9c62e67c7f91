using System.Net.Http.Headers;

namespace TorvikSDK;

/// <summary>Asks the resource server for files. Safe from any thread.</summary>
static class ResourceServer
{
    static readonly TimeSpan ShortAnswer = TimeSpan.FromSeconds(10);

    /// <summary>One for all runs: its connections are dear.</summary>
    public static readonly HttpClient UsualClient =
        new(new SocketsHttpHandler { ConnectTimeout = TimeSpan.FromSeconds(5), UseCookies = false })
        {
            Timeout = Timeout.InfiniteTimeSpan,
            MaxResponseContentBufferSize = 4 << 20, // for texts; files have limits of their own
        };

    /// <summary>The client of this run; tests put their own server behind it.</summary>
    public static HttpClient Client
    {
        get => Surroundings.Current.ResourceClient;
        set => Surroundings.Current.ResourceClient = value;
    }

    /// <summary>A small text, or null when the server doesn't give it within ten seconds.</summary>
    public static async Task<string?> ReadText(string address)
    {
        try
        {
            using var limit = new CancellationTokenSource(ShortAnswer);
            using var answer = await Client.SendAsync(Ask(HttpMethod.Get, address), limit.Token);
            if (answer.IsSuccessStatusCode)
                return await new StreamReader(await answer.Content.ReadAsStreamAsync(limit.Token)).ReadToEndAsync(limit.Token);
            DebugUtil.LogError("Unexpected response from server: {0}, StatusCode = {1}", address, (int)answer.StatusCode);
        }
        catch (Exception error) when (error is HttpRequestException or OperationCanceledException or ArgumentException)
        {
            DebugUtil.LogError("{0} can't be reached: {1}", address, error.Message);
        }
        return null;
    }

    /// <summary>A question that no cache may answer.</summary>
    /// <exception cref="ArgumentException">
    /// The address is none, or its server could be anybody: only this computer and the game's own server may go without encryption.
    /// </exception>
    public static HttpRequestMessage Ask(HttpMethod method, string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme != Uri.UriSchemeHttps && !uri.IsLoopback
            && !address.StartsWith($"{ConfigurationController.Instance.APIServerURL}/", StringComparison.Ordinal))
            throw new ArgumentException($"'{address}' is no address of a resource server.", nameof(address));
        return new HttpRequestMessage(method, uri) { Headers = { CacheControl = new CacheControlHeaderValue { NoCache = true } } };
    }
}
