using System.Globalization;

namespace Dwellory.Engine;

/// <summary>
/// Texts by their letters, as people count them: one with its accents, or an emoji that is made of several, is never cut.
/// </summary>
public static class Letters
{
    public static IEnumerable<string> In(string text)
    {
        for (var at = 0; at < text.Length; at = End(text, at))
            yield return text[at..End(text, at)];
    }

    /// <summary>The beginning of a text, whole letters with at most so many characters together.</summary>
    public static string Start(string text, int most)
    {
        var end = 0;
        while (end < text.Length && End(text, end) is var next && next <= most)
            end = next;
        return text[..end];
    }

    /// <summary>Where the letter ends that begins at a place.</summary>
    internal static int End(string text, int start) => start + StringInfo.GetNextTextElementLength(text, start);
}
