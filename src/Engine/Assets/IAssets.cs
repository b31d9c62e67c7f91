namespace Dwellory.Engine;

/// <summary>
/// Where the engine finds what it shows and plays. A path is "/"-separated and has no ending; what is missing is null,
/// said once in the log, and shown as a placeholder.
/// </summary>
public interface IAssets
{
    /// <summary>
    /// Loads a <see cref="Template"/>, <see cref="ClipSet"/>, <see cref="SpriteAtlas"/>, <see cref="Sound"/>, text or bytes.
    /// </summary>
    T? Load<T>(string path) where T : class;

    Sprite? FindSprite(string atlas, string name);
}

sealed class NoAssets : IAssets
{
    public T? Load<T>(string path) where T : class => null;
    public Sprite? FindSprite(string atlas, string name) => null;
}
