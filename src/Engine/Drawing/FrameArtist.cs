/*
 * Replays recorded steps in order by two routes: Compositor writes straight into pixel memory
 * while the clip is a plain box, and Skia's canvas does the rest. Draw allows both routes for one
 * box of the output; the DrawSteps that takes a canvas leaves only Skia. Both end in the private
 * loop, which keeps its own record of clip and matrix beside the canvas's, so the two must change
 * together. Canvas, clip and paint are fields, so calls on one artist must not overlap.
 */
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
    /// <summary>
    /// True while the clip is exactly the box in clip. Compositor doesn't go through the canvas and
    /// so heeds only the box it is given.
    /// </summary>
    bool isPlainClip;
    SKColor color;
    SKColorFilter? filter;
    bool isMoved;

    /// <summary>Draws a box of a frame.</summary>
    /// <param name="first">The step that covers the box and all before it; -1 when there is none.</param>
    /// <param name="memory">The pixels on which the canvas draws.</param>
    public void Draw(ReadOnlySpan<Step> steps, int first, SKCanvas on, Pixels memory, SKRectI box)
    {
        (canvas, target, clip, isPlainClip) = (on, memory, box, true);
        var outside = canvas.Save();
        canvas.ClipRect(box);
        // With no covering step, whatever the memory held before would show between the steps.
        if (first < 0)
            Compositor.Fill(SKColors.Black, target, box);
        DrawSteps(steps[Math.Max(0, first)..]);
        canvas.RestoreToCount(outside);
    }

    /// <summary>Draws all steps with nothing but Skia.</summary>
    public void DrawSteps(ReadOnlySpan<Step> steps, SKCanvas on)
    {
        (canvas, clip, isPlainClip) = (on, on.DeviceClipBounds, false);
        // Clip can only turn isPlainClip off and Unclip brings back an earlier value, so it stays
        // false here and target is not touched.
        DrawSteps(steps);
    }

    void DrawSteps(ReadOnlySpan<Step> steps)
    {
        isMoved = false;
        clips.Clear();
        for (var i = 0; i < steps.Length; i++)
        {
            ref readonly var step = ref steps[i];
            // Comes before the extent test, so that each clip that was entered is also left.
            // Restore brings back the matrix too, which Clip had reset before saving.
            if (step.Act == Act.Unclip)
            {
                canvas.Restore();
                (clip, isPlainClip) = clips.Pop();
                isMoved = false;
            }
            else if (!step.Extent.IntersectsWith(clip))
            {
                // The jump lands on the unclip and the loop's increment passes it: a clip at 5
                // with length 3 goes on at 9. A clip that is not taken back has a length beyond
                // all steps, which ends the loop.
                if (step.Act == Act.Clip)
                    i += step.Length;
            }
            else if (step.Act == Act.Image)
                DrawImage(step);
            else if (step.Act is Act.Rect or Act.Shade)
                DrawRect(step);
            else
                Clip(step);
        }
        if (isMoved)
            canvas.ResetMatrix();
    }

    void DrawImage(in Step step)
    {
        if (isPlainClip && Compositor.CanDraw(step))
        {
            if (step.IsUpright)
                Compositor.DrawUpright(step, target, SKRectI.Intersect(clip, step.Extent));
            else
                Compositor.DrawTurned(step, target, SKRectI.Intersect(clip, step.Extent));
            return;
        }
        Use(step.Color, step.Filter);
        if (step.IsUpright)
        {
            // The matrix only moves, so its shift goes into the target's position and the canvas
            // can keep the identity.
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
        if (isPlainClip && step.IsUpright)
        {
            if (step.Act == Act.Shade)
                Compositor.Shade(step.Color, target, SKRectI.Intersect(clip, step.Extent));
            else
                Compositor.Fill(step.Color, target, SKRectI.Intersect(clip, step.Extent));
            return;
        }
        // Takes away the filter that an image may have left on the shared paint.
        Use(step.Color, null);
        paint.BlendMode = step.Act == Act.Shade ? SKBlendMode.Multiply : SKBlendMode.SrcOver;
        if (step.IsUpright)
            Stay();
        else
            Move(step.Matrix);
        paint.IsAntialias = !step.IsUpright;
        canvas.DrawRect(step.Piece, paint);
        // Images draw with the same paint and don't set these two themselves.
        paint.IsAntialias = false;
        paint.BlendMode = SKBlendMode.SrcOver;
    }

    void Clip(in Step step)
    {
        // Must come before Save, or Unclip would restore a moved matrix while isMoved says false.
        Stay();
        canvas.Save();
        clips.Push((clip, isPlainClip));
        // Inside a turned or rounded clip all goes through Skia, even under a plain inner one, as
        // clip is then only the box around the true shape.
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
        // Color and filter repeat what was last set on the paint, so these two may be changed only
        // here.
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
        // Matrix3x2 multiplies row vectors and SKMatrix column vectors, so M12 and M21 change
        // places.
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
