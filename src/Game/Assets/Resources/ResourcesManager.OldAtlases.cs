namespace TorvikSDK;

/// <summary>The older way to a sprite: its atlas is looked for in some folders. New code asks <see cref="GetSpriteVariant"/>.</summary>
public sealed partial class ResourcesManager
{
    readonly List<string> atlasPrefixList = ["SpriteAtlas/"];

    [NotUsed] public void AddAtlasPrefix(string prefix) => atlasPrefixList.Add(prefix);

    [NotUsed]
    public Sprite? GetSprite(string atlasName, string spriteName)
    {
        if (LoadSpriteAtlas(atlasName) is { } atlas)
            return atlas.Find(spriteName);
        DebugUtil.LogError("sprite load error:" + atlasName + ":" + spriteName);
        return null;
    }

    [NotUsed]
    public SpriteAtlas? LoadSpriteAtlas(string atlasName)
    {
        foreach (var path in OldPathsOf(atlasName))
            if (loadedAtlasDict.TryGetValue(path, out var known))
                return known;
            else if (LoadResource<SpriteAtlas>(path) is { } atlas)
                return loadedAtlasDict[path] = atlas;
        DebugUtil.LogError("The list of atlases has no " + atlasName);
        return null;
    }

    /// <summary>Forgets an atlas that the cache may still hold.</summary>
    [NotUsed]
    public void UnloadSpriteAtlas(string atlasName)
    {
        foreach (var path in OldPathsOf(atlasName))
            loadedAtlasDict.Remove(path);
    }

    /// <summary>Forgets an atlas, also in the cache.</summary>
    [NotUsed]
    public void UnloadSpriteAtlasImmediate(string atlasName)
    {
        foreach (var path in OldPathsOf(atlasName).Where(loadedAtlasDict.Remove))
            ReleaseAtlas(path, free: true);
    }

    IEnumerable<string> OldPathsOf(string atlasName) => atlasPrefixList.Select(prefix => prefix + atlasName + (IsSdVariant ? ".SD" : ""));
}
