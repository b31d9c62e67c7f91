namespace Dwellory.Content;

/// <summary>Makes one kind of content (tables, an atlas, a sound) from its sources.</summary>
public interface IContentMaker
{
    /// <summary>Names the results between runs, such as "atlas CommonIconsAtlas". No two makers share a name.</summary>
    string Name { get; }

    /// <summary>
    /// Changes when the same sources give another result. As it stands that is any change to the maker's program;
    /// a slow maker counts its own versions instead.
    /// </summary>
    string Version => GetType().Module.ModuleVersionId.ToString();

    void Make(ContentBuild build);
}

/// <summary>Something wrong in the content: where it stands, what it is and what to do about it.</summary>
public sealed record Problem(string File, int Line, string What, string Remedy)
{
    public override string ToString() => $"{File}:{Line}: {What} {Remedy}";
}

/// <summary>
/// One maker's run: it finds its sources here, adds the assets it makes and reports what is wrong.
/// The maker runs again only when a source that it asked for has changed.
/// </summary>
public sealed class ContentBuild(string source)
{
    readonly Dictionary<string, byte[]> assets = new(StringComparer.Ordinal);
    readonly List<Problem> problems = [];
    readonly Dictionary<Source, string> sources = [];

    public IReadOnlyDictionary<string, byte[]> Assets => assets;
    public IReadOnlyList<Problem> Problems => problems;

    /// <summary>What the maker has asked for, each with its stamp of that moment.</summary>
    public IReadOnlyDictionary<Source, string> Sources => sources;

    /// <summary>The whole path of one source, such as "texts/en.txt". It need not exist: the maker runs again when it appears.</summary>
    public string File(string path)
    {
        Remember(new Source(path));
        return Path.Combine(source, path);
    }

    /// <summary>The whole paths of all files of a folder and the folders in it, in a fixed order.</summary>
    public IReadOnlyList<string> Files(string folder, string pattern)
    {
        var listing = new Source(folder, pattern);
        Remember(listing);
        return [.. listing.Find(source).Select(File)];
    }

    /// <summary>Adds an asset by its resource path with the ending of its kind, such as "Configs/CommonConfig/game.json".</summary>
    public void Add(string path, byte[] data) => assets.Add(path, data);

    /// <summary>Adds an asset that the game reads before any bundle, such as "Settings/AtlasConfigController.json".</summary>
    public void AddBuiltIn(string path, byte[] data) => assets.Add(Asset.BuiltIn + path, data);

    public void Report(string file, int line, string what, string remedy) =>
        Report(new Problem(file, line, what, remedy));

    public void Report(Problem problem) => problems.Add(problem);

    /// <summary>Does one of many pieces of work: when it can't be done, the others still are.</summary>
    public void Try(Action work)
    {
        try
        {
            work();
        }
        catch (ContentException wrong)
        {
            Report(wrong.Problem);
        }
    }

    void Remember(Source read) => sources.TryAdd(read, read.Stamp(source));
}
