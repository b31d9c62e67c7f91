using System.Numerics;

namespace Dwellory.Engine;

/// <summary>How an object was drawn the last times. It tells whether the object keeps its look, and how it moves.</summary>
struct Trace
{
    /// <summary>Steps of endless motion after which a look counts as lasting; usually each frame is one.</summary>
    const int Lasting = 3;

    /// <summary>Frames for which an object counts as having just come.</summary>
    const int Coming = 8;

    /// <summary>Pixels a frame up to which the eye sees a step from pixel to pixel.</summary>
    const float SlowMotion = 2;

    Shape shape;
    Vector2 place;
    uint tint;
    int frame, shownSince, shapeSince, tintSince;

    /// <summary>The object moves so slowly that it must show between pixels too.</summary>
    public bool Glides { get; private set; }

    /// <param name="place">Where the object stands in the world, in pixels: what the camera does is not its motion.</param>
    public void Follow(int now, in Shape shape, Vector2 place)
    {
        if (frame == now)
            return;
        var isNew = frame != now - 1;
        if (!isNew && !EndlessMotion.Steps && this.shape == shape && this.place == place)
        {
            // It may only be waiting for its next step.
            frame = now;
            return;
        }
        var way = Vector2.Abs(place - this.place);
        Glides = !isNew && way.X <= SlowMotion && way.Y <= SlowMotion && !(IsWhole(way.X) && IsWhole(way.Y));
        if (isNew || this.shape != shape)
            shapeSince = EndlessMotion.Count;
        if (isNew)
            (shownSince, tintSince) = (now, EndlessMotion.Count);
        (frame, this.shape, this.place) = (now, shape, place);
    }

    // Whole steps lead from pixel to pixel by themselves.
    static bool IsWhole(float way) => MathF.Abs(way - MathF.Round(way)) < 0.02f;

    public readonly bool HasJustCome => frame - shownSince < Coming;

    public readonly bool KeepsShape => EndlessMotion.Count - shapeSince >= Lasting;

    public bool KeepsTint(uint tint)
    {
        if (this.tint != tint)
            (this.tint, tintSince) = (tint, EndlessMotion.Count);
        return tint == Tints.None || EndlessMotion.Count - tintSince >= Lasting;
    }
}
