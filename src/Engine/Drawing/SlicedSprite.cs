/*
 * Paints a sprite as three by three cells, each by clipping to the cell and drawing the whole
 * sprite so scaled that the right piece falls into it.
 */
using System.Numerics;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>A sprite whose borders keep their size while its middle stretches.</summary>
sealed class SlicedSprite(Sprite sprite) : IPictured
{
    public Insets Margins(Vector2 size) => default;

    public void Paint(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint();
        var slices = sprite.Slices;
        // A box smaller than both borders shrinks them.
        var shrink = MathF.Min(
            1, MathF.Min(size.X / MathF.Max(1, slices.Left + slices.Right), size.Y / MathF.Max(1, slices.Top + slices.Bottom)));
        ReadOnlySpan<float> fromX = [0, slices.Left, sprite.Size.X - slices.Right, sprite.Size.X];
        ReadOnlySpan<float> fromY = [0, slices.Top, sprite.Size.Y - slices.Bottom, sprite.Size.Y];
        // Borders of 20 and 20 in a box 30 wide shrink by 0.75 to 15 each, which leaves no middle.
        // One factor serves both axes, so corners keep their shape.
        ReadOnlySpan<float> toX = [0, slices.Left * shrink, size.X - slices.Right * shrink, size.X];
        ReadOnlySpan<float> toY = [0, slices.Top * shrink, size.Y - slices.Bottom * shrink, size.Y];
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 3; column++)
            {
                var from = new SKRect(fromX[column], fromY[row], fromX[column + 1], fromY[row + 1]);
                var to = new SKRect(toX[column], toY[row], toX[column + 1], toY[row + 1]);
                // Skips missing borders and a vanished middle, and keeps the division below from
                // meeting zero.
                if (from.Width <= 0 || from.Height <= 0 || to.Width <= 0 || to.Height <= 0)
                    continue;
                // Clips only ever narrow, so each cell needs its own to be undone.
                canvas.Save();
                canvas.ClipRect(to);
                var (x, y) = (to.Width / from.Width, to.Height / from.Height);
                // For a piece from 20 to 80 that goes to 20 to 140, x is 2 and the sprite's box
                // starts at -20.
                sprite.Paint(canvas,
                    SKRect.Create(to.Left - from.Left * x, to.Top - from.Top * y, sprite.Size.X * x, sprite.Size.Y * y), paint);
                canvas.Restore();
            }
    }
}
