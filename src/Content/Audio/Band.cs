/*
 * Mixes strokes into one stereo recording. Play turns each word of a stroke into samples, cached
 * by what shapes them, and adds them to a dry clip and, for parts with room, to a second clip that
 * feeds the echo. Finish joins both and changes the dry clip in place, so it comes once, after the
 * last Play.
 */
using System.Globalization;

namespace Dwellory.Content.Audio;

/// <summary>Plays strokes into one recording: never quite together and never twice the same, like people.</summary>
sealed class Band
{
    const float Hurry = 0.005f, Mood = 0.1f;

    /// <summary>Seconds between the strings of a strum.</summary>
    const float StrumTime = 0.013f;

    readonly Clip dry = new(), sent = new();
    readonly Dictionary<(Func<Note, float[]>, Note), float[]> played = [];
    readonly Dictionary<(Drums, float), float[]> drummed = [];
    /// <summary>
    /// The constant seed makes the deviations depend only on the order of strokes: each takes two
    /// numbers, so an inserted stroke shifts those of all later ones.
    /// </summary>
    Noise chance = new(seed: 5);

    public void Play(Part part, Stroke stroke, Chord chord, float start, float seconds)
    {
        start = MathF.Max(0, start + Hurry * chance.Next());
        var level = part.Level * (1 + Mood * chance.Next());
        foreach (var word in stroke.Notes)
        {
            if (part.IsDrums)
                Mix(part, Drum(part, word, stroke.Strength), start, level);
            else if (word is "x" or "u")
                Strum(part, stroke, word == "x" ? chord.Strings(part.Low) : chord.Strings(part.Low).Reverse().Take(3),
                    start, seconds, level);
            else
                Mix(part, Sound(part, KeyOf(part, word, chord), seconds, stroke.Strength), start, level);
        }
    }

    /// <summary>The whole recording with the room around it.</summary>
    public Clip Finish()
    {
        // The echo joins before the air is added, so it is brightened too.
        dry.Mix(Room.Answer(sent), 1);
        AddAir(dry.Left);
        AddAir(dry.Right);
        return dry;
    }

    /// <summary>Lifts the upper tones, the higher the more: struck wood and plucked strings have few of them.</summary>
    static void AddAir(float[] samples)
    {
        const float lift = 2.1f;
        // A low-pass at about 2000 Hz: steady tones equal "low" and stay unchanged, while fast
        // ones gain up to nearly 3.1 times.
        var follow = 1 - MathF.Exp(-2 * MathF.PI * 2000 / Clip.Rate);
        var low = 0f;
        foreach (ref var sample in samples.AsSpan())
        {
            low += follow * (sample - low);
            sample += lift * (sample - low);
        }
    }

    void Strum(Part part, Stroke stroke, IEnumerable<int> keys, float start, float seconds, float level)
    {
        foreach (var (index, key) in keys.Index())
            Mix(part, Sound(part, key, seconds, stroke.Strength), start + index * StrumTime, level * 0.6f);
    }

    void Mix(Part part, float[] sound, float start, float level)
    {
        var at = Clip.Samples(start);
        dry.Mix(sound, at, level, part.Place);
        if (part.Room > 0)
            sent.Mix(sound, at, level * part.Room, part.Place);
    }

    float[] Sound(Part part, int key, float seconds, float strength)
    {
        // Lengths that differ by a hair are the same note.
        var note = new Note(Key.ToPitch(key), MathF.Round(seconds, 2), strength);
        // Cached arrays are mixed again for later strokes, so nothing may write to them.
        return played.TryGetValue((part.Instrument, note), out var known) ? known : played[(part.Instrument, note)] = part.Instrument(note);
    }

    float[] Drum(Part part, string word, float strength)
    {
        var drum = Drums.Read(part.Source, word);
        return drummed.TryGetValue((drum, strength), out var known) ? known : drummed[(drum, strength)] = drum.Play(strength);
    }

    /// <summary>
    /// Only bare digits above zero count as a step; "0" and "F#4" go to Key.Parse.
    /// </summary>
    static int KeyOf(Part part, string word, Chord chord) =>
        (int.TryParse(word, NumberStyles.None, null, out var step) && step > 0 ? chord.KeyOf(step, part.Low) : Key.Parse(word))
        ?? throw part.Source.Wrong(
            $"\"{word}\" is no note.", "Write a key as F#4, a step of the chord as 1, 3, 5 or 8, a strum as x or u.");
}
