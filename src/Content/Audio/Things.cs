namespace Dwellory.Content.Audio;

/// <summary>Sounds of things and air: what no instrument plays.</summary>
static class Things
{
    /// <summary>Air that something moves: noise around a pitch that slides.</summary>
    public static float[] Air(float from, float to, float seconds, float width)
    {
        var sound = new float[Clip.Samples(seconds)];
        var noise = new Noise((uint)(from + to));
        var band = Filter.Band(from, 1 / width);
        for (var i = 0; i < sound.Length; i++)
        {
            var share = i / (float)sound.Length;
            if (i % 32 == 0)
                band.Retune(Filter.Band(Slide(from, to, share), 1 / width));
            // It swells quickly and goes slowly.
            sound[i] = 2 * band.Next(noise.Next()) * Envelope.Rise(share / 0.35f) * Envelope.Rise((1 - share) / 0.65f);
        }
        return sound;
    }

    /// <summary>A bubble, a cork, a drop: a round tone that slides and is gone.</summary>
    public static float[] Pop(float from, float to, float seconds)
    {
        var sound = new float[Clip.Samples(seconds)];
        var phase = 0f;
        for (var i = 0; i < sound.Length; i++)
        {
            var share = i / (float)sound.Length;
            phase += Slide(from, to, share) / Clip.Rate;
            sound[i] = MathF.Sin(2 * MathF.PI * phase) * MathF.Exp(-3.5f * share);
        }
        Envelope.FadeIn(sound, 0.003f);
        Envelope.FadeOut(sound, seconds * 0.3f);
        return sound;
    }

    /// <summary>Many pops in no order: water that boils or runs.</summary>
    /// <param name="often">Pops in a second.</param>
    public static float[] Bubbles(float from, float to, float seconds, float often)
    {
        var sound = new float[Clip.Samples(seconds)];
        var chance = new Noise((uint)(from + often));
        for (var n = 0; n < seconds * often; n++)
        {
            var pitch = chance.Next(from, to);
            Add(sound, Pop(pitch, pitch * chance.Next(1.15f, 1.6f), chance.Next(0.025f, 0.07f)), chance.Next(0, 1),
                chance.Next(0.15f, 0.7f));
        }
        return sound;
    }

    /// <summary>Many tiny clicks over a hiss: fat in a pan, fire, crumbs.</summary>
    public static float[] Crackle(float pitch, float seconds, float often)
    {
        var sound = new float[Clip.Samples(seconds)];
        var chance = new Noise((uint)(pitch + often));
        var hiss = Filter.Band(pitch, 0.7f);
        for (var i = 0; i < sound.Length; i++)
            sound[i] = 0.22f * hiss.Next(chance.Next());
        for (var n = 0; n < seconds * often; n++)
        {
            var click = new float[Clip.Samples(chance.Next(0.002f, 0.006f))];
            var skin = Filter.Band(chance.Next(0.6f, 1.7f) * pitch, 2);
            for (var i = 0; i < click.Length; i++)
                click[i] = 3 * skin.Next(chance.Next()) * (1 - i / (float)click.Length);
            Add(sound, click, chance.Next(0, 1), chance.Next(0.05f, 0.5f));
        }
        return sound;
    }

    /// <summary>A small machine at work: a hum with a beat in it.</summary>
    public static float[] Motor(float pitch, float seconds, float beats)
    {
        var sound = new float[Clip.Samples(seconds)];
        for (var i = 0; i < sound.Length; i++)
        {
            // Whole swings in the whole time, so that it can go round.
            var turn = 2 * MathF.PI * MathF.Round(pitch * seconds) * i / sound.Length;
            var beat = 0.75f + 0.25f * MathF.Sin(2 * MathF.PI * MathF.Round(beats * seconds) * i / sound.Length);
            sound[i] = beat * (MathF.Sin(turn) + 0.4f * MathF.Sin(2 * turn + 1) + 0.25f * MathF.Sin(3 * turn + 2)
                + 0.1f * MathF.Sin(5 * turn)) * 0.5f;
        }
        return sound;
    }

    static float Slide(float from, float to, float share) => from * MathF.Pow(to / from, share);

    /// <summary>Puts a short sound somewhere into a long one; what would stand over its end goes on at its beginning.</summary>
    static void Add(float[] sound, float[] part, float share, float level)
    {
        var start = (int)(share * (sound.Length - 1));
        for (var i = 0; i < part.Length; i++)
            sound[(start + i) % sound.Length] += level * part[i];
    }
}
