namespace Dwellory.Content;

/// <summary>
/// A finished asset: its resource path with the ending of its kind, the digest of its bytes and the file that holds them.
/// </summary>
public sealed record Asset(string Path, string Hash, string File)
{
    /// <summary>Stands before the paths of assets that lie in the built-in folder instead of a bundle.</summary>
    public const string BuiltIn = "builtin:";

    public bool IsBuiltIn => Path.StartsWith(BuiltIn, StringComparison.Ordinal);

    /// <summary>The bundle "ui/uicommon.ab" holds the asset "UI/UICommon/Notice".</summary>
    public string Bundle => System.IO.Path.GetDirectoryName(Path)!.Replace('\\', '/').ToLowerInvariant() + ".ab";

    public string EntryName => System.IO.Path.GetFileName(Path).ToLowerInvariant();
}
