/*
 * Draws a BusyScreen into pixels that the caller owns, which must outlive this object. All
 * surfaces lie over that same memory, but each has a canvas of its own, because clip and matrix
 * belong to one thread at a time. Draw wakes the workers through a semaphore, draws bands on the
 * calling thread too, and returns when all have signalled. The shared counter hands out the bands,
 * so no two threads write the same rows. Dispose wakes the workers a last time to end them.
 */
using System.Numerics;
using SkiaSharp;

namespace Dwellory.Tools;

/// <summary>
/// The same screen drawn with nothing but Skia, in the fastest form known for drawing on the processor: everything is a
/// picture in its final size, on whole pixels wherever it stands upright, drawn in horizontal bands by one thread for
/// each processor.
/// </summary>
sealed class HandDrawn : IDisposable
{
    const int BandHeight = 40;

    static readonly SKSamplingOptions sharp = new(SKFilterMode.Nearest);
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    readonly BusyScreen screen;
    readonly SKRoundRect[] lists;
    readonly SKSurface[] surfaces;
    readonly Thread[] threads;
    readonly SemaphoreSlim start = new(0);
    readonly CountdownEvent done = new(1);
    readonly int width, height;
    int next;
    bool isOver;

    public HandDrawn(BusyScreen screen, nint pixels, int width, int height)
    {
        (this.screen, this.width, this.height) = (screen, width, height);
        lists = [.. screen.Lists.Select(area =>
            new SKRoundRect(SKRect.Create(area.X, height - area.Top, area.Width, area.Height), BusyScreen.ListRadius))];
        var info = new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque);
        surfaces = [.. Enumerable.Range(0, Environment.ProcessorCount).Select(_ => SKSurface.Create(info, pixels, width * 4))];
        threads = [.. surfaces.Skip(1).Select(surface => new Thread(() => Work(surface.Canvas)) { IsBackground = true })];
        foreach (var thread in threads)
            thread.Start();
    }

    public void Draw()
    {
        // Counter and countdown must be set before the release, as a woken worker takes a band at
        // once. The extra one in the countdown is the calling thread.
        next = 0;
        done.Reset(threads.Length + 1);
        start.Release(threads.Length);
        DrawBands(surfaces[0].Canvas);
        done.Signal();
        done.Wait();
    }

    void Work(SKCanvas canvas)
    {
        while (true)
        {
            // A quick worker may take two permits in one frame. The countdown still comes out
            // right, because it counts permits and not threads.
            start.Wait();
            if (isOver)
                return;
            DrawBands(canvas);
            done.Signal();
        }
    }

    void DrawBands(SKCanvas canvas)
    {
        // The counter gives 0, 40, 80 and so on. With a height of 720, the 19th call gets 720 and
        // ends the loop.
        while ((Interlocked.Increment(ref next) - 1) * BandHeight is var top && top < height)
        {
            canvas.Save();
            // Clear fills only the clip, so this must come first or it would wipe the bands of
            // other threads.
            canvas.ClipRect(new SKRect(0, top, width, top + BandHeight));
            canvas.Clear(SKColors.Black);
            DrawThings(canvas, top, top + BandHeight);
            canvas.Restore();
        }
    }

    void DrawThings(SKCanvas canvas, int top, int bottom)
    {
        var list = -1;
        foreach (var thing in screen.Things)
        {
            if (thing.List != list)
            {
                if (list >= 0)
                    canvas.Restore();
                list = thing.List;
                canvas.Save();
                canvas.ClipRoundRect(lists[list], SKClipOperation.Intersect, true);
            }
            var image = thing.Image;
            var (x, y) = (thing.Middle.X, height - thing.Middle.Y);
            // Half the diagonal of a square is 0.707 of its side, so 0.72 covers any angle. This
            // counts on turning images being about as wide as they are high.
            var reach = thing.Spin == 0 ? image.Height / 2f : image.Height * 0.72f;
            if (y + reach <= top || y - reach >= bottom)
                continue;
            if (thing.Spin == 0)
            {
                canvas.DrawImage(image, x - image.Width / 2, y - image.Height / 2, sharp);
                continue;
            }
            var (sin, cos) = MathF.SinCos(-thing.Turn * MathF.PI / 180);
            var middle = new Vector2(image.Width / 2f, image.Height / 2f);
            canvas.Save();
            // Turns the image about its own middle and puts that middle at x, y. The angle is
            // negated above because y points down here.
            var turn = new SKMatrix(cos, -sin, x - cos * middle.X + sin * middle.Y, sin, cos, y - sin * middle.X - cos * middle.Y, 0, 0, 1);
            canvas.Concat(in turn);
            canvas.DrawImage(image, 0, 0, smooth);
            canvas.Restore();
        }
        if (list >= 0)
            canvas.Restore();
    }

    public void Dispose()
    {
        isOver = true;
        start.Release(threads.Length);
        // The surfaces may go only when no thread can draw on them any more.
        foreach (var thread in threads)
            thread.Join();
        foreach (var surface in surfaces)
            surface.Dispose();
    }
}
