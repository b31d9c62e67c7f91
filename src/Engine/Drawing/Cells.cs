using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>The output as a grid: what each cell shows, so that only those which change are drawn again.</summary>
sealed class Cells(int width, int height)
{
    public const int Width = 64, Height = 32;

    readonly int columns = Count(width, Width);

    /// <summary>For each cell the first step that is not hidden by a later one.</summary>
    readonly int[] firstSteps = new int[Count(width, Width) * Count(height, Height)];

    ulong[] shown = new ulong[Count(width, Width) * Count(height, Height)];
    ulong[] wanted = new ulong[Count(width, Width) * Count(height, Height)];

    public int Rows { get; } = Count(height, Height);

    static int Count(int pixels, int side) => (pixels + side - 1) / side;

    /// <summary>Makes all cells count as changed in the next frame.</summary>
    public void Forget() => Array.Clear(wanted);

    /// <summary>The same for those that a box touches.</summary>
    public void Forget(SKRectI box)
    {
        for (var row = Math.Max(0, box.Top / Height); row < Math.Min(Rows, Count(box.Bottom, Height)); row++)
            for (var column = Math.Max(0, box.Left / Width); column < Math.Min(columns, Count(box.Right, Width)); column++)
                wanted[row * columns + column] = 0;
    }

    /// <summary>Notes what each cell will show, and returns how many change.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public int Take(ReadOnlySpan<Step> steps)
    {
        (shown, wanted) = (wanted, shown);
        // Never 0, which stands for a cell that has shown nothing.
        Array.Fill(wanted, 1ul);
        Array.Fill(firstSteps, -1);
        var clips = 0;
        for (var i = 0; i < steps.Length; i++)
        {
            ref readonly var step = ref steps[i];
            Note(step, i, hides: clips == 0 && step.IsOpaque);
            clips += step.Act == Act.Clip ? 1 : step.Act == Act.Unclip ? -1 : 0;
        }
        var changed = 0;
        for (var i = 0; i < wanted.Length; i++)
            changed += wanted[i] != shown[i] ? 1 : 0;
        return changed;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void Note(in Step step, int index, bool hides)
    {
        var extent = step.Extent;
        var print = step.Fingerprint();
        var (left, right) = (Math.Max(0, extent.Left / Width), Math.Min(columns, Count(extent.Right, Width)));
        var (top, bottom) = (Math.Max(0, extent.Top / Height), Math.Min(Rows, Count(extent.Bottom, Height)));
        if (!step.IsUpright)
            extent.Inflate(-1, -1);
        for (var row = top; row < bottom; row++)
            for (var column = left; column < right; column++)
            {
                var cell = row * columns + column;
                if (hides && extent.Contains(Box(row, column, column + 1)))
                    (wanted[cell], firstSteps[cell]) = (1, index);
                wanted[cell] = Step.Mix(wanted[cell], print);
            }
    }

    /// <summary>Finds the next changed cells that lie side by side in a row, from a column on, and moves the column behind them.</summary>
    /// <param name="firstStep">The step that covers all before it in these cells; -1 when the ground may show.</param>
    public bool NextRun(int row, ref int column, out SKRectI box, out int firstStep)
    {
        var start = row * columns;
        while (column < columns && wanted[start + column] == shown[start + column])
            column++;
        var from = column;
        for (firstStep = int.MaxValue; column < columns && wanted[start + column] != shown[start + column]; column++)
            firstStep = Math.Min(firstStep, firstSteps[start + column]);
        box = Box(row, from, column);
        return column > from;
    }

    SKRectI Box(int row, int from, int to) =>
        new(from * Width, row * Height, Math.Min(width, to * Width), Math.Min(height, (row + 1) * Height));
}
