namespace TorvikSDK;

/// <summary>Where each sprite atlas lies, in fine and in coarse form.</summary>
public sealed record AtlasConfigController
{
    public static AtlasConfigController Instance
    {
        get => (Surroundings.Current.Atlases ??= BuiltInSettings.Read<AtlasConfigController>("Settings/AtlasConfigController"))
            ?? new AtlasConfigController();
        set => Surroundings.Current.Atlases = value;
    }

    public AtlasPathNode[] AtlasPathNodeList { get; init; } = [];

    /// <summary>Finds an atlas by its name; a folder before it does not count.</summary>
    public AtlasPathNode? GetAtlasPath(string atlasName)
    {
        var name = atlasName[(atlasName.LastIndexOf('/') + 1)..];
        return AtlasPathNodeList.FirstOrDefault(atlas => atlas.AtlasName == name);
    }
}

/// <summary>Resource paths of an atlas's two forms; they are the same for an atlas with only one.</summary>
public sealed record AtlasPathNode(string AtlasName, string HdPath, string SdPath);
