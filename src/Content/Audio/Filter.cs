namespace Dwellory.Content.Audio;

/// <summary>Lets some pitches through and holds others back. It remembers what went through it: one filter for one sound.</summary>
struct Filter(double b0, double b1, double b2, double a1, double a2)
{
    double x1, x2, y1, y2;

    public static Filter LowPass(float pitch, float sharpness = 0.707f) =>
        Design(pitch, sharpness, (cos, _) => ((1 - cos) / 2, 1 - cos, (1 - cos) / 2));

    public static Filter HighPass(float pitch, float sharpness = 0.707f) =>
        Design(pitch, sharpness, (cos, _) => ((1 + cos) / 2, -1 - cos, (1 + cos) / 2));

    /// <summary>Keeps a band around the pitch; the higher the sharpness, the narrower.</summary>
    public static Filter Band(float pitch, float sharpness) => Design(pitch, sharpness, (_, alpha) => (alpha, 0, -alpha));

    public float Next(float sample)
    {
        var result = b0 * sample + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
        (x2, x1, y2, y1) = (x1, sample, y1, result);
        return (float)result;
    }

    /// <summary>Moves the band while sound goes through, without a click.</summary>
    public void Retune(in Filter other)
    {
        var (oldX1, oldX2, oldY1, oldY2) = (x1, x2, y1, y2);
        this = other;
        (x1, x2, y1, y2) = (oldX1, oldX2, oldY1, oldY2);
    }

    public void Apply(Span<float> samples)
    {
        foreach (ref var sample in samples)
            sample = Next(sample);
    }

    static Filter Design(float pitch, float sharpness, Func<double, double, (double, double, double)> shape)
    {
        var angle = 2 * Math.PI * Math.Min(pitch, 0.45f * Clip.Rate) / Clip.Rate;
        var alpha = Math.Sin(angle) / (2 * sharpness);
        var cos = Math.Cos(angle);
        var (b0, b1, b2) = shape(cos, alpha);
        var scale = 1 / (1 + alpha);
        return new Filter(b0 * scale, b1 * scale, b2 * scale, -2 * cos * scale, (1 - alpha) * scale);
    }
}
