namespace Dwellory.Content.Audio;

/// <summary>Instruments that sound as long as they are blown, bowed or pressed.</summary>
/// <param name="Overtones">Levels of the tones at two, three, four … times the pitch.</param>
/// <param name="Attack">Seconds until the tone is full.</param>
/// <param name="Release">Seconds that it takes to go.</param>
/// <param name="Vibrato">How far the pitch swings, as a share of it.</param>
/// <param name="Breath">How much air is heard.</param>
sealed record Winds(float[] Overtones, float Attack, float Release, float Vibrato, float Breath)
{
    const float VibratoSpeed = 5.3f;

    /// <summary>Voices beside each other, a little out of tune: 1 for a soloist.</summary>
    public int Voices { get; init; } = 1;

    public static readonly Winds Flute = new([0.26f, 0.12f, 0.06f, 0.03f, 0.02f], 0.06f, 0.12f, 0.005f, 0.05f);
    public static readonly Winds Ocarina = new([0.05f, 0.03f], 0.04f, 0.10f, 0.004f, 0.03f);
    public static readonly Winds Whistle = new([0.03f], 0.03f, 0.07f, 0.008f, 0.05f);
    public static readonly Winds Clarinet = new(
        [0.03f, 0.42f, 0.02f, 0.22f, 0.02f, 0.14f, 0.02f, 0.1f, 0.02f, 0.06f, 0.01f, 0.04f], 0.05f, 0.09f, 0.002f, 0.015f);
    public static readonly Winds Accordion = new(
        [0.6f, 0.42f, 0.3f, 0.22f, 0.17f, 0.13f, 0.1f, 0.08f, 0.06f, 0.05f, 0.04f, 0.03f], 0.05f, 0.08f, 0, 0)
    { Voices = 2 };
    public static readonly Winds Harmonica = new(
        [0.75f, 0.5f, 0.5f, 0.28f, 0.3f, 0.16f, 0.14f, 0.08f, 0.07f, 0.04f], 0.035f, 0.07f, 0.007f, 0.03f);
    public static readonly Winds Fiddle = new(
        [0.7f, 0.42f, 0.34f, 0.3f, 0.16f, 0.14f, 0.13f, 0.08f, 0.06f, 0.05f, 0.03f], 0.07f, 0.11f, 0.006f, 0.02f);
    public static readonly Winds Panpipe = new([0.04f, 0.16f, 0.01f, 0.03f], 0.025f, 0.14f, 0.004f, 0.16f);
    public static readonly Winds Bassoon = new(
        [0.95f, 0.8f, 0.42f, 0.26f, 0.12f, 0.1f, 0.06f, 0.05f, 0.03f], 0.03f, 0.07f, 0.003f, 0.01f);
    public static readonly Winds Pad = new([0.4f, 0.2f, 0.12f, 0.07f, 0.05f, 0.03f, 0.02f], 0.45f, 0.8f, 0.0015f, 0) { Voices = 3 };
    public static readonly Winds Choir = new([0.5f, 0.3f, 0.08f, 0.03f], 0.25f, 0.5f, 0.004f, 0.01f) { Voices = 3 };

    public float[] Play(Note note)
    {
        var sound = new float[Clip.Samples(note.Seconds + Release)];
        for (var voice = 0; voice < Voices; voice++)
            AddVoice(sound, note, voice);
        AddBreath(sound, note);
        Envelope.FadeIn(sound, Math.Min(Attack, note.Seconds * 0.6f));
        Envelope.FadeOut(sound, Release);
        Envelope.Scale(sound, note.Strength * 0.7f);
        return sound;
    }

    void AddVoice(float[] sound, Note note, int voice)
    {
        var detune = 1 + 0.0028f * (voice - (Voices - 1) / 2f);
        var level = 1 / MathF.Sqrt(Voices);
        var phase = voice * 0.37;
        for (var i = 0; i < sound.Length; i++)
        {
            var time = i / (float)Clip.Rate;
            // The player comes a little from below, and swings the tone only when it is held.
            var swing = 1 - 0.012f * MathF.Exp(-time / 0.025f) * (Breath > 0 ? 1 : 0)
                + Vibrato * Envelope.Rise((time - 0.18f) / 0.35f) * MathF.Sin(2 * MathF.PI * VibratoSpeed * time + voice);
            phase += note.Pitch * detune * swing / Clip.Rate;
            phase -= Math.Floor(phase);
            sound[i] += level * Wave((float)phase, note);
        }
    }

    /// <summary>The sum of all tones, each sine worked out from the two below it.</summary>
    float Wave(float phase, Note note)
    {
        var (sin, cos) = MathF.SinCos(2 * MathF.PI * phase);
        float sum = sin, below = 0, tone = sin;
        for (var i = 0; i < Overtones.Length && note.Pitch * (i + 2) < 15000; i++)
        {
            (below, tone) = (tone, 2 * cos * tone - below);
            sum += Overtones[i] * (0.4f + 0.75f * note.Strength) * tone;
        }
        return sum;
    }

    void AddBreath(float[] sound, Note note)
    {
        if (Breath == 0)
            return;
        var noise = new Noise((uint)note.Pitch);
        var mouth = Filter.Band(note.Pitch * 2, 1.2f);
        for (var i = 0; i < sound.Length; i++)
            sound[i] += Breath * (1 + 4 * MathF.Exp(-i / (0.03f * Clip.Rate))) * mouth.Next(noise.Next());
    }
}
