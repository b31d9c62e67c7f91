namespace Dwellory.Content;

/// <summary>Makes one kind of content (tables, templates, atlases, sounds) from its sources.</summary>
public interface IContentMaker
{
    void Make(ContentBuild build);
}

/// <summary>Something wrong in the content: where it stands, what it is and what to do about it.</summary>
public sealed record Problem(string File, int Line, string What, string Remedy);

/// <summary>One run of the content build: makers add their assets to it and report what is wrong.</summary>
public sealed class ContentBuild(string source)
{
    readonly Dictionary<string, byte[]> assets = new(StringComparer.Ordinal);
    readonly List<Problem> problems = [];

    /// <summary>The folder that artists and designers write in.</summary>
    public string Source { get; } = source;

    public IReadOnlyDictionary<string, byte[]> Assets => assets;
    public IReadOnlyList<Problem> Problems => problems;

    /// <summary>Adds an asset by its resource path with the ending of its kind, such as "Configs/CommonConfig/game.json".</summary>
    public void Add(string path, byte[] data) => assets.Add(path, data);

    public void Report(string file, int line, string what, string remedy) =>
        problems.Add(new Problem(Path.GetRelativePath(Source, file), line, what, remedy));
}
