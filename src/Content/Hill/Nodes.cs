using System.Xml.Linq;
using Dwellory.Content.Templates;
using Dwellory.Engine;
using SkiaSharp;

namespace Dwellory.Content.Hill;

/// <summary>
/// Reads places from the hill's files and writes them into templates. Files and templates count y up, points here count it
/// down.
/// </summary>
static class Nodes
{
    public const string Folder = "DecorationPackData";

    public static SKPoint Place(this XElement line, string attribute, bool optional = false) =>
        line.Numbers(attribute, 2) is [var x, var y] ? new SKPoint(x, -y)
        : optional ? default
        : throw line.Wrong($"<{line.Name}> has no {attribute}.", $"Add {attribute}=\"x y\".");

    public static XElement Node(object name, params object?[] content) => new("Node", new XAttribute("name", name), content);

    public static XElement Sprite(string name, string sprite, params object?[] content) =>
        new("Sprite", new XAttribute("name", name), new XAttribute("sprite", sprite), content);

    public static XElement Put(this XElement node, SKPoint at, float z = 0)
    {
        node.SetAttributeValue("x", at.X);
        node.SetAttributeValue("y", -at.Y);
        node.SetAttributeValue("z", z == 0 ? null : z);
        return node;
    }

    public static void AddTemplate(this ContentBuild build, TemplateCompiler compiler, string path, string name, XElement root) =>
        build.Try(() => build.Add($"{Folder}/{path}.template", TemplateFile.Write(compiler.Compile(name, root))));

    /// <summary>The sprites of the hill's own atlases are named by their makers, so they need no check.</summary>
    public static TemplateCompiler Compiler(ContentBuild build) =>
        new(new TemplateSources(build), new Vocabulary(build) { TrustedAtlases = "Home" }, new InlineArt($"templates/{Folder}"));
}
