namespace Dwellory.Desktop;

/// <summary>
/// The folder in which the program lies with all that it needs. What is missing there would end it without a word, or show as a
/// black window and pink squares.
/// </summary>
static class ProgramFolder
{
    /// <summary>The build lists each file here as "cksum" does, by check sum, size and name, and then writes "whole".</summary>
    const string List = "parts";

    /// <summary>Says which file isn't as the build has made it; null when all is well.</summary>
    public static string? FindGap()
    {
        var list = Path.Combine(AppContext.BaseDirectory, List);
        if (!File.Exists(list) || File.ReadAllLines(list) is not [.. var parts, "whole"])
            return "what belongs beside the program is missing";
        var gap = parts.Select(static part => part.Split(' ', 3)).FirstOrDefault(static part => !IsWhole(part[2], long.Parse(part[1])));
        return gap is null ? null : $"{gap[2]} is missing or cut short";
    }

    public static string Complain(string trouble) => $"""
        The game's folder {AppContext.BaseDirectory} {trouble}.
        Copy the whole folder again, or unpack all of the archive that it came in.
        """;

    static bool IsWhole(string name, long size) =>
        new FileInfo(Path.Combine(AppContext.BaseDirectory, name)) is { Exists: true } file && file.Length == size;
}
