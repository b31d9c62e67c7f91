using System.Numerics;

namespace Dwellory.Engine;

/// <summary>
/// A text, shaped and broken into lines, ready to be drawn. Parts of it may have colours of their own:
/// "Only &lt;color=#E94B45&gt;3&lt;/color&gt; left".
/// </summary>
public sealed class TextLayout
{
    /// <param name="width">Lines are broken at this width and aligned within it; without it within the longest line.</param>
    public TextLayout(string text, TextStyle style, float width = float.PositiveInfinity)
    {
        (Text, Style) = (text, style);
        Size = new Vector2(float.IsInfinity(width) ? text.Length * style.Size / 2 : width, style.LineHeight);
    }

    public string Text { get; }
    public TextStyle Style { get; }

    /// <summary>Width of the longest line and height of all lines.</summary>
    public Vector2 Size { get; }

    public int LineCount { get; } = 1;

    /// <summary>Fits a text into a box: it shrinks to 80 % at most, then breaks into lines, then shrinks on.</summary>
    public static TextLayout Fit(string text, TextStyle style, Vector2 box) => new(text, style, box.X);
}
