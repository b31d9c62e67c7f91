using System.Numerics;

namespace Dwellory.Engine;

/// <summary>Where the game's picture lies in a window of any shape: as large as it fits, in the middle.</summary>
/// <param name="Scale">Pixels of the window in one screen unit.</param>
/// <param name="Left">Width of the bar at the left, in pixels.</param>
/// <param name="Top">Height of the bar at the top, in pixels.</param>
/// <param name="Width">Width of the picture, in pixels. With both bars it never exceeds the window's.</param>
/// <param name="Height">The same upwards.</param>
public readonly record struct Letterbox(float Scale, int Left, int Top, int Width, int Height)
{
    public static Letterbox Fit(int width, int height)
    {
        var scale = MathF.Min(width / Screen.Width, height / Screen.Height);
        // Whole pixels first: the bars of a remainder just below 0 would begin outside the window.
        var (wide, high) = (Pixels(Screen.Width, width), Pixels(Screen.Height, height));
        return new Letterbox(scale, (width - wide) / 2, (height - high) / 2, wide, high);

        int Pixels(float units, int most) => Math.Min((int)MathF.Round(units * scale), most);
    }

    /// <summary>From the screen to the window's pixels, y down.</summary>
    public Matrix3x2 ToPixels => new(Scale, 0, 0, -Scale, Left, Top + Screen.Height * Scale);

    /// <summary>From a pixel of the window, counted from its upper left corner, to the screen.</summary>
    public Vector2 ToScreen(float x, float y) => new((x - Left) / Scale, Screen.Height - (y - Top) / Scale);
}
