namespace Dwellory.Engine;

/// <summary>
/// One rounded shape of a panel. From back to front it has a glow, a shadow, a lip (its own shape, lower), a border
/// around it, a filling and lines inside its upper edge.
/// </summary>
sealed record PanelLayer
{
    /// <summary>Distance from the panel's edges.</summary>
    public Insets Inset { get; init; }

    /// <summary>Height as a share of the panel's; 0 for all that the insets leave.</summary>
    public float Height { get; init; }

    /// <summary>Radius of the corners; below 1 a share of the panel's height.</summary>
    public float Radius { get; init; }

    /// <summary>Colours from top to bottom.</summary>
    public Color[] Fill { get; init; } = [];

    /// <summary>Whether the colours run from the middle to the corners.</summary>
    public bool IsRadial { get; init; }

    public Band Lip { get; init; }
    public Band Border { get; init; }
    public Band Line { get; init; }

    /// <summary>A soft line inside the upper edge; inside the lower one when its distance is negative.</summary>
    public Blur Inner { get; init; }

    public Blur Shadow { get; init; }
    public Blur Glow { get; init; }

    public static PanelLayer Parse(StyleValues values) => new()
    {
        Inset = ParseInsets(values.Numbers("inset")),
        Height = values.Number("height"),
        Radius = values.Number("radius"),
        Fill = values.Colors("fill"),
        IsRadial = values.Text("shape") == "radial",
        Lip = Band.Parse(values, "lip"),
        Border = Band.Parse(values, "border"),
        Line = Band.Parse(values, "line"),
        Inner = Blur.Parse(values, "inner"),
        Shadow = Blur.Parse(values, "shadow"),
        Glow = Blur.Parse(values, "glow"),
    };

    static Insets ParseInsets(float[] sides) => sides switch
    {
        [var all] => new(all, all, all, all),
        [var left, var top, var right, var bottom] => new(left, top, right, bottom),
        _ => default,
    };
}

/// <summary>A stripe of one colour: a lip, a border, a line.</summary>
readonly record struct Band(float Size, Color Color)
{
    public static Band Parse(StyleValues values, string attribute) =>
        new(values.Number(attribute), values.FirstColor(attribute, Color.White));
}

/// <summary>A soft copy of a shape, some units lower.</summary>
readonly record struct Blur(float Down, float Sigma, Color Color)
{
    public static Blur Parse(StyleValues values, string attribute) => values.Numbers(attribute) switch
    {
        [var sigma] => new(0, sigma, values.FirstColor(attribute, Color.White)),
        [var down, var sigma, ..] => new(down, sigma, values.FirstColor(attribute, Color.White)),
        _ => default,
    };
}
