using System.Collections.Concurrent;
using System.Net;

namespace Game.Tests.Assets;

/// <summary>A resource server in the process. It can cut an answer short, send other bytes, or be away.</summary>
sealed class ResourceHost : HttpMessageHandler
{
    public readonly ConcurrentDictionary<string, byte[]> Files = [];
    public readonly List<string> Questions = [];

    /// <summary>How many bytes the next answer gives before the line breaks.</summary>
    public int? CutAfter;

    /// <summary>What the next file is sent as.</summary>
    public byte[]? Instead;

    public bool IsAway;

    /// <summary>The address for which no answer ever comes.</summary>
    public string? Stuck;

    /// <summary>No answer comes before this.</summary>
    public Task Ready = Task.CompletedTask;

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        await Task.Yield();
        await Ready.WaitAsync(stop);
        if (request.RequestUri!.AbsolutePath == Stuck)
            await Task.Delay(Timeout.Infinite, stop);
        if (IsAway)
            throw new HttpRequestException("nobody there");
        var path = request.RequestUri!.AbsolutePath;
        var from = request.Headers.Range?.Ranges.Single().From;
        lock (Questions)
            Questions.Add($"{request.Method} {path}{(from is null ? "" : $" from {from}")}");
        if (!Files.TryGetValue(path, out var data))
            return new HttpResponseMessage(HttpStatusCode.NotFound);
        if (request.Method == HttpMethod.Head)
            return new HttpResponseMessage { Content = new ByteArrayContent([]) { Headers = { ContentLength = data.Length } } };
        if (from >= data.Length)
            return new HttpResponseMessage(HttpStatusCode.RequestedRangeNotSatisfiable);

        var sent = (Instead ?? data)[(int)(from ?? 0)..];
        Instead = null;
        var stream = new CutStream(sent, CutAfter ?? int.MaxValue);
        CutAfter = null;
        return new HttpResponseMessage(from is null ? HttpStatusCode.OK : HttpStatusCode.PartialContent)
        {
            // Some servers say it so, and .NET doesn't know the word.
            Content = new StreamContent(stream) { Headers = { ContentType = new("text/plain") { CharSet = "utf8" } } },
        };
    }

    sealed class CutStream(byte[] data, int cutAfter) : MemoryStream(data)
    {
        public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken stop = default)
        {
            await Task.Yield();
            stop.ThrowIfCancellationRequested();
            if (Position >= cutAfter)
                throw new IOException("the line broke");
            return Read(buffer.Span[..(int)Math.Min(buffer.Length, cutAfter - Position)]);
        }
    }
}
