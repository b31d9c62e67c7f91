namespace Dwellory.Engine;

/// <summary>The clips of an object by name.</summary>
public sealed class ClipSet(IReadOnlyList<Clip> clips, string? first = null)
{
    readonly Dictionary<string, Clip> byName = clips.ToDictionary(clip => clip.Name);

    public IReadOnlyList<Clip> Clips { get; } = clips;

    /// <summary>The clip that plays by itself when the object shows; none when null.</summary>
    public string? First { get; } = first;

    public Clip? Find(string name) => byName.GetValueOrDefault(name);
}
