namespace Dwellory.Content.Audio;

/// <summary>A chord as it stands over the bars of a song, such as "Am7": accompaniments play its steps.</summary>
/// <param name="Root">Half tones above C.</param>
/// <param name="Tones">Half tones above the root.</param>
sealed record Chord(int Root, int[] Tones)
{
    static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["7"] = [0, 4, 7, 10], ["m7"] = [0, 3, 7, 10], ["maj7"] = [0, 4, 7, 11], ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9], ["add9"] = [0, 4, 7, 14], ["sus4"] = [0, 5, 7], ["sus2"] = [0, 2, 7], ["dim"] = [0, 3, 6],
        ["m7b5"] = [0, 3, 6, 10], ["9"] = [0, 4, 10, 14],
    };

    public static Chord? Parse(string text)
    {
        ReadOnlySpan<char> left = text;
        return Key.ReadStep(ref left) is { } root && Kinds.TryGetValue(left.ToString(), out var tones)
            ? new Chord((root + 12) % 12, tones)
            : null;
    }

    /// <summary>
    /// The key of a step: 1 is the root, 3 and 5 the chord's third and fifth, 8, 10 and 12 the same above, 15 the root two
    /// octaves up.
    /// </summary>
    /// <param name="low">The chord's root lies on this key or in the octave above it.</param>
    public int? KeyOf(int step, int low)
    {
        var (octave, within) = Math.DivRem(step - 1, 7);
        int? tone = within switch
        {
            0 => 0,
            1 => 2,
            2 => Tones[1],
            4 => Tones[2],
            5 => 9,
            6 => Tones.Length > 3 && Tones[3] is 10 or 11 ? Tones[3] : 12,
            _ => null,
        };
        return tone + 12 * octave + RootFrom(low);
    }

    /// <summary>Four strings on the chord, as close above the lowest key as they get.</summary>
    public IEnumerable<int> Strings(int low) =>
        Enumerable.Range(low, 24).Where(key => Tones.Any(tone => (Root + tone - key) % 12 == 0)).Take(4);

    int RootFrom(int low) => low + ((Root - low) % 12 + 12) % 12;
}
