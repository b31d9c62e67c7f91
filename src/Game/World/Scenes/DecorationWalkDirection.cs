using System.Numerics;

namespace Dwellory;

/// <summary>Clockwise from up. The names are part of the figures' clips, as in "LeftUp_Walk".</summary>
public enum DecorationWalkDirection
{
    Up, RightUp, Right, RightDown, Down, LeftDown, Left, LeftUp,

    /// <summary>The one that the character has.</summary>
    Auto = 99,

    None = 100,
}

static class WalkDirections
{
    const float Sector = 45;

    static readonly string[] walkClips =
        [.. Enumerable.Range(0, 8).Select(direction => $"{(DecorationWalkDirection)direction}_Walk")];

    /// <summary>Degrees clockwise from up, from 0 to 360.</summary>
    public static float AngleOf(Vector2 move) => (float.RadiansToDegrees(MathF.Atan2(move.X, move.Y)) + 360) % 360;

    public static DecorationWalkDirection Of(Vector2 move) => (DecorationWalkDirection)((int)(AngleOf(move) / Sector + 0.5f) % 8);

    public static float Angle(this DecorationWalkDirection direction) => (int)direction * Sector;

    /// <summary>Figures are seen from the side when they walk, even straight up or down.</summary>
    public static DecorationWalkDirection Sideways(this DecorationWalkDirection heading, float angle) => heading switch
    {
        DecorationWalkDirection.Up => angle > 180 ? DecorationWalkDirection.LeftUp : DecorationWalkDirection.RightUp,
        DecorationWalkDirection.Down => angle > 180 ? DecorationWalkDirection.LeftDown : DecorationWalkDirection.RightDown,
        _ => heading,
    };

    public static string WalkClip(this DecorationWalkDirection direction) => walkClips[(int)direction];
}
