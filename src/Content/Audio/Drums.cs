using System.Xml.Linq;

namespace Dwellory.Content.Audio;

/// <summary>A hand drum, a shaker and what else lies within reach: a skin that swings, and something that rattles.</summary>
/// <param name="Pitch">Of the skin or wood; 0 when only the rattle is heard.</param>
/// <param name="Bend">How much higher the skin starts.</param>
/// <param name="Ring">Seconds until the skin has lost two thirds of its strength.</param>
/// <param name="Rattle">Level of the noise.</param>
/// <param name="Hiss">The pitch of the noise.</param>
/// <param name="HissRing">Its length.</param>
sealed record Drums(float Pitch, float Bend, float Ring, float Rattle, float Hiss, float HissRing)
{
    /// <summary>Seconds until the noise is there: beans in a shaker take a moment.</summary>
    public float Swell { get; init; } = 0.001f;

    /// <summary>By the letters that stand for them in scores.</summary>
    static readonly Dictionary<char, Drums> Kit = new()
    {
        ['k'] = new(62, 0.9f, 0.11f, 0.05f, 900, 0.01f),                     // deep drum
        ['o'] = new(128, 0.35f, 0.13f, 0.10f, 700, 0.02f),                   // open hand drum
        ['h'] = new(255, 0.22f, 0.06f, 0.12f, 1400, 0.012f),                 // its edge
        ['n'] = new(180, 0.3f, 0.035f, 0.5f, 2100, 0.05f),                   // snap
        ['c'] = new(0, 0, 0, 0.8f, 1300, 0.045f) { Swell = 0.004f },         // clap
        ['s'] = new(0, 0, 0, 0.35f, 6500, 0.028f) { Swell = 0.014f },        // shaker
        ['t'] = new(0, 0, 0, 0.4f, 9000, 0.07f) { Swell = 0.003f },          // tambourine
        ['b'] = new(0, 0, 0, 0.35f, 4200, 0.10f) { Swell = 0.02f },          // brush
        ['w'] = new(820, 0.02f, 0.022f, 0.04f, 2500, 0.006f),                // wood block
        ['v'] = new(560, 0.02f, 0.03f, 0.04f, 2000, 0.006f),                 // a deeper one
    };

    public static Drums Read(XElement part, string letter) =>
        letter.Length == 1 && Kit.TryGetValue(letter[0], out var drum)
            ? drum
            : throw part.Wrong($"There is no drum \"{letter}\".", $"There are {string.Join(' ', Kit.Keys)}.");

    public float[] Play(float strength)
    {
        var sound = new float[Clip.Samples(7 * MathF.Max(Ring, HissRing) + Swell)];
        var noise = new Noise((uint)(Hiss + Pitch));
        var rattle = Filter.Band(Hiss, 0.9f);
        var phase = 0f;
        for (var i = 0; i < sound.Length; i++)
        {
            var time = i / (float)Clip.Rate;
            if (Pitch > 0)
            {
                phase += Pitch * (1 + Bend * MathF.Exp(-time / 0.02f)) / Clip.Rate;
                sound[i] += MathF.Sin(2 * MathF.PI * phase) * MathF.Exp(-time / Ring);
            }
            var hiss = time < Swell ? time / Swell : MathF.Exp(-(time - Swell) / HissRing);
            sound[i] += 1.6f * Rattle * hiss * rattle.Next(noise.Next());
        }
        Envelope.FadeIn(sound, 0.001f);
        Envelope.FadeOut(sound, 0.005f);
        Envelope.Scale(sound, strength);
        return sound;
    }
}
