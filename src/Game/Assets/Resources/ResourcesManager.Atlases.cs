namespace TorvikSDK;

/// <summary>Sprites by the names of atlas and sprite. An atlas that was loaded stays until the game ends.</summary>
public sealed partial class ResourcesManager
{
    readonly Dictionary<string, SpriteAtlas> loadedAtlasDict = [];

    /// <summary>A weak computer shows the coarse form of atlases.</summary>
    public bool IsSdVariant { get; private set; }

    public void UseSDAtlas(bool coarse) => IsSdVariant = coarse;

    public Sprite? GetSpriteVariant(string? atlasName, string? spriteName)
    {
        if (atlasName is null || LoadSpriteAtlasVariant(atlasName) is not { } atlas)
        {
            DebugUtil.LogError("sprite load error:" + atlasName + ":" + spriteName);
            return null;
        }
        var sprite = spriteName is null ? null : atlas.Find(spriteName);
        if (sprite is null)
            DebugUtil.LogError("sprite load error, atlas : " + atlasName + ", sprite name : " + spriteName);
        return sprite;
    }

    public SpriteAtlas? LoadSpriteAtlasVariant(string atlasName)
    {
        if (loadedAtlasDict.TryGetValue(atlasName, out var known))
            return known;
        var path = GetExistingSpriteAtlasPath(atlasName);
        if (path is null || LoadResource<SpriteAtlas>(path) is not { } atlas)
        {
            DebugUtil.LogError("The list of atlases has no " + path);
            return null;
        }
        return loadedAtlasDict[atlasName] = atlas;
    }

    /// <summary>Forgets an atlas; the next sprite of it reads the disk.</summary>
    [NotUsed]
    public void UnloadSpriteAtlasImmediateVariant(string atlasName)
    {
        if (loadedAtlasDict.Remove(atlasName) && FindAtlas(atlasName) is { } atlas)
            foreach (var path in new[] { atlas.HdPath, atlas.SdPath }.Distinct()) // the SD variant serves until the other is here
                ReleaseAtlas(path, free: true);
    }

    /// <summary>Takes an atlas out of the cache and releases its bundle once.</summary>
    [NotUsed] public void ReleaseAtlas(string path, bool free) => ReleaseRes(path, free);

    /// <summary>The bundle of the atlas's form that fits this computer, whether it is there or not; null for an unknown atlas.</summary>
    public string? GetNormalSpriteAtlasPath(string atlasName) =>
        FindAtlas(atlasName) is { } atlas ? BundleOf(IsSdVariant ? atlas.SdPath : atlas.HdPath) : null;

    /// <summary>The form to load: the fine one once it is there, on a computer that may use it.</summary>
    public string? GetExistingSpriteAtlasPath(string atlasName) =>
        FindAtlas(atlasName) is not { } atlas ? null
        : !AssetConfigController.Instance.UseAssetBundle || !IsSdVariant && IsAtHand(BundleOf(atlas.HdPath)) ? atlas.HdPath
        : atlas.SdPath;

    // The first start shows its first screen before the installed bundles are copied.
    static bool IsAtHand(string bundle) =>
        FilePathTools.IsFileExists(bundle) || AssetConfigController.Instance.Groups.Any(group => group.IsInInitialPacket(bundle));

    static AtlasPathNode? FindAtlas(string name)
    {
        var atlas = AtlasConfigController.Instance.GetAtlasPath(name);
        if (atlas is null)
            DebugUtil.LogError("SpriteAtlas Path Error:" + name);
        return atlas;
    }

    static string BundleOf(string path) => AssetKey.Of<SpriteAtlas>(path).Bundle;
}
