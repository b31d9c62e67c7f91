/*
 * Turns hex text into float parts, tints and mixes them without limits, and clamps to bytes only
 * on the way to Skia.
 */
using System.Globalization;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>A colour with parts from 0 to 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    /// <summary>
    /// Its white parts let a mix with White change alpha alone: halfway gives (1, 1, 1, 0.5).
    /// </summary>
    public static readonly Color Clear = new(1, 1, 1, 0);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>
    /// A share outside 0 to 1 runs past the two colours.
    /// </summary>
    public static Color Mix(Color from, Color to, float share) => new(
        from.R + (to.R - from.R) * share, from.G + (to.G - from.G) * share,
        from.B + (to.B - from.B) * share, from.A + (to.A - from.A) * share);

    /// <summary>Reads "#RRGGBB" or "#RRGGBBAA".</summary>
    public static bool TryParse(string text, out Color color)
    {
        // Callers get White when the text can't be read.
        color = White;
        if (text.Length is not (7 or 9) || text[0] != '#' ||
            !uint.TryParse(text.AsSpan(1), NumberStyles.HexNumber, null, out var bits))
            return false;
        // Six digits carry no alpha, so they move up a byte and become opaque: #FF8000 gives
        // 0xFF8000FF.
        if (text.Length == 7)
            bits = bits << 8 | 0xFF;
        color = new Color((bits >> 24) / 255f, (bits >> 16 & 255) / 255f, (bits >> 8 & 255) / 255f, (bits & 255) / 255f);
        return true;
    }

    public static Color Parse(string text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"'{text}' is no colour: write #RRGGBB or #RRGGBBAA.");

    internal SKColor ToSkia() => new(Byte(R), Byte(G), Byte(B), Byte(A));

    /// <summary>
    /// The cast drops decimals, so adding 0.5 rounds to nearest: 0.5 becomes 128.
    /// </summary>
    static byte Byte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
}
