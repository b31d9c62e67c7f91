namespace Dwellory.Content.Audio;

/// <summary>How a sound comes and goes. Nothing starts or ends at once: that would click.</summary>
static class Envelope
{
    public static void FadeIn(Span<float> sound, float seconds)
    {
        var length = Math.Min(sound.Length, Clip.Samples(seconds));
        for (var i = 0; i < length; i++)
            sound[i] *= Rise(i / (float)length);
    }

    public static void FadeOut(Span<float> sound, float seconds)
    {
        var length = Math.Min(sound.Length, Clip.Samples(seconds));
        for (var i = 0; i < length; i++)
            sound[^(i + 1)] *= Rise(i / (float)length);
    }

    public static void Scale(Span<float> sound, float level)
    {
        foreach (ref var sample in sound)
            sample *= level;
    }

    /// <summary>From 0 to 1 with soft ends.</summary>
    public static float Rise(float share) => (1 - MathF.Cos(MathF.PI * Math.Clamp(share, 0, 1))) / 2;
}
