using System.Xml.Linq;

namespace Dwellory.Content.Templates;

/// <summary>The XML files of templates and of the parts that they share.</summary>
sealed class TemplateSources(ContentBuild build)
{
    public const string Folder = "templates";
    public const string PartsFolder = "templates/parts";

    // Things of kitchens have a folder of their own, since there are many.
    static readonly string[] partFolders = [PartsFolder, PartsFolder + "/kitchen"];

    readonly Dictionary<string, XElement?> parts = [];

    public IEnumerable<string> PartNames => build.Files(PartsFolder, "*.xml").Select(file => Path.GetFileNameWithoutExtension(file)!);

    /// <summary>The part of a name, or null.</summary>
    public XElement? FindPart(string name)
    {
        if (parts.TryGetValue(name, out var part))
            return part;
        part = partFolders.Select(folder => build.File($"{folder}/{name}.xml")).FirstOrDefault(File.Exists) is { } file
            ? ContentXml.Load(file)
            : null;
        if (part is not null && part.Name != "Part")
            throw part.Wrong(
                "A part begins with <Part>.", "Put its element into one; the attributes of <Part> are what its users may set.");
        return parts[name] = part;
    }

    /// <summary>The file of a drawing that an element names.</summary>
    public string FindDrawing(XElement element, string drawing)
    {
        var file = build.File($"art/{drawing}");
        return File.Exists(file)
            ? file
            : throw element.Wrong($"There is no drawing \"{drawing}\".", "Write its path in content/art, such as \"figures/ida.svg\".");
    }

    /// <summary>The templates that lie directly in a folder, with their resource paths.</summary>
    public IEnumerable<(string Path, string File)> In(string folder) =>
        build.Files(folder, "*.xml")
            .Where(file => Path.GetRelativePath(build.File(folder), file) is var name && !name.Contains(Path.DirectorySeparatorChar))
            .Select(file => (folder[(Folder.Length + 1)..] + "/" + Path.GetFileNameWithoutExtension(file), file));

    /// <summary>Says that a template is shown before any bundle can be read.</summary>
    public static bool IsBuiltIn(XElement template) => (bool?)template.Attribute("builtin") ?? false;

    /// <summary>All folders that hold templates.</summary>
    public static IEnumerable<string> FoldersIn(string source) =>
        new Source(Folder, "*.xml").Find(source)
            .Select(file => Path.GetDirectoryName(file)!.Replace('\\', '/'))
            .Where(folder => folder != Folder && folder != PartsFolder && !folder.StartsWith(PartsFolder + "/"))
            .Distinct();
}
