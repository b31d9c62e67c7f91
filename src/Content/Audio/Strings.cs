namespace Dwellory.Content.Audio;

/// <summary>Plucked strings: a short burst runs round and round a string and loses its edge on the way.</summary>
/// <param name="Bright">0 to 1: how much of the pluck's edge there is.</param>
/// <param name="Ring">Seconds until a tone has nearly gone.</param>
/// <param name="Dull">0 to 0.5: how fast the high tones go.</param>
/// <param name="Body">The pitch at which the wooden body swings along.</param>
sealed record Strings(float Bright, float Ring, float Dull, float Body)
{
    /// <summary>Seconds after which a note that is let go falls silent.</summary>
    const float Release = 0.09f;

    public static readonly Strings Ukulele = new(0.95f, 1.1f, 0.14f, 410);
    public static readonly Strings Guitar = new(0.9f, 2.4f, 0.12f, 200);
    public static readonly Strings Koto = new(1, 2.2f, 0.07f, 330);
    public static readonly Strings Pizzicato = new(0.55f, 0.45f, 0.3f, 290);
    public static readonly Strings Bass = new(0.16f, 1.8f, 0.3f, 95);

    public float[] Play(Note note)
    {
        var ring = Ring * MathF.Pow(330 / note.Pitch, 0.4f);
        var sound = new float[Clip.Samples(Math.Min(note.Seconds + Release, ring))];
        Swing(sound, note, ring);
        AddBody(sound);
        Envelope.FadeIn(sound, 0.0015f);
        Envelope.FadeOut(sound, Release);
        Envelope.Scale(sound, note.Strength);
        return sound;
    }

    void Swing(float[] sound, Note note, float ring)
    {
        // The filter in the loop holds the wave back by "Dull" samples; a second one makes up what is left to the exact pitch.
        var period = Clip.Rate / note.Pitch - Dull;
        var length = (int)(period - 0.2f);
        var rest = period - length;
        var allPass = (1 - rest) / (1 + rest);
        var keep = MathF.Pow(0.001f, 1 / (note.Pitch * ring));
        var line = Pluck(length, note);
        float lastOut = 0, lastPassIn = 0, lastPassOut = 0;
        for (int i = 0, at = 0; i < sound.Length; i++, at = at + 1 == length ? 0 : at + 1)
        {
            var sample = line[at];
            sound[i] = sample;
            var soft = keep * ((1 - Dull) * sample + Dull * lastOut);
            lastOut = sample;
            var exact = allPass * (soft - lastPassOut) + lastPassIn;
            (lastPassIn, lastPassOut) = (soft, exact);
            line[at] = exact;
        }
    }

    /// <summary>The string's shape as the finger leaves it: the softer, the rounder.</summary>
    float[] Pluck(int length, Note note)
    {
        var noise = new Noise((uint)(note.Pitch * 10));
        var finger = Filter.LowPass(note.Pitch * (2 + 16 * Bright * note.Strength));
        var line = new float[length];
        for (var round = 0; round < 2; round++)
            for (var i = 0; i < length; i++)
            {
                // A plucked string is a triangle; a little noise keeps one note from being like the next.
                var share = i / (float)length;
                var triangle = share < 0.18f ? share / 0.18f : (1 - share) / 0.82f;
                line[i] = finger.Next(triangle * 2 - 1 + 0.35f * Bright * noise.Next());
            }
        var mean = line.Average();
        var largest = line.Max(sample => MathF.Abs(sample - mean));
        for (var i = 0; i < length; i++)
            line[i] = (line[i] - mean) / largest;
        return line;
    }

    void AddBody(float[] sound)
    {
        var wood = Filter.Band(Body, 2);
        var air = Filter.Band(Body * 2.3f, 3);
        foreach (ref var sample in sound.AsSpan())
            sample = 0.7f * sample + 0.5f * wood.Next(sample) + 0.25f * air.Next(sample);
    }
}
