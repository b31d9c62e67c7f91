namespace TorvikSDK;

/// <summary>Finds listed words in texts, in whatever case, and masks them.</summary>
[NotUsed]
public static class MaskWord
{
    // Every word with true, and every beginning of one with false.
    static readonly Dictionary<string, bool> wordDict = [];

    public static void SetWord(string word)
    {
        word = word.ToLowerInvariant();
        for (var length = 1; length < word.Length; length++)
            wordDict.TryAdd(word[..length], false);
        wordDict[word] = true;
    }

    public static void SetWords(IEnumerable<string> words)
    {
        foreach (var word in words)
            SetWord(word);
    }

    /// <summary>True when the text holds no listed word.</summary>
    public static bool Check(string text) => Enumerable.Range(0, text.Length).All(start => LongestWordAt(text, start) == 0);

    public static string Format(string text, char mask = '*')
    {
        var letters = text.ToCharArray();
        for (var start = 0; start < text.Length;)
        {
            var length = LongestWordAt(text, start);
            letters.AsSpan(start, length).Fill(mask);
            start += Math.Max(1, length);
        }
        return new string(letters);
    }

    static int LongestWordAt(string text, int start)
    {
        var longest = 0;
        for (var end = start + 1; end <= text.Length && wordDict.TryGetValue(text[start..end].ToLowerInvariant(), out var isWord); end++)
            if (isWord)
                longest = end - start;
        return longest;
    }
}
