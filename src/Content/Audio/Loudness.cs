namespace Dwellory.Content.Audio;

/// <summary>Measures sound as loud as the ear takes it (the broadcasters' measure, in decibels below full), and sets its level.</summary>
static class Loudness
{
    static readonly int Window = Clip.Samples(0.4), Step = Clip.Samples(0.1);

    public static float Peak(Clip clip) =>
        MathF.Max(clip.Left.AsSpan(0, clip.Length).Largest(), clip.Right.AsSpan(0, clip.Length).Largest());

    /// <summary>The loudest moment of an effect.</summary>
    public static float OfEffect(Clip clip) => ToDecibels(Moments(clip).Max());

    /// <summary>The mean of music, without its pauses.</summary>
    public static float OfMusic(Clip clip)
    {
        var moments = Moments(clip);
        var loud = moments.Where(moment => ToDecibels(moment) > -70).DefaultIfEmpty(0).ToList();
        var gate = ToDecibels(loud.Average()) - 10;
        return ToDecibels(loud.Where(moment => ToDecibels(moment) > gate).DefaultIfEmpty(0).Average());
    }

    /// <summary>Brings a clip to a loudness, but never so high that it would be cut off.</summary>
    public static void Set(Clip clip, float present, float wanted, float highestPeak)
    {
        clip.Scale(MathF.Min(ToLevel(wanted - present), highestPeak / MathF.Max(Peak(clip), 1e-6f)));
    }

    /// <summary>The factor that makes a sound so many decibels louder.</summary>
    public static float ToLevel(float decibels) => MathF.Pow(10, decibels / 20);

    static List<float> Moments(Clip clip)
    {
        var (left, right) = (Weigh(clip.Left, clip.Length), Weigh(clip.Right, clip.Length));
        var moments = new List<float>();
        for (var start = 0; start == 0 || start + Window <= clip.Length; start += Step)
            moments.Add((Energy(left, start) + Energy(right, start)) / Window);
        return moments;
    }

    static float Energy(float[] samples, int start)
    {
        var sum = 0f;
        foreach (var sample in samples.AsSpan(start, Math.Min(Window, samples.Length - start)))
            sum += sample * sample;
        return sum;
    }

    /// <summary>The ear takes high tones as louder and hardly hears the lowest ones.</summary>
    static float[] Weigh(float[] samples, int length)
    {
        var weighed = samples[..length];
        HeadShelf().Apply(weighed);
        Filter.HighPass(38, 0.5f).Apply(weighed);
        return weighed;
    }

    // The figures of the standard (ITU-R BS.1770), for any sample rate.
    static Filter HeadShelf()
    {
        const double sharpness = 0.7071752, gain = 1.584865, root = 1.258721;
        var k = Math.Tan(Math.PI * 1681.97445 / Clip.Rate);
        var scale = 1 / (1 + k / sharpness + k * k);
        return new Filter(
            (gain + root * k / sharpness + k * k) * scale, 2 * (k * k - gain) * scale, (gain - root * k / sharpness + k * k) * scale,
            2 * (k * k - 1) * scale, (1 - k / sharpness + k * k) * scale);
    }

    static float ToDecibels(float energy) => -0.691f + 10 * MathF.Log10(energy + 1e-12f);

    static float Largest(this Span<float> samples)
    {
        var largest = 0f;
        foreach (var sample in samples)
            largest = MathF.Max(largest, MathF.Abs(sample));
        return largest;
    }
}
