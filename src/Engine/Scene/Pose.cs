using System.Numerics;

namespace Dwellory.Engine;

/// <summary>
/// What a clip, a press or a shake adds to an object's own place, so that motion never fights with the code or the
/// layout that placed the object.
/// </summary>
public readonly record struct Pose(Vector2 Shift, float Turn, Vector2 Scale, float Alpha)
{
    public static readonly Pose Rest = new(Vector2.Zero, 0, Vector2.One, 1);
}
