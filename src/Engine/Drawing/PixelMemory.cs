using System.Runtime.InteropServices;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>
/// Memory for pictures, which serves again and again. Fresh pages are dear: in a virtual machine a new picture in the size of
/// the window takes longer to get its memory than to be painted. And the C library keeps what is freed for each thread.
/// </summary>
static unsafe class PixelMemory
{
    /// <summary>Smaller blocks are left to the C library.</summary>
    const int Small = 64 << 10;

    const nint Page = 4 << 10, HugePage = 2 << 20, Region = 32 << 20;

    static readonly Lock gate = new();

    /// <summary>What is free, by address. Pieces that touch are one.</summary>
    static readonly List<(nint Start, nint End)> free = [];

    /// <summary>A block with any content; it comes back when Skia lets go of it.</summary>
    public static SKData Take(int bytes)
    {
        if (bytes < Small)
            return SKData.Create(bytes);
        var size = RoundUp(bytes, Page);
        return SKData.Create(TakeBlock(size), bytes, static (address, size) => Return(address, (nint)size), size);
    }

    /// <summary>The same, filled with nothing.</summary>
    public static SKData TakeClear(int bytes)
    {
        var block = Take(bytes);
        NativeMemory.Clear((void*)block.Data, (nuint)bytes);
        return block;
    }

    static nint RoundUp(nint size, nint to) => (size + to - 1) / to * to;

    static nint TakeBlock(nint size)
    {
        lock (gate)
        {
            // Large blocks lie low and small ones high, so that what is free grows together.
            var isLarge = size >= HugePage / 2;
            var at = isLarge ? free.FindIndex(Fits) : free.FindLastIndex(Fits);
            if (at < 0)
                at = AddRegion(RoundUp(Math.Max(size, Region), HugePage));
            var (start, end) = free[at];
            if (end - start == size)
                free.RemoveAt(at);
            else
                free[at] = isLarge ? (start + size, end) : (start, end - size);
            return isLarge ? start : end - size;
        }

        bool Fits((nint Start, nint End) piece) => piece.End - piece.Start >= size;
    }

    static int AddRegion(nint size)
    {
        var start = (nint)NativeMemory.AlignedAlloc((nuint)size, (nuint)HugePage);
        Machine.UseHugePages(start, size);
        return Add(start, start + size);
    }

    static void Return(nint start, nint size)
    {
        lock (gate)
        {
            var piece = free[Add(start, start + size)];
            // The system gets back what has become free, but for pages that are still used in part.
            var from = Math.Max(RoundUp(piece.Start, HugePage), start / HugePage * HugePage);
            var to = Math.Min(piece.End / HugePage * HugePage, RoundUp(start + size, HugePage));
            if (from < to)
                Machine.ReturnPages(from, to - from);
        }
    }

    static int Add(nint start, nint end)
    {
        var at = ~free.BinarySearch((start, end));
        if (at < free.Count && free[at].Start == end)
        {
            end = free[at].End;
            free.RemoveAt(at);
        }
        if (at > 0 && free[at - 1].End == start)
        {
            start = free[--at].Start;
            free.RemoveAt(at);
        }
        free.Insert(at, (start, end));
        return at;
    }
}
