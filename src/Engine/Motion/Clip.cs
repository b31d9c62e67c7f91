using System.Numerics;

namespace Dwellory.Engine;

/// <summary>
/// A named movement of an object and its parts. Places and turns are added to where the object stands, sizes and
/// opacity multiply its own, so one clip fits many objects.
/// </summary>
public sealed class Clip
{
    public required string Name { get; init; }

    /// <summary>Length in seconds.</summary>
    public required float Length { get; init; }

    public bool Loops { get; init; }

    /// <summary>
    /// For a walk, how far one round carries the figure, in its own units. Then not time moves the clip but the way that the
    /// figure is taken, and its feet don't slide. 0 for all others.
    /// </summary>
    public float Stride { get; init; }

    /// <summary>The clip that plays after this one.</summary>
    public string? Next { get; init; }

    public IReadOnlyList<ClipTrack> Tracks { get; init; } = [];

    /// <summary>What the clip calls, the earliest first.</summary>
    public IReadOnlyList<ClipEvent> Events { get; init; } = [];
}

/// <summary>A call in a clip. Only what was registered for its name is called.</summary>
public sealed record ClipEvent(float Time, string Name);

/// <summary>How one object moves in a clip.</summary>
public sealed class ClipTrack
{
    /// <summary>Path of the object below the one that has the animator; empty for that object itself.</summary>
    public required string Path { get; init; }

    public Curve? X { get; init; }
    public Curve? Y { get; init; }
    public Curve? Turn { get; init; }
    public Curve? ScaleX { get; init; }
    public Curve? ScaleY { get; init; }
    public Curve? Alpha { get; init; }
    public ColorCurve? Color { get; init; }
    public Steps<string>? Sprite { get; init; }
    public Steps<bool>? Active { get; init; }

    internal Pose At(float time, Pose pose) => new(
        new Vector2(X?.At(time) ?? pose.Shift.X, Y?.At(time) ?? pose.Shift.Y),
        Turn?.At(time) ?? pose.Turn,
        new Vector2(ScaleX?.At(time) ?? pose.Scale.X, ScaleY?.At(time) ?? pose.Scale.Y),
        Alpha?.At(time) ?? pose.Alpha);

    /// <summary>Puts back what this track has moved.</summary>
    internal Pose Undo(Pose pose) => new(
        new Vector2(X is null ? pose.Shift.X : 0, Y is null ? pose.Shift.Y : 0),
        Turn is null ? pose.Turn : 0,
        new Vector2(ScaleX is null ? pose.Scale.X : 1, ScaleY is null ? pose.Scale.Y : 1),
        Alpha is null ? pose.Alpha : 1);
}

/// <summary>A colour over time.</summary>
public sealed class ColorCurve(Curve r, Curve g, Curve b, Curve a)
{
    internal Curve[] Parts => [r, g, b, a];

    public float End => r.End;
    public Color At(float time) => new(r.At(time), g.At(time), b.At(time), a.At(time));
}
