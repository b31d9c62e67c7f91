using System.Security.Cryptography;
using System.Text;

namespace Dwellory.Content;

/// <summary>What a maker has read: a file, or with a pattern the names of a folder's files.</summary>
public sealed record Source(string Path, string? Pattern = null)
{
    const string Missing = "missing";

    /// <summary>Tells the source's present state: when it was written and what it holds.</summary>
    public string Stamp(string root)
    {
        if (Pattern is not null)
            return Digest(Encoding.UTF8.GetBytes(string.Join('\n', Find(root))));
        var file = new FileInfo(System.IO.Path.Combine(root, Path));
        return file.Exists ? $"{file.LastWriteTimeUtc.Ticks} {Digest(File.ReadAllBytes(file.FullName))}" : Missing;
    }

    /// <summary>
    /// True when the source still holds what it held. A file that was only written anew, as version control does when
    /// it goes back and forth, has not changed.
    /// </summary>
    public bool IsStill(string stamp, string root)
    {
        if (Pattern is not null || stamp == Missing)
            return Stamp(root) == stamp;
        var time = new FileInfo(System.IO.Path.Combine(root, Path)).LastWriteTimeUtc.Ticks;
        return stamp.StartsWith($"{time} ", StringComparison.Ordinal) || Stamp(root).Split(' ')[^1] == stamp.Split(' ')[^1];
    }

    static string Digest(byte[] data) => Convert.ToHexStringLower(MD5.HashData(data));

    /// <summary>The files that a pattern stands for, as paths from the root.</summary>
    public IEnumerable<string> Find(string root)
    {
        var folder = System.IO.Path.Combine(root, Path);
        return Directory.Exists(folder)
            ? Directory.EnumerateFiles(folder, Pattern!, SearchOption.AllDirectories)
                .Select(file => System.IO.Path.GetRelativePath(root, file))
                .Order(StringComparer.Ordinal)
            : [];
    }
}
