using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>
/// Draws a frame in horizontal bands, each by the next thread that is free. Bands in which nothing changed since the
/// last frame stay as they are.
/// </summary>
sealed class Bands : IDisposable
{
    const int Height = 40;

    readonly SemaphoreSlim start = new(0);
    readonly CountdownEvent done = new(1);
    readonly FrameArtist[] artists;
    readonly SKSurface?[] surfaces;
    readonly Thread[] threads;
    Frame frame = null!;
    ulong[] seen = [];
    ulong[] wanted = [];
    (nint Pixels, int Width, int Height, int Stride) target;
    int next;
    volatile bool isOver;

    /// <param name="count">Threads that draw, the caller's own included.</param>
    public Bands(int count)
    {
        artists = [.. Enumerable.Range(0, count).Select(_ => new FrameArtist())];
        surfaces = new SKSurface?[count];
        threads = [.. Enumerable.Range(1, count - 1).Select(StartThread)];
    }

    Thread StartThread(int index)
    {
        var thread = new Thread(() => Work(index)) { IsBackground = true, Name = $"Drawing {index}" };
        thread.Start();
        return thread;
    }

    /// <summary>False when the same picture stands there already.</summary>
    public bool Draw(Frame frame, nint pixels, int width, int height, int stride)
    {
        this.frame = frame;
        Aim((pixels, width, height, stride));
        if (!Compare())
            return false;
        next = 0;
        done.Reset(threads.Length + 1);
        if (threads.Length > 0)
            start.Release(threads.Length);
        DrawBands(0);
        done.Signal();
        done.Wait();
        (seen, wanted) = (wanted, seen);
        return true;
    }

    /// <summary>Draws all bands of the next frame, whatever stands there.</summary>
    public void Forget() => Array.Clear(seen);

    void Aim((nint Pixels, int Width, int Height, int Stride) at)
    {
        if (target == at)
            return;
        target = at;
        var info = new SKImageInfo(at.Width, at.Height, SKColorType.Bgra8888, SKAlphaType.Opaque);
        for (var i = 0; i < surfaces.Length; i++)
        {
            surfaces[i]?.Dispose();
            surfaces[i] = SKSurface.Create(info, at.Pixels, at.Stride);
        }
        seen = new ulong[(at.Height + Height - 1) / Height];
        wanted = new ulong[seen.Length];
    }

    /// <summary>Notes what each band will show; true when one of them shows something new.</summary>
    bool Compare()
    {
        // Never 0, which stands for a band that has shown nothing.
        Array.Fill(wanted, 1ul);
        foreach (ref readonly var step in frame.Steps)
        {
            var print = step.Fingerprint();
            var first = step.Act == Act.Unclip ? 0 : Math.Max(0, step.Extent.Top / Height);
            var last = step.Act == Act.Unclip ? wanted.Length - 1 : Math.Min(wanted.Length - 1, (step.Extent.Bottom - 1) / Height);
            for (var i = first; i <= last; i++)
                wanted[i] = Step.Mix(wanted[i], print);
        }
        return !wanted.AsSpan().SequenceEqual(seen);
    }

    void Work(int index)
    {
        while (true)
        {
            start.Wait();
            if (isOver)
                return;
            DrawBands(index);
            done.Signal();
        }
    }

    void DrawBands(int index)
    {
        while (Interlocked.Increment(ref next) - 1 is var band && band < wanted.Length)
            if (wanted[band] != seen[band])
                artists[index].Draw(frame, surfaces[index]!.Canvas, new Pixels(target.Pixels, target.Stride), target.Width, band * Height, Math.Min(target.Height, (band + 1) * Height));
    }

    public void Dispose()
    {
        isOver = true;
        if (threads.Length > 0)
            start.Release(threads.Length);
        foreach (var thread in threads)
            thread.Join();
        foreach (var surface in surfaces)
            surface?.Dispose();
        foreach (var artist in artists)
            artist.Dispose();
    }
}
