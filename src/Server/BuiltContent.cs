using System.Collections.Concurrent;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Dwellory.Tables;

namespace Dwellory.Server;

/// <summary>The content as the build leaves it: bundles in "android", the rest in "builtin".</summary>
public sealed class BuiltContent(string folder) : ITableTexts
{
    const string BuiltInPrefix = "Export/";

    readonly ConcurrentDictionary<string, string> digests = [];

    /// <summary>The text of a table: "Configs/CommonConfig/game" is "game.json" of the bundle "configs/commonconfig.ab".</summary>
    public string? Read(string path)
    {
        if (path.StartsWith(BuiltInPrefix, StringComparison.Ordinal))
            return ReadFile(BuiltIn(path + ".json"));
        return ReadBundled(path + ".json") is { } text ? Encoding.UTF8.GetString(text) : null;
    }

    /// <summary>A file of a bundle, such as "Share/share_invite_1.jpg", or null.</summary>
    public byte[]? ReadBundled(string path)
    {
        var slash = path.LastIndexOf('/');
        if (FindBundle(path[..slash].ToLowerInvariant() + ".ab") is not { } bundle)
            return null;
        using var archive = ZipFile.OpenRead(bundle);
        using var entry = archive.GetEntry(path[(slash + 1)..].ToLowerInvariant())?.Open();
        if (entry is null)
            return null;
        using var bytes = new MemoryStream();
        entry.CopyTo(bytes);
        return bytes.ToArray();
    }

    /// <summary>The file of a bundle or of a version file, or null when the content has none of that name.</summary>
    public string? FindBundle(string name)
    {
        var root = Path.GetFullPath(Path.Combine(folder, "android")) + Path.DirectorySeparatorChar;
        var file = Path.GetFullPath(Path.Combine(root, name));
        // The name may come from outside: it must not lead out of the folder.
        return file.StartsWith(root, StringComparison.Ordinal) && File.Exists(file) ? file : null;
    }

    /// <summary>
    /// The name under which an event's bundle is fetched: "ui/beach.ab" becomes "ui_beach_{tag}_{MD5}.ab".
    /// The tag changes with the bundle, so that clients fetch it again.
    /// </summary>
    public string ResourceName(string bundle)
    {
        var file = FindBundle(bundle)
            ?? throw new InvalidDataException($"An event asks for the bundle {bundle}, which the content does not have.");
        if (bundle.Contains('_'))
            throw new InvalidDataException($"An event can't ask for the bundle {bundle}: its name must do without \"_\".");
        var digest = digests.GetOrAdd(bundle, _ => Convert.ToHexStringLower(MD5.HashData(File.ReadAllBytes(file))));
        return $"{bundle[..^3].Replace('/', '_')}_{digest[..8]}_{digest}.ab";
    }

    /// <summary>The file that <see cref="ResourceName"/> has named.</summary>
    public string? FindResource(string name) =>
        name.Split('_') is [.. { Length: > 0 } path, _, _] ? FindBundle(string.Join('/', path) + ".ab") : null;

    string BuiltIn(string path) => Path.Combine(folder, "builtin", path);

    static string? ReadFile(string file) => File.Exists(file) ? File.ReadAllText(file) : null;
}
