using System.Security.Cryptography;
using System.Text;
using Dwellory.Engine;

namespace Dwellory.Content.Art;

/// <summary>
/// Keeps each painted sprite under the digest of all that went into it, so one changed drawing repaints one sprite and
/// not its atlas. All checkouts of a developer share the folder; it may be deleted at any time.
/// </summary>
static class SpriteCache
{
    static readonly TimeSpan Kept = TimeSpan.FromDays(14);

    static string? folder;

    /// <summary>Until this is called every sprite is painted anew.</summary>
    public static void Open()
    {
        var caches = Environment.GetEnvironmentVariable("XDG_CACHE_HOME") is { Length: > 0 } given
            ? given
            : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".cache");
        Try(() =>
        {
            var sprites = Directory.CreateDirectory(Path.Combine(caches, "dwellory", "sprites"));
            folder = sprites.FullName;
            foreach (var old in sprites.EnumerateFiles().Where(file => DateTime.UtcNow - file.LastWriteTimeUtc > Kept))
                old.Delete();
        });
    }

    /// <param name="ingredients">A text that differs whenever the picture would.</param>
    public static PaintedSprite Find(string ingredients, Func<PaintedSprite> paint)
    {
        if (folder is null)
            return paint();
        var file = Path.Combine(folder, Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(ingredients))));
        PaintedSprite? sprite = null;
        if (File.Exists(file))
            Try(() => sprite = AtlasFile.Read(File.OpenRead(file)).Sprites is [var hd, var sd] ? new PaintedSprite(hd, sd) : null);
        if (sprite is not null)
            return sprite;
        sprite = paint();
        Try(() =>
        {
            // Another build may be writing the same sprite.
            var own = $"{file}.{Guid.NewGuid():N}";
            File.WriteAllBytes(own, new AtlasFile([sprite.Hd, sprite.Sd]).ToBytes());
            File.Move(own, file, overwrite: true);
        });
        return sprite;
    }

    static void Try(Action work)
    {
        try
        {
            work();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            // Without its cache the build is only slower.
        }
    }
}
