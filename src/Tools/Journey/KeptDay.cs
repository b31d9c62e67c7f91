namespace Dwellory.Tools;

/// <summary>A copy of a journey's data folder at the end of a day, from which another journey goes on.</summary>
static class KeptDay
{
    const string StoreFile = "store.json", ClockFile = "clock";

    public static void Write(string folder, DateTime now, string kept)
    {
        Copy(folder, kept);
        File.WriteAllText(Path.Combine(kept, ClockFile), now.Ticks.ToString());
        using var store = new KeyValueStore(Path.Combine(kept, StoreFile));
        Stage.Store.CopyTo(store);
    }

    /// <returns>The time at which the day was kept.</returns>
    public static DateTime Read(string kept, string folder, KeyValueStore into)
    {
        Copy(kept, folder);
        using var store = new KeyValueStore(Path.Combine(kept, StoreFile));
        store.CopyTo(into);
        return new DateTime(long.Parse(File.ReadAllText(Path.Combine(kept, ClockFile))), DateTimeKind.Utc);
    }

    public static void Copy(string from, string to)
    {
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            if (Path.GetFileName(file) is StoreFile or ClockFile || file.EndsWith(".lock", StringComparison.Ordinal))
                continue;
            var copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy, overwrite: true);
        }
    }
}
