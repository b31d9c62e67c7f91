namespace TorvikSDK;

/// <summary>Where bundles lie on this computer and where they come from.</summary>
public static class FilePathTools
{
    /// <summary>The platform's name in paths and addresses. Servers and the content build know the game by it.</summary>
    public const string targetName = "android";

    /// <summary>The folder of the content that is installed with the program.</summary>
    public static string StreamingAssetsPath { get; set; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>What can be read before any bundle.</summary>
    public static string BuiltInPath => $"{StreamingAssetsPath}/builtin";

    /// <summary>The bundles that are installed with the program.</summary>
    public static string streamingAssetsPath_Platform => $"{StreamingAssetsPath}/{targetName}";

    public static string downLoadPath => $"{Machine.DataFolder}/DownLoad/";

    /// <summary>The download root: all bundles that the game uses, and the local version file.</summary>
    public static string persistentDataPath_Platform => downLoadPath + targetName;
}
