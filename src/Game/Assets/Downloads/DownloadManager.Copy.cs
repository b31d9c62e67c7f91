namespace TorvikSDK;

/// <summary>Copies the bundles that are installed with the program.</summary>
public sealed partial class DownloadManager
{
    /// <summary>Copies one file over another. Runs that begin anew many times put a link in its place.</summary>
    public static Action<string, string> CopyFile
    {
        get => Surroundings.Current.CopyFile;
        set => Surroundings.Current.CopyFile = value;
    }

    /// <summary>Copies bundles, named without ".ab", on other threads.</summary>
    /// <param name="onComplete">Comes when all are copied, and never after an error.</param>
    /// <param name="onError">Comes for each one that can't be copied.</param>
    /// <param name="clearDir">Empties the target first.</param>
    [NotUsed]
    public void CopyBundleToDownloadFolder(
        string sourceFolderName, string desFolderName, IReadOnlyCollection<string> fileNames, Action? onComplete,
        Action<Exception>? onError, bool clearDir)
    {
        if (clearDir)
            AssetUtils.Empty(desFolderName);
        if (fileNames.Count == 0)
        {
            onComplete?.Invoke();
            return;
        }
        Run(async () =>
        {
            var errors = await CopyBundles(sourceFolderName, desFolderName, [.. fileNames.Select(name => name + ".ab")]);
            errors.ForEach(error => onError?.Invoke(error));
            if (errors.Count == 0)
                onComplete?.Invoke();
        });
    }

    /// <summary>Returns the errors after all files have had their turn.</summary>
    internal static Task<List<Exception>> CopyBundles(string from, string to, IReadOnlyList<string> bundles) => Wait.For(Task.Run(() =>
        bundles.AsParallel().AsOrdered().Select(bundle => Copy($"{from}/{bundle}", $"{to}/{bundle}")).OfType<Exception>().ToList()));

    internal static Exception? Copy(string source, string target)
    {
        try
        {
            WholeFile.Make(target, copy => CopyFile(source, copy), isRead: true);
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            DebugUtil.LogError(source + " copy error:" + error.Message);
            return error;
        }
    }
}
