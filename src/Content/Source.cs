using System.Security.Cryptography;
using System.Text;

namespace Dwellory.Content;

/// <summary>What a maker has read: a file, or with a pattern the names of a folder's files.</summary>
public sealed record Source(string Path, string? Pattern = null)
{
    /// <summary>Tells whether the source has changed since an earlier run.</summary>
    public string Stamp(string root)
    {
        if (Pattern is not null)
            return Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(string.Join('\n', Find(root)))));
        var file = new FileInfo(System.IO.Path.Combine(root, Path));
        return file.Exists ? $"{file.Length} {file.LastWriteTimeUtc.Ticks}" : "missing";
    }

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
