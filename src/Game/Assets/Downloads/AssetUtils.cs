using System.Security.Cryptography;

namespace TorvikSDK;

public static class AssetUtils
{
    /// <summary>MD5 of a file in lower-case digits; null when there is no such file or it can't be read.</summary>
    public static string? BuildFileMd5(string filename)
    {
        if (!File.Exists(filename))
            return null;
        try
        {
            using var file = WholeFile.Open(filename);
            return FormatMD5(MD5.HashData(file));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            DebugUtil.LogError(error);
            return null;
        }
    }

    [NotUsed] public static byte[] CreateMD5(byte[] data) => MD5.HashData(data);
    public static string FormatMD5(byte[] data) => Convert.ToHexStringLower(data);

    /// <summary>Deletes all that a folder holds. The folder itself stays.</summary>
    public static void Empty(string directory)
    {
        if (!Directory.Exists(directory))
            return;
        foreach (var file in FilePathTools.GetFiles(directory))
            WholeFile.Delete(file);
        foreach (var folder in Directory.GetDirectories(directory))
            try
            {
                Directory.Delete(folder, recursive: true);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // Windows keeps a folder while somebody reads a file that was in it. An empty one harms nobody.
            }
    }

    /// <summary>The files without those of atlases in the form that this computer doesn't show.</summary>
    public static Dictionary<string, string> FilterVariantAtlas(IReadOnlyDictionary<string, string> files)
    {
        var otherForm = ResourcesManager.Instance.IsSdVariant ? AssetManager.HD_RES_END_STRING : AssetManager.SD_RES_END_STRING;
        return files.Where(file => !file.Key.EndsWith(otherForm, StringComparison.Ordinal)).ToDictionary();
    }
}
