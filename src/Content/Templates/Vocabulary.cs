using System.Xml.Linq;
using Dwellory.Content.Art;
using Dwellory.Content.Tables;
using Dwellory.Engine;

namespace Dwellory.Content.Templates;

/// <summary>The names that templates may use: styles, sprites, texts and clips. An unknown one is refused with what to do.</summary>
/// <param name="isChecked">False takes every name as it is, and reads nothing.</param>
sealed class Vocabulary(ContentBuild build, bool isChecked = true)
{
    readonly Lazy<StyleSheet> styles = new(() => StyleMaker.Read(build));
    readonly Lazy<ILookup<string, string>> atlasesBySprite = new(() => ReadSprites(build));
    readonly Lazy<IReadOnlySet<string>> texts = new(() => TextBook.ReadKeys(build));

    /// <summary>Sprites of atlases whose names begin so are taken as they are written.</summary>
    public string? TrustedAtlases { get; init; }

    public string TextStyles => string.Join(", ", styles.Value.Texts.Keys);

    public bool HasText(string style) => !isChecked || styles.Value.Texts.ContainsKey(style);

    /// <summary>Tells the key of a text, such as "UI_button_ok", from a text itself.</summary>
    public static bool IsKey(string text) => text.Contains('_') && text.All(letter => char.IsAsciiLetterOrDigit(letter) || letter == '_');

    /// <summary>Refuses a value that names something unknown, and gives back the whole name.</summary>
    public string Check(XElement element, string attribute, string value) => !isChecked ? value : attribute switch
    {
        "style" when !styles.Value.Panels.ContainsKey(value) =>
            throw element.Wrong($"There is no panel style \"{value}\".",
                $"Choose one of {string.Join(", ", styles.Value.Panels.Keys)}, or add it to content/styles."),
        "effect" when !styles.Value.Particles.ContainsKey(value) =>
            throw element.Wrong($"There is no effect \"{value}\".",
                $"Choose one of {string.Join(", ", styles.Value.Particles.Keys)}, or add it to content/styles."),
        "sprite" => FindSprite(value, element.Wrong),
        // A path is that of clips which a maker has made.
        "clips" when !value.Contains('/') => FindClips(element, value),
        "key" when !texts.Value.Contains(value) =>
            throw element.Wrong($"There is no text \"{value}\".", "Add it to content/texts."),
        _ => value,
    };

    /// <summary>Gives back the whole name of a sprite.</summary>
    /// <param name="wrong">Complains where the name was written.</param>
    public string FindSprite(string sprite, Func<string, string, ContentException> wrong)
    {
        if (sprite.Contains("_Inline#") || TrustedAtlases is { } start && sprite.StartsWith(start) && sprite.Contains('#'))
            return sprite;
        var (atlas, name) = sprite.Split('#') is [var first, var second] ? (first, second) : (null, sprite);
        var atlases = atlasesBySprite.Value[name].Distinct().ToList();
        return atlases switch
        {
            [] => throw wrong($"There is no sprite \"{name}\".",
                "Look for its name in content/atlases, add it there, or write an emoji in its place."),
            _ when atlas is not null => atlases.Contains(atlas)
                ? sprite
                : throw wrong($"The atlas {atlas} has no sprite \"{name}\".", $"It is in {string.Join(" and ", atlases)}."),
            [var only] => $"{only}#{name}",
            _ => throw wrong($"Several atlases have a sprite \"{name}\".", $"Write {atlases[0]}#{name}."),
        };
    }

    string FindClips(XElement element, string name) =>
        File.Exists(build.File($"clips/{name}.xml"))
            ? $"Clips/{name}"
            : throw element.Wrong(
                $"There are no clips \"{name}\".",
                $"Write content/clips/{name}.xml, or choose one of {string.Join(", ", build.Files("clips", "*.xml").Select(file => Path.GetFileNameWithoutExtension(file)))}.");

    static ILookup<string, string> ReadSprites(ContentBuild build) =>
        SpriteNames.Read(build).SelectMany(atlas => atlas.Select(name => (Atlas: atlas.Key, name)))
            .ToLookup(sprite => sprite.name, sprite => sprite.Atlas);
}
