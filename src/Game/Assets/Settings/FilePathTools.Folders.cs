using System.Text.RegularExpressions;

namespace TorvikSDK;

/// <summary>Listing and copying files, for tools.</summary>
public static partial class FilePathTools
{
    [NotUsed] public static void CreateFolder(string path) => Directory.CreateDirectory(path);

    /// <summary>Makes the folder of a file, if one is named.</summary>
    [NotUsed]
    public static void CreateDirectory(string? filePath)
    {
        if (!string.IsNullOrEmpty(filePath))
            CreateFolderByFilePath(filePath);
    }

    [NotUsed]
    public static string ReplaceFirst(string text, string old, string replacement) =>
        LocalizationManager.ReplaceFirst(text, old, replacement);

    /// <summary>Copies over what is there.</summary>
    public static void CopyFile(string from, string to)
    {
        CreateFolderByFilePath(to);
        File.Copy(from, to, overwrite: true);
    }

    [NotUsed]
    public static void CopyDirectory(string source, string target)
    {
        foreach (var file in GetFiles(source))
            CopyFile(file, Path.Combine(target, Path.GetRelativePath(source, file)));
    }

    /// <summary>All files in a folder and below it.</summary>
    public static string[] GetFiles(string folder) => Directory.GetFiles(folder, "*", SearchOption.AllDirectories);

    /// <summary>The files whose names fit a pattern; none when the folder can't be read.</summary>
    public static string[] GetFiles(string folder, string regexPattern, SearchOption option) =>
        Select("files", folder, regexPattern, () => Directory.GetFiles(folder, "*", option));

    [NotUsed]
    public static string[] GetDirectories(string folder, string regexPattern, SearchOption option) =>
        Select("directories", folder, regexPattern, () => Directory.GetDirectories(folder, "*", option));

    /// <summary>The paths whose last part fits a pattern, in any letters.</summary>
    public static string[] SelectEntries(IEnumerable<string> entries, string selectPattern) =>
    [
        .. entries.Select(NormalizePath)
            .Where(entry => Regex.IsMatch(Path.GetFileName(entry.TrimEnd('/')), selectPattern, RegexOptions.IgnoreCase)),
    ];

    static string[] Select(string what, string folder, string pattern, Func<string[]> list)
    {
        try
        {
            return SelectEntries(list(), pattern);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            DebugUtil.LogWarning($"Get {what} failed from : {folder}\n{error}");
            return [];
        }
    }
}
