namespace Dwellory.Engine;

/// <summary>What an emitter throws: the many small things of one effect, such as confetti or sparkles.</summary>
public sealed record ParticleStyle
{
    public static readonly ParticleStyle None = new();

    /// <summary>The pictures, "Atlas#Name" each; chance chooses among them.</summary>
    public IReadOnlyList<string> Sprites { get; init; } = [];

    /// <summary>Tints; chance chooses among them.</summary>
    public IReadOnlyList<Color> Colors { get; init; } = [Color.White];

    /// <summary>How many start at once.</summary>
    public int Burst { get; init; }

    /// <summary>How many follow in a second.</summary>
    public float Rate { get; init; }

    /// <summary>Seconds until no more follow; 0 for never.</summary>
    public float Duration { get; init; }

    /// <summary>Seconds that each one lives.</summary>
    public Range Life { get; init; } = new(1, 1);

    /// <summary>Units a second at the start.</summary>
    public Range Speed { get; init; }

    /// <summary>The way they fly off, in degrees: 0 to the right, 90 up.</summary>
    public Range Angle { get; init; } = new(0, 360);

    /// <summary>Degrees a second.</summary>
    public Range Spin { get; init; }

    /// <summary>Share of the sprite's own size.</summary>
    public Range Scale { get; init; } = new(1, 1);

    /// <summary>How much larger one is at its end than at its start; 0 lets it vanish.</summary>
    public float Growth { get; init; } = 1;

    /// <summary>Units a second gained downwards in each second.</summary>
    public float Gravity { get; init; }

    /// <summary>Share of the speed that the air takes in a second.</summary>
    public float Drag { get; init; }

    /// <summary>Share of its life that a particle takes to appear, and to fade.</summary>
    public (float In, float Out) Fade { get; init; }

    public readonly record struct Range(float From, float To)
    {
        public float Pick(Random random) => From + (To - From) * random.NextSingle();
    }

    internal static ParticleStyle Parse(StyleValues values)
    {
        var fade = Range("fade", new Range(0, 0.3f));
        return new ParticleStyle
        {
            Sprites = (values.Text("sprites") ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries),
            Colors = values.Colors("colors") is { Length: > 0 } colors ? colors : None.Colors,
            Burst = (int)values.Number("burst"),
            Rate = values.Number("rate"),
            Duration = values.Number("duration"),
            Life = Range("life", None.Life),
            Speed = Range("speed", None.Speed),
            Angle = Range("angle", None.Angle),
            Spin = Range("spin", None.Spin),
            Scale = Range("scale", None.Scale),
            Growth = values.Number("growth", None.Growth),
            Gravity = values.Number("gravity"),
            Drag = values.Number("drag"),
            Fade = (fade.From, fade.To),
        };

        Range Range(string attribute, Range otherwise) => values.Numbers(attribute) switch
        {
            [var both] => new Range(both, both),
            [var from, var to, ..] => new Range(from, to),
            _ => otherwise,
        };
    }
}
