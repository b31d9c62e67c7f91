namespace Dwellory.Content.Audio;

/// <summary>A small voice that hums and says sounds, never words: a throat that swings and a mouth that shapes it.</summary>
static class Voice
{
    const int Piece = 64;
    const float HighestTone = 4200;

    /// <summary>How the mouth stands for a sound: the pitches that it lets out best, and how loud it is.</summary>
    sealed record Mouth(float First, float Second, float Third, float Level);

    static readonly Dictionary<char, Mouth> Mouths = new()
    {
        ['a'] = new(760, 1250, 2500, 1), ['e'] = new(520, 1850, 2500, 0.9f), ['i'] = new(300, 2250, 3000, 0.8f),
        ['o'] = new(520, 880, 2400, 0.95f), ['u'] = new(330, 800, 2250, 0.8f), ['m'] = new(260, 900, 2000, 0.45f),
        ['h'] = new(600, 1400, 2500, 0.05f),
    };

    public static bool Knows(string sounds) => sounds.All(Mouths.ContainsKey);

    /// <param name="pitch">Of the voice at rest.</param>
    /// <param name="sounds">Such as "hma": the mouth goes smoothly from one to the next.</param>
    /// <param name="tune">Half tones above the pitch, spread over the time in the same way.</param>
    public static float[] Say(float pitch, string sounds, float[] tune, float seconds)
    {
        var sound = new float[Clip.Samples(seconds)];
        var levels = new float[(int)(HighestTone / pitch)];
        double phase = 0;
        for (var start = 0; start < sound.Length; start += Piece)
        {
            var share = start / (float)sound.Length;
            var bend = Between(tune, share) + 0.25f * MathF.Sin(2 * MathF.PI * 5.5f * start / Clip.Rate) * Envelope.Rise(share * 3);
            var now = pitch * MathF.Pow(2, bend / 12);
            Shape(levels, now, sounds, share);
            for (var i = start; i < Math.Min(start + Piece, sound.Length); i++)
            {
                phase = (phase + now / Clip.Rate) % 1;
                sound[i] = Sum(levels, (float)phase);
            }
        }
        Envelope.FadeIn(sound, 0.035f);
        Envelope.FadeOut(sound, Math.Min(0.12f, seconds / 2));
        return sound;
    }

    static float Sum(float[] levels, float phase)
    {
        var (sin, cos) = MathF.SinCos(2 * MathF.PI * phase);
        float sum = 0, below = 0, tone = sin;
        foreach (var level in levels)
        {
            sum += level * tone;
            (below, tone) = (tone, 2 * cos * tone - below);
        }
        return sum;
    }

    static void Shape(float[] levels, float pitch, string sounds, float share)
    {
        var at = share * (sounds.Length - 1);
        var (from, to, way) = (Mouths[sounds[(int)at]], Mouths[sounds[Math.Min((int)at + 1, sounds.Length - 1)]], Envelope.Rise(at % 1));
        float Mix(Func<Mouth, float> part) => part(from) * (1 - way) + part(to) * way;
        var (first, second, third, level) = (Mix(m => m.First), Mix(m => m.Second), Mix(m => m.Third), Mix(m => m.Level));
        for (var i = 0; i < levels.Length; i++)
        {
            var tone = pitch * (i + 1);
            levels[i] = level * (Swell(tone, first, 90) + 0.5f * Swell(tone, second, 120) + 0.2f * Swell(tone, third, 180)
                + 0.02f) / MathF.Sqrt(i + 1);
        }
    }

    static float Swell(float tone, float center, float width) => 1 / (1 + (tone - center) / width * ((tone - center) / width));

    static float Between(float[] values, float share)
    {
        var at = share * (values.Length - 1);
        var way = Envelope.Rise(at % 1);
        return values[(int)at] * (1 - way) + values[Math.Min((int)at + 1, values.Length - 1)] * way;
    }
}
