namespace TorvikSDK;

/// <summary>Gives the engine what templates, labels and clips ask for by themselves. What is missing is said once.</summary>
public sealed class GameAssets : IAssets
{
    // Paths of resources that exist before any bundle.
    const string BuiltInPrefix = "Export/";

    /// <summary>An asset of a bundle or, when its path says so, a built-in one; null when there is none.</summary>
    public static T? Find<T>(string path) where T : class =>
        path.StartsWith(BuiltInPrefix, StringComparison.Ordinal)
            ? BuiltInResources.Load<T>(path)
            : ResourcesManager.Instance.LoadResource<T>(path);

    public T? Load<T>(string path) where T : class
    {
        var asset = Find<T>(path);
        if (asset is null)
            Log.Once($"There is no {typeof(T).Name} '{path}'.");
        return asset;
    }

    public Sprite? FindSprite(string atlas, string name) => ResourcesManager.Instance.GetSpriteVariant(atlas, name);
}
