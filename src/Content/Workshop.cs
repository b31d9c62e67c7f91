/*
 * Runs makers in parallel and gathers their assets. Each maker has a folder in the store and
 * beside it a receipt, which lists the sources it read and the assets it made. Kept compares the
 * receipt with the sources as they are now and returns the stored assets if nothing differs;
 * otherwise Make runs the maker anew. A receipt is deleted before its folder is touched and
 * written after the last asset, so its presence vouches for the folder.
 */
using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text.Json;

namespace Dwellory.Content;

/// <summary>Runs the makers whose sources have changed and keeps what each has made until the next run.</summary>
sealed class Workshop(string source, string store, Action<string>? tell)
{
    static readonly TimeSpan TellEvery = TimeSpan.FromSeconds(5);

    sealed record Receipt(string Version, Dictionary<string, string> Sources, Dictionary<string, string> Assets);

    /// <summary>
    /// Makers add to this from several threads at once.
    /// </summary>
    readonly ConcurrentBag<Problem> problems = [];

    /// <summary>
    /// Several makers can report the same broken file, and in any order, hence the duplicates are
    /// dropped and the rest sorted.
    /// </summary>
    public IReadOnlyList<Problem> Problems => [.. problems.Distinct().OrderBy(p => p.File, StringComparer.Ordinal).ThenBy(p => p.Line)];

    public IReadOnlyList<Asset> Run(IReadOnlyList<IContentMaker> makers)
    {
        DropLeftovers(makers);
        var done = 0;
        using var telling = new Timer(_ => tell?.Invoke($"{done} of {makers.Count} parts are made"), null, TellEvery, TellEvery);
        // Assets come in the order of the makers, whichever finishes first.
        return
        [
            .. makers.AsParallel().AsOrdered().SelectMany(maker =>
            {
                var assets = Kept(maker) ?? Make(maker);
                Interlocked.Increment(ref done);
                return assets;
            }),
        ];
    }

    /// <summary>
    /// Folder and receipt hang on the name alone, so makers that run together need different names.
    /// </summary>
    string FolderOf(IContentMaker maker) => Path.Combine(store, maker.Name);
    string ReceiptOf(IContentMaker maker) => FolderOf(maker) + ".json";

    void DropLeftovers(IReadOnlyList<IContentMaker> makers)
    {
        Directory.CreateDirectory(store);
        var wanted = makers.Select(maker => maker.Name).ToHashSet();
        foreach (var receipt in Directory.GetFiles(store, "*.json").Where(file => !wanted.Contains(Path.GetFileNameWithoutExtension(file))))
        {
            File.Delete(receipt);
            Directory.Delete(Path.ChangeExtension(receipt, null), recursive: true);
        }
    }

    IReadOnlyList<Asset>? Kept(IContentMaker maker)
    {
        if (!File.Exists(ReceiptOf(maker)))
            return null;
        var receipt = JsonSerializer.Deserialize<Receipt>(File.ReadAllBytes(ReceiptOf(maker)))!;
        // The sources are those that the maker read last time, each with the state noted then.
        var isCurrent = receipt.Version == maker.Version && receipt.Sources.All(kept => ParseSource(kept.Key).IsStill(kept.Value, source));
        return isCurrent ? AssetsOf(maker, receipt) : null;
    }

    IReadOnlyList<Asset> Make(IContentMaker maker)
    {
        var build = new ContentBuild(source);
        build.Try(() => maker.Make(build));
        foreach (var problem in build.Problems)
            problems.Add(problem);
        // The old receipt and folder stay untouched, so they count again if the sources return to
        // their former state.
        if (build.Problems.Count > 0)
            return [];

        File.Delete(ReceiptOf(maker));
        if (Directory.Exists(FolderOf(maker)))
            Directory.Delete(FolderOf(maker), recursive: true);
        Directory.CreateDirectory(FolderOf(maker));
        var receipt = new Receipt(
            maker.Version,
            build.Sources.ToDictionary(read => WriteSource(read.Key), read => read.Value),
            build.Assets.ToDictionary(asset => asset.Key, asset => Convert.ToHexStringLower(MD5.HashData(asset.Value))));
        var assets = AssetsOf(maker, receipt);
        foreach (var asset in assets)
            File.WriteAllBytes(asset.File, build.Assets[asset.Path]);
        WholeFile.Write(ReceiptOf(maker), JsonSerializer.SerializeToUtf8Bytes(receipt), isPrivate: false);
        return assets;
    }

    // Named by their digests, assets of any path lie side by side in one flat folder.
    IReadOnlyList<Asset> AssetsOf(IContentMaker maker, Receipt receipt) =>
        [.. receipt.Assets.Select(asset => new Asset(asset.Key, asset.Value, Path.Combine(FolderOf(maker), asset.Value)))];

    /// <summary>
    /// "templates|*.xml" stands for a folder with a pattern, a text without "|" for a plain path.
    /// ParseSource must mirror this.
    /// </summary>
    static string WriteSource(Source read) => read.Pattern is null ? read.Path : $"{read.Path}|{read.Pattern}";

    static Source ParseSource(string text) => text.Split('|') is [var path, var pattern] ? new Source(path, pattern) : new Source(text);
}
