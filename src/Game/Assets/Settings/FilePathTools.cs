namespace TorvikSDK;

/// <summary>Where bundles lie on this computer and where they come from.</summary>
public static partial class FilePathTools
{
    /// <summary>The platform's name in paths and addresses. Servers and the content build know the game by it.</summary>
    public const string targetName = "android";

    /// <summary>The folder of the content that is installed with the program.</summary>
    public static string StreamingAssetsPath
    {
        get => Surroundings.Current.ContentFolder;
        set => Surroundings.Current.ContentFolder = value;
    }

    /// <summary>What can be read before any bundle.</summary>
    public static string BuiltInPath => $"{StreamingAssetsPath}/builtin";

    /// <summary>The bundles that are installed with the program.</summary>
    public static string streamingAssetsPath_Platform => $"{StreamingAssetsPath}/{targetName}";

    /// <summary>
    /// What somebody else's server sends lies apart: tables and windows are read from here, and broken ones would keep the game from
    /// starting on its own server, too.
    /// </summary>
    public static string downLoadPath =>
        $"{Machine.DataFolder}/DownLoad/{(ConfigurationController.Instance.IsElsewhere ? "elsewhere/" : "")}";

    /// <summary>The download root: all bundles that the game uses, and the local version file.</summary>
    public static string persistentDataPath_Platform => downLoadPath + targetName;

    /// <summary>The resource server's root for this platform.</summary>
    public static string AssetBundleDownloadPath => ConfigurationController.Instance.ResServerURL + targetName;

    [NotUsed]
    public static string AssetBundleLoadPath =>
        AssetConfigController.Instance.UseAssetBundle
            ? new Uri(Path.GetFullPath(persistentDataPath_Platform)).AbsoluteUri
            : StreamingAssetsPath;

    /// <summary>Where a file lies under the download root.</summary>
    /// <exception cref="ArgumentException">The name, which may come from a server, leads out of the download root.</exception>
    public static string GetBundleLoadPath(string relativePath) =>
        FindLoadPath(relativePath)
            ?? throw new ArgumentException($"'{relativePath}' is no name of a downloaded file.", nameof(relativePath));

    /// <summary>Whether a name stays within the download root.</summary>
    public static bool IsBundleName(string relativePath) => FindLoadPath(relativePath) is not null;

    static string? FindLoadPath(string relativePath)
    {
        var root = Path.GetFullPath(persistentDataPath_Platform);
        var file = Path.GetFullPath(Path.Combine(root, NormalizePath(relativePath)));
        return file.StartsWith(root + Path.DirectorySeparatorChar, StringComparison.Ordinal) ? file : null;
    }

    public static bool IsFileExists(string relativePath) => File.Exists(GetBundleLoadPath(relativePath));

    public static string NormalizePath(string path) => path.Replace('\\', '/');

    public static void CreateFolderByFilePath(string file) => Directory.CreateDirectory(Path.GetDirectoryName(file)!);
}
