using System.Globalization;

namespace Dwellory.Content.Audio;

/// <summary>What an instrument is asked to play.</summary>
/// <param name="Pitch">Swings in a second.</param>
/// <param name="Seconds">How long it is held; what rings on by itself does so after it.</param>
/// <param name="Strength">0 to 1: softer notes are also darker.</param>
readonly record struct Note(float Pitch, float Seconds, float Strength = 0.8f);

/// <summary>Keys are counted in half tones; 69 is the A above the middle C.</summary>
static class Key
{
    const string Names = "C D EF G A B";

    public static float ToPitch(float key) => 440 * MathF.Pow(2, (key - 69) / 12);

    /// <summary>Reads "C4", "F#5" or "Bb3"; null when it is no key.</summary>
    public static int? Parse(ReadOnlySpan<char> text) =>
        ReadStep(ref text) is { } step && int.TryParse(text, NumberStyles.None, null, out var octave)
            ? step + 12 * (octave + 1)
            : null;

    /// <summary>Takes the letter and its sign from the text: half tones above C.</summary>
    public static int? ReadStep(ref ReadOnlySpan<char> text)
    {
        if (text.IsEmpty || text[0] == ' ' || Names.IndexOf(text[0]) is var step && step < 0)
            return null;
        text = text[1..];
        if (text.IsEmpty || text[0] is not ('#' or 'b'))
            return step;
        step += text[0] == '#' ? 1 : -1;
        text = text[1..];
        return step;
    }
}
