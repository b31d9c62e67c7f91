using System.Numerics;

namespace Dwellory.Engine;

/// <summary>Where the game's picture lies in a window of any shape: as large as it fits, in the middle.</summary>
/// <param name="Scale">Pixels of the window in one screen unit.</param>
/// <param name="Left">Width of the bar at the left, in pixels.</param>
/// <param name="Top">Height of the bar at the top, in pixels.</param>
public readonly record struct Letterbox(float Scale, float Left, float Top)
{
    public static Letterbox Fit(int width, int height)
    {
        var scale = MathF.Min(width / Screen.Width, height / Screen.Height);
        return new Letterbox(scale, MathF.Floor((width - Screen.Width * scale) / 2), MathF.Floor((height - Screen.Height * scale) / 2));
    }

    /// <summary>From the screen to the window's pixels, y down.</summary>
    public Matrix3x2 ToPixels => new(Scale, 0, 0, -Scale, Left, Top + Screen.Height * Scale);

    /// <summary>From a pixel of the window, counted from its upper left corner, to the screen.</summary>
    public Vector2 ToScreen(float x, float y) => new((x - Left) / Scale, Screen.Height - (y - Top) / Scale);
}
