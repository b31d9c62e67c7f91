namespace Dwellory.Content.Audio;

/// <summary>One tone that a struck body rings with: its pitch, level and length compared with the deepest one.</summary>
readonly record struct Partial(float Pitch, float Level, float Length);

/// <summary>Wood, metal and glass that ring on by themselves once they are struck.</summary>
/// <param name="Ring">Seconds until the A above the middle C has lost two thirds of its strength; deeper tones ring longer.</param>
/// <param name="Attack">Seconds until the tone is there. A soft mallet is never sudden.</param>
/// <param name="Knock">How loud the mallet itself is heard.</param>
sealed record Mallets(float Ring, float Attack, float Knock, Partial[] Partials)
{
    /// <summary>Strength that comes and goes, as under the turning discs of a vibraphone: times in a second.</summary>
    public float Tremolo { get; init; }

    public static readonly Mallets Marimba = new(0.30f, 0.002f, 0.14f, [new(1, 1, 1), new(3.94f, 0.24f, 0.3f), new(9.6f, 0.07f, 0.1f)]);

    public static readonly Mallets Xylophone = new(0.13f, 0.001f, 0.12f, [new(1, 1, 1), new(3, 0.3f, 0.5f), new(6.1f, 0.08f, 0.2f)]);

    public static readonly Mallets Vibraphone = new(
        0.95f, 0.003f, 0.05f, [new(1, 1, 1), new(4, 0.18f, 0.35f), new(10.2f, 0.04f, 0.06f)])
    { Tremolo = 4.6f };

    public static readonly Mallets Bells = new(0.55f, 0.0015f, 0.02f, [new(1, 1, 1), new(2.76f, 0.22f, 0.45f), new(5.4f, 0.07f, 0.2f)]);

    public static readonly Mallets Celesta = new(
        0.7f, 0.002f, 0.03f, [new(1, 1, 1), new(2, 0.10f, 0.6f), new(3, 0.16f, 0.35f), new(6.2f, 0.03f, 0.1f)]);

    /// <summary>Small steel forks under the keys of an electric piano.</summary>
    public static readonly Mallets Tines = new(
        1.0f, 0.003f, 0.03f, [new(1, 1, 1), new(2, 0.3f, 0.5f), new(3, 0.08f, 0.4f), new(6.9f, 0.16f, 0.07f)])
    { Tremolo = 3.1f };

    public static readonly Mallets Kalimba = new(
        0.5f, 0.0015f, 0.12f, [new(1, 1, 1), new(2, 0.16f, 0.5f), new(5.7f, 0.18f, 0.12f), new(0.5f, 0.05f, 0.4f)]);

    public static readonly Mallets SteelDrum = new(
        0.42f, 0.005f, 0.04f, [new(1, 1, 1), new(2, 0.5f, 0.8f), new(3.01f, 0.2f, 0.5f), new(4.02f, 0.10f, 0.3f)]);

    public static readonly Mallets Glass = new(0.9f, 0.004f, 0.01f, [new(1, 1, 1), new(2.32f, 0.16f, 0.5f), new(4.25f, 0.05f, 0.2f)]);

    /// <summary>Small hard metal, as coins that fall on each other: most of what is heard lies high above the note.</summary>
    public static readonly Mallets Silver = new(
        0.3f, 0.0007f, 0.04f, [new(1, 0.4f, 1), new(2.76f, 0.7f, 0.9f), new(4.07f, 0.8f, 0.8f), new(5.4f, 0.6f, 0.7f), new(7.3f, 0.4f, 0.5f)]);

    public float[] Play(Note note)
    {
        var ring = Ring * MathF.Sqrt(440 / note.Pitch);
        var sound = new float[Clip.Samples(7 * ring * Partials.Max(partial => partial.Length))];
        foreach (var partial in Partials)
        {
            // A harder stroke wakes the high tones.
            var level = partial.Pitch <= 1 ? partial.Level : partial.Level * (0.35f + 0.9f * note.Strength);
            AddTone(sound, note.Pitch * partial.Pitch, level, ring * partial.Length);
        }
        AddKnock(sound, note);
        for (var i = 0; Tremolo > 0 && i < sound.Length; i++)
            sound[i] *= 0.85f + 0.15f * MathF.Sin(2 * MathF.PI * Tremolo * i / Clip.Rate);
        Envelope.FadeIn(sound, Attack);
        Envelope.Scale(sound, note.Strength);
        return sound;
    }

    /// <summary>A sine that dies away, each sample worked out from the two before.</summary>
    static void AddTone(float[] sound, float pitch, float level, float ring)
    {
        if (pitch > 15000)
            return;
        var angle = 2 * Math.PI * pitch / Clip.Rate;
        var fall = Math.Exp(-1 / (ring * Clip.Rate));
        double turn = 2 * fall * Math.Cos(angle), back = fall * fall;
        double before = 0, now = level * Math.Sin(angle);
        var end = Math.Min(sound.Length, Clip.Samples(7 * ring));
        for (var i = 0; i < end; i++)
        {
            sound[i] += (float)before;
            (before, now) = (now, turn * now - back * before);
        }
    }

    void AddKnock(float[] sound, Note note)
    {
        var noise = new Noise(seed: 11);
        var wood = Filter.LowPass(2500 + 5000 * note.Strength);
        var length = Math.Min(sound.Length, Clip.Samples(0.03));
        for (var i = 0; i < length; i++)
            sound[i] += 1.8f * Knock * wood.Next(noise.Next()) * MathF.Exp(-i / (0.006f * Clip.Rate));
    }
}
