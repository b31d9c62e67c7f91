using System.Numerics;

namespace Dwellory;

/// <summary>Random curves for flights that need no component of their own.</summary>
public sealed partial class FlyTransformEffect
{
    const int PointsPerSecond = 20;

    /// <summary>Flies an object to a place on a curve that is another one each time.</summary>
    [NotUsed]
    public static Tween DoBezier(Node transform, Vector3 src, Vector3 dest, float time, Action? action = null)
    {
        var path = GenerateBezierPoints(src, dest, (int)MathF.Ceiling(time * PointsPerSecond));
        return new Tween(transform, time, () => share =>
        {
            if (path.Count == 0)
                return;
            var at = share * (path.Count - 1);
            var before = path[(int)at];
            transform.WorldPosition = Vector3.Lerp(before, path[Math.Min((int)at + 1, path.Count - 1)], at - (int)at);
        }).Then(() => action?.Invoke());
    }

    /// <summary>The point that bends the way from a to b.</summary>
    [NotUsed]
    public static Vector3 GenerateTurningPoint(Vector3 a, Vector3 b) => new(GenerateTurningPoint(a.AsVector2(), b.AsVector2()), a.Z);

    /// <summary>Points along a random curve, without those that repeat each other.</summary>
    [NotUsed]
    public static List<Vector3> GenerateBezierPoints(Vector3 start, Vector3 end, int n)
    {
        Vector3[] corners = [start, GenerateTurningPoint(start, end), end];
        List<Vector3> points = [];
        for (var i = 0; i <= n; i++)
            if (GetLerpPoint(corners, i / MathF.Max(1, n)) is var point && point != Vector3.Zero && point != points.LastOrDefault())
                points.Add(point);
        return points;
    }

    /// <summary>A point of the curve that any number of corners bend.</summary>
    [NotUsed]
    public static Vector3 GetLerpPoint(IReadOnlyList<Vector3> points, float t)
    {
        while (points.Count > 1)
            points = [.. points.Zip(points.Skip(1), (a, b) => Vector3.Lerp(a, b, t))];
        return points.Count > 0 ? points[0] : Vector3.Zero;
    }
}
