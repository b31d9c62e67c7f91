using System.Xml.Linq;

namespace Dwellory.Content.Tables;

/// <summary>
/// A line of a restaurant's table [utensil]: what several machines share, only to be seen and heard. Its look is a part, and
/// the file of that name in "utensils" moves it.
/// </summary>
sealed record Utensil(int Map, TextRow Line)
{
    static readonly string[] pours = ["idle", "move", "work", "move2"];

    /// <summary>By the word for each kind, its number in the game's table and the clips that it plays.</summary>
    static readonly Dictionary<string, (int Type, string[] Clips)> kinds = new()
    {
        ["bottle"] = (1, pours),
        ["spoon"] = (2, ["idle", "ready", "move", "move2", "work", "move3"]),
        ["static"] = (3, ["idle", "work"]),
        ["bottle and cup"] = (4, [.. pours, .. pours.Select(clip => "water_" + clip)]),
    };

    public string Node => Line.Text("look");
    public List<int> Machines => Line.Numbers("machines");
    public bool Moves => Line.Text("kind") != "static";
    public int Type => Kind.Type;

    /// <summary>The resource path of its clips.</summary>
    public string Clips => $"Maps/Map{Map}/{Node}";

    (int Type, string[] Clips) Kind => kinds.TryGetValue(Line.Text("kind"), out var kind) ? kind
        : throw Line.Wrong($"\"{Line.Text("kind")}\" is no kind of utensil.", $"Write one of {string.Join(", ", kinds.Keys)}.");

    public static IEnumerable<Utensil> Of(int map, TableSources tables) => tables.Rows($"utensil {map}").Select(row => new Utensil(map, row));

    /// <summary>The one that a machine shares with others.</summary>
    public static Utensil? Of(int map, TableSources tables, TextRow machine) =>
        Of(map, tables).FirstOrDefault(utensil => utensil.Machines.Contains(machine.Number("place")));

    /// <summary>Its clips under the names by which the game plays them in this restaurant.</summary>
    public XElement ReadClips(ContentBuild build)
    {
        var clips = ContentXml.Load(build.File($"utensils/{Node}.xml"));
        foreach (var missing in Kind.Clips.Except(clips.Elements("Clip").SelectMany(clip => clip.Words("name"))))
            throw clips.Wrong($"A {Line.Text("kind")} needs the clip \"{missing}\".", "Write it; it may be like another one.");
        var start = $"{(Line.Text("kind") == "spoon" ? "map" : "Map")}{Map}_drink_";
        foreach (var name in clips.DescendantsAndSelf().Attributes().Where(name => name.Name.LocalName is "first" or "like" or "next"
            || name.Name.LocalName == "name" && name.Parent!.Name == "Clip"))
            name.Value = string.Join(' ', name.Value.Split(' ').Select(word => start + word));
        return clips;
    }
}
