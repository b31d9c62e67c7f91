namespace Dwellory.Engine;

public enum TextAlign { Left, Center, Right }

/// <summary>How a text looks. All measures are interface units.</summary>
public sealed record TextStyle
{
    public static readonly TextStyle Default = new();

    /// <summary>The name of the typeface; empty for the usual one.</summary>
    public string Font { get; init; } = "";

    public float Size { get; init; } = 27;

    /// <summary>400 is regular, 700 bold.</summary>
    public int Weight { get; init; } = 500;

    /// <summary>Distance from one line to the next.</summary>
    public float LineHeight { get; init; } = 36;

    public TextAlign Align { get; init; } = TextAlign.Center;
    public Color Color { get; init; } = new(0x4A / 255f, 0x25 / 255f, 0x45 / 255f);

    /// <summary>Colour of the outline around the letters, which also gives them their thickness; none for plain text.</summary>
    public Color? Outline { get; init; }

    /// <summary>The same look, larger or smaller.</summary>
    public TextStyle Scaled(float by) => this with { Size = Size * by, LineHeight = LineHeight * by };

    internal static TextStyle Parse(StyleValues values)
    {
        var size = values.Number("size", Default.Size);
        return new TextStyle
        {
            Size = size,
            Weight = (int)values.Number("weight", Default.Weight),
            LineHeight = values.Number("line", size),
            Align = Enum.TryParse<TextAlign>(values.Text("align"), ignoreCase: true, out var align) ? align : Default.Align,
            Color = values.FirstColor("color", Default.Color),
            Outline = values.Has("outline") ? values.FirstColor("outline", Color.White) : null,
        };
    }
}
