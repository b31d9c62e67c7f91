using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>Draws what has changed of a frame in horizontal bands, each by the next thread that is free.</summary>
sealed class Bands : IDisposable
{
    /// <summary>Fewer changed cells are not worth waking another thread.</summary>
    const int CellsForThread = 48;

    readonly SemaphoreSlim start = new(0), done = new(0);
    readonly FrameArtist[] artists;
    readonly SKSurface?[] surfaces;
    readonly Thread[] threads;
    readonly List<SKRectI> changed = [];
    Frame frame = null!;
    Cells cells = new(0, 0);
    (Pixels Pixels, int Width, int Height) target;
    int untaken, unfinished;
    volatile bool isOver;

    /// <param name="count">Threads that draw, the caller's own included.</param>
    public Bands(int count)
    {
        artists = [.. Enumerable.Range(0, count).Select(_ => new FrameArtist())];
        surfaces = new SKSurface?[count];
        threads = [.. Enumerable.Range(1, count - 1).Select(StartThread)];
    }

    /// <summary>Of each band that the last frame changed, the box around all changes.</summary>
    public IReadOnlyList<SKRectI> Changed => changed;

    Thread StartThread(int index)
    {
        var thread = new Thread(() => Work(index)) { IsBackground = true, Name = $"Drawing {index}" };
        thread.Start();
        return thread;
    }

    /// <summary>False when the same picture stands there already.</summary>
    public bool Draw(Frame frame, Pixels pixels, int width, int height)
    {
        this.frame = frame;
        Aim((pixels, width, height));
        changed.Clear();
        var count = cells.Take(frame.Steps);
        if (count == 0)
            return false;
        for (var row = 0; row < cells.Rows; row++)
            NoteChanges(row);
        // Bands are counted, not threads: nobody waits for one that wakes up too late to help.
        unfinished = changed.Count;
        Volatile.Write(ref untaken, changed.Count);
        if (Math.Min(threads.Length, count / CellsForThread) - start.CurrentCount is > 0 and var helpers)
            start.Release(helpers);
        DrawBands(0);
        done.Wait();
        return true;
    }

    /// <summary>Draws all of the next frame, whatever stands there.</summary>
    public void Forget() => cells.Forget();

    /// <summary>Draws all of a box in the next frame.</summary>
    public void Forget(SKRectI box) => cells.Forget(box);

    void Aim((Pixels Pixels, int Width, int Height) at)
    {
        if (target == at)
            return;
        target = at;
        var info = new SKImageInfo(at.Width, at.Height, SKColorType.Bgra8888, SKAlphaType.Opaque);
        for (var i = 0; i < surfaces.Length; i++)
        {
            surfaces[i]?.Dispose();
            surfaces[i] = SKSurface.Create(info, at.Pixels.Address, at.Pixels.RowBytes);
        }
        cells = new Cells(at.Width, at.Height);
    }

    void NoteChanges(int row)
    {
        var column = 0;
        if (!cells.NextRun(row, ref column, out var all, out _))
            return;
        while (cells.NextRun(row, ref column, out var run, out _))
            all.Right = run.Right;
        changed.Add(all);
    }

    void Work(int index)
    {
        for (start.Wait(); !isOver; start.Wait())
            DrawBands(index);
    }

    void DrawBands(int index)
    {
        while (Interlocked.Decrement(ref untaken) is >= 0 and var band)
        {
            var (row, column) = (changed[band].Top / Cells.Height, 0);
            while (cells.NextRun(row, ref column, out var box, out var firstStep))
                artists[index].Draw(frame.Steps, firstStep, surfaces[index]!.Canvas, target.Pixels, box);
            if (Interlocked.Decrement(ref unfinished) == 0)
                done.Release();
        }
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
