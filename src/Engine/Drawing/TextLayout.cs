using System.Numerics;

namespace Dwellory.Engine;

/// <summary>A text, shaped and broken into lines, ready to be drawn.</summary>
public sealed class TextLayout
{
    public Vector2 Size { get; init; }
}

/// <summary>A vector panel or button face: gradients, lips, lines and shadows, drawn once for each size and kept.</summary>
public sealed class PanelStyle;
