using System.Numerics;

namespace Dwellory.Engine;

/// <summary>
/// The game's picture: 1280 by 720 interface units that keep their shape in any window. Its origin is the lower left corner.
/// </summary>
public static class Screen
{
    public const float Width = 1280;
    public const float Height = 720;

    /// <summary>Interface units, and pixels of a sprite, in one world unit.</summary>
    public const float UnitsPerWorld = 100;

    public static Vector2 Center => new(Width / 2, Height / 2);
}

/// <summary>Shows one part of the tree. Its object's place is the middle of the picture.</summary>
public sealed class Camera : Component
{
    static readonly List<Camera> all = [];

    int order;

    /// <summary>What the camera shows.</summary>
    public Node? Shows { get; set; }

    /// <summary>Half the height of the visible part in world units. At 3.6 a sprite has its own size.</summary>
    public float Size { get; set; } = Screen.Height / 2 / Screen.UnitsPerWorld;

    /// <summary>Cameras draw from the lowest order to the highest.</summary>
    public int Order
    {
        get => order;
        set { order = value; all.Sort(static (a, b) => a.order.CompareTo(b.order)); }
    }

    internal static IReadOnlyList<Camera> All => all;

    protected override void OnEnabled()
    {
        all.Add(this);
        Order = order;
    }

    protected override void OnDisabled() => all.Remove(this);

    /// <summary>From the world to the screen.</summary>
    public Matrix3x2 View
    {
        get
        {
            var zoom = Screen.Height / 2 / Size;
            var at = Node.WorldPosition;
            return new Matrix3x2(zoom, 0, 0, zoom, Screen.Width / 2 - at.X * zoom, Screen.Height / 2 - at.Y * zoom);
        }
    }

    public Vector2 WorldToScreen(Vector3 world) => Vector2.Transform(new Vector2(world.X, world.Y), View);

    public Vector2 ScreenToWorld(Vector2 screen)
    {
        Matrix3x2.Invert(View, out var inverse);
        return Vector2.Transform(screen, inverse);
    }

    /// <summary>The camera that shows an object.</summary>
    public static Camera? Of(Node node)
    {
        foreach (var camera in all)
            if (camera.Shows is { } root && node.IsUnder(root))
                return camera;
        return null;
    }

    internal static void Reset() => all.Clear();
}
