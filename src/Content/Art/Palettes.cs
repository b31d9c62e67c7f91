using System.Xml.Linq;

namespace Dwellory.Content.Art;

/// <summary>
/// The colours that drawings share, from "art/palettes.xml". A recipe swaps a whole set by name, swap="roof:teal",
/// or single colours, swap="#FF8A6B:#6CCFC4".
/// </summary>
sealed class Palettes(ContentBuild build)
{
    readonly XElement palettes = ContentXml.Load(build.File("art/palettes.xml"));

    /// <param name="present">The colours of the drawing: a swap that changes none of them is a slip.</param>
    public IReadOnlyDictionary<string, string> Read(XElement recipe, IReadOnlySet<string> present)
    {
        var swaps = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var swap in recipe.Words("swap"))
        {
            var (from, to) = swap.Split(':') is [var a, var b]
                ? (a, b)
                : throw recipe.Wrong($"The swap \"{swap}\" can't be read.", "Write old:new.");
            List<(string Old, string New)> colours = from.StartsWith('#') ? [(from, to)] : [.. Colours(recipe, from, to)];
            if (!colours.Exists(colour => present.Contains(colour.Old)))
                throw recipe.Wrong($"The swap \"{swap}\" changes nothing: the drawing has none of its colours.", "Correct it or take it out.");
            foreach (var (old, colour) in colours)
                swaps[old] = colour;
        }
        return swaps;
    }

    IEnumerable<(string Old, string New)> Colours(XElement recipe, string name, string colouring)
    {
        var palette = palettes.Elements("Palette").FirstOrDefault(palette => palette.Need("name") == name)
            ?? throw recipe.Wrong($"There is no palette \"{name}\".", "See art/palettes.xml.");
        var colours = palette.Elements().FirstOrDefault(colours => colours.Need("name") == colouring)
            ?? throw recipe.Wrong($"The palette \"{name}\" has no colours \"{colouring}\".", "See art/palettes.xml.");
        return palette.Words("colours").Zip(colours.Words("colours"));
    }
}
