using System.Globalization;

namespace Dwellory.Engine;

/// <summary>A stretch of a text that one typeface shows and that is read in one direction.</summary>
/// <param name="Level">How deep it stands among stretches of other directions: an odd one is read from right to left.</param>
readonly record struct TextRun(int Start, int End, Typeface Face, int Level)
{
    public const int Deepest = 2;

    const int Neutral = -1;

    public bool IsFromRight => Level % 2 != 0;

    /// <summary>Splits a paragraph. Letters that its typeface lacks get one of the computer's, if any has them.</summary>
    public static List<TextRun> Split(string text, int start, int end, Typeface own, int weight)
    {
        List<TextRun> runs = [];
        var levels = Levels(text.AsSpan(start, end - start));
        for (int at = start, next; at < end; at = next)
        {
            next = Math.Min(end, Letters.End(text, at));
            var letter = text.AsSpan(at, next - at);
            var face = char.IsControl(letter[0]) || letter[0] == TextMarkup.SpriteLetter || own.Has(letter)
                ? own
                : Machine.Settings.Fonts.Find(letter.ToString(), weight) ?? own;
            var level = levels?[at - start] ?? 0;
            if (runs is [.., var last] && last.Face == face && last.Level == level)
                runs[^1] = last with { End = next };
            else
                runs.Add(new TextRun(at, next, face, level));
        }
        return runs;
    }

    /// <summary>The level of each character; null where all are read from left to right.</summary>
    static int[]? Levels(ReadOnlySpan<char> text)
    {
        var (around, hasOther) = (1, false);
        foreach (var letter in text)
            if (ReadsFromRight(letter))
                hasOther = true;
            else if (char.IsLetter(letter))
                around = 0;
        if (!hasOther)
            return null;

        var levels = new int[text.Length];
        for (var i = 0; i < text.Length; i++)
            levels[i] = char.IsDigit(text[i]) ? 2 * around
                : ReadsFromRight(text[i]) ? 1
                : char.IsLetter(text[i]) ? 0
                : CharUnicodeInfo.GetUnicodeCategory(text[i]) == UnicodeCategory.NonSpacingMark && i > 0 ? levels[i - 1]
                : Neutral;
        // Spaces and signs go with their neighbours where these agree, else with the whole.
        for (var i = 0; i < levels.Length; i++)
            if (levels[i] == Neutral)
            {
                var before = i == 0 ? around : levels[i - 1];
                var after = Array.Find(levels[i..], static level => level != Neutral);
                levels[i] = before == after ? before : around;
            }
        return levels;
    }

    static bool ReadsFromRight(char letter) =>
        letter is >= '\u0590' and <= '\u08FF' or >= '\uFB1D' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC';
}
