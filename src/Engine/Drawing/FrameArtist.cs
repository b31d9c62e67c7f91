using System.Numerics;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>Draws the steps of a frame on a canvas. Each thread has an artist of its own.</summary>
sealed class FrameArtist : IDisposable
{
    static readonly SKSamplingOptions sharp = new(SKFilterMode.Nearest);
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    readonly SKPaint paint = new();
    readonly SKRoundRect roundRect = new();
    readonly Stack<(SKRectI Clip, bool IsPlain)> clips = [];
    SKCanvas canvas = null!;
    Pixels target;
    SKRectI clip;
    bool isPlainClip;
    SKColor color;
    SKColorFilter? filter;
    bool isMoved;

    /// <summary>Draws the rows from top to bottom, the last one left out.</summary>
    /// <param name="memory">The pixels on which the canvas draws.</param>
    public void Draw(Frame frame, SKCanvas on, Pixels memory, int width, int top, int bottom)
    {
        (canvas, target) = (on, memory);
        (clip, isPlainClip) = (new SKRectI(0, top, width, bottom), true);
        var outside = canvas.Save();
        canvas.ClipRect(new SKRect(0, top, width, bottom));
        canvas.Clear(SKColors.Black);
        DrawSteps(frame.Steps, top, bottom);
        canvas.RestoreToCount(outside);
    }

    public void DrawSteps(ReadOnlySpan<Step> steps, SKCanvas on)
    {
        canvas = on;
        DrawSteps(steps, int.MinValue, int.MaxValue);
    }

    void DrawSteps(ReadOnlySpan<Step> steps, int top, int bottom)
    {
        isMoved = false;
        clips.Clear();
        for (var i = 0; i < steps.Length; i++)
        {
            ref readonly var step = ref steps[i];
            if (step.Act == Act.Unclip)
            {
                canvas.Restore();
                (clip, isPlainClip) = clips.Pop();
                isMoved = false;
            }
            else if (step.Extent.Bottom <= top || step.Extent.Top >= bottom)
            {
                if (step.Act == Act.Clip)
                    i = step.End;
            }
            else if (step.Act == Act.Image)
                DrawImage(step);
            else if (step.Act == Act.Rect)
                DrawRect(step);
            else
                Clip(step);
        }
        if (isMoved)
            canvas.ResetMatrix();
    }

    void DrawImage(in Step step)
    {
        if (isPlainClip && target.Address != 0 && step.Picture!.Pixels.Address != 0 && (!step.IsUpright || step.Filter is not null))
        {
            TurnedImage.Draw(step.Picture.Pixels, step.Piece, step.Matrix, step.Color, target, SKRectI.Intersect(clip, step.Extent));
            return;
        }
        Use(step.Color, step.Filter);
        if (step.IsUpright)
        {
            Stay();
            if (step.IsWhole)
                canvas.DrawImage(step.Picture!.Image, step.Matrix.M31, step.Matrix.M32, sharp, paint);
            else
                canvas.DrawImage(step.Picture!.Image, step.Piece, Moved(step.Piece, step.Matrix), sharp, paint);
            return;
        }
        Move(step.Matrix);
        if (step.IsWhole)
            canvas.DrawImage(step.Picture!.Image, 0, 0, smooth, paint);
        else
            canvas.DrawImage(step.Picture!.Image, step.Piece, step.Piece, smooth, paint);
    }

    void DrawRect(in Step step)
    {
        Use(step.Color, null);
        if (step.IsUpright)
        {
            Stay();
            canvas.DrawRect(step.Piece, paint);
            return;
        }
        Move(step.Matrix);
        paint.IsAntialias = true;
        canvas.DrawRect(step.Piece, paint);
        paint.IsAntialias = false;
    }

    void Clip(in Step step)
    {
        Stay();
        canvas.Save();
        clips.Push((clip, isPlainClip));
        isPlainClip &= step.IsUpright && step.Radius <= 0;
        clip = SKRectI.Intersect(clip, step.Extent);
        if (!step.IsUpright)
            Move(step.Matrix);
        if (step.Radius > 0)
        {
            roundRect.SetRect(step.Piece, step.Radius, step.Radius);
            canvas.ClipRoundRect(roundRect, SKClipOperation.Intersect, true);
        }
        else
            canvas.ClipRect(step.Piece, SKClipOperation.Intersect, !step.IsUpright);
    }

    void Use(SKColor wanted, SKColorFilter? wantedFilter)
    {
        if (color != wanted)
            paint.Color = color = wanted;
        if (filter != wantedFilter)
            paint.ColorFilter = filter = wantedFilter;
    }

    void Stay()
    {
        if (isMoved)
            canvas.ResetMatrix();
        isMoved = false;
    }

    void Move(in Matrix3x2 matrix)
    {
        var to = new SKMatrix(matrix.M11, matrix.M21, matrix.M31, matrix.M12, matrix.M22, matrix.M32, 0, 0, 1);
        canvas.SetMatrix(in to);
        isMoved = true;
    }

    static SKRect Moved(SKRect piece, in Matrix3x2 by) => SKRect.Create(piece.Left + by.M31, piece.Top + by.M32, piece.Width, piece.Height);

    public void Dispose()
    {
        paint.Dispose();
        roundRect.Dispose();
    }
}
