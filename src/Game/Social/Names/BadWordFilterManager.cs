namespace Dwellory;

/// <summary>Knows the words that no text should hold. The list is lower case and has no empty line: that would match everything.</summary>
public sealed class BadWordFilterManager(string? list)
{
    public BadWordFilterManager() : this(BuiltInResources.Load<string>("BadWord/badwords")) { }

    [NotUsed] public List<string> CensoredWords { get; } = [.. list?.Split(["\r\n", "\r", "\n"], StringSplitOptions.None) ?? []];

    /// <summary>Whether a text holds one of the words.</summary>
    [NotUsed] public bool CensorText(string text) => CensoredWords.Exists(text.ToLowerInvariant().Contains);

    /// <summary>The words stay when the game restarts.</summary>
    [NotUsed] public void Clean() { }
}
