namespace Dwellory.Tables;

/// <summary>Texts of the tables that hold several entries, joined by "#".</summary>
public static class PackedText
{
    public static List<string> Split(string text) => text == "" ? [] : [.. text.Split('#')];

    /// <exception cref="InvalidDataException">An entry is no whole number.</exception>
    public static List<int> Numbers(string text) => Split(text).ConvertAll(entry =>
        int.TryParse(entry, out var number)
            ? number
            : throw new InvalidDataException($"\"{entry}\" in \"{text}\" is no whole number."));
}
