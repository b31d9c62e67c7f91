using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Dwellory.Content.Templates;

/// <summary>What the names with a "$" stand for in a part, and what fills its slots.</summary>
sealed partial class Scope(IReadOnlyDictionary<string, string> values, XElement? usage = null, Scope? outer = null)
{
    public static readonly Scope Empty = new(new Dictionary<string, string>());

    /// <summary>The element that uses the part; its children fill the slots, read with <see cref="Outer"/>.</summary>
    public XElement? Usage => usage;
    public Scope? Outer => outer;

    /// <summary>The same scope with one more name.</summary>
    public Scope With(string name, string value) => new(new Dictionary<string, string>(values) { [name] = value }, usage, outer);

    public string Fill(XElement element, string text) => Names().Replace(text, match =>
        values.TryGetValue(match.Groups["name"].Value, out var value)
            ? value
            : throw element.Wrong($"\"{match.Value}\" stands for nothing here.", values.Count == 0
                ? "Only parts and repeated elements have such names."
                : $"Known are {string.Join(", ", values.Keys.Select(name => "$" + name))}."));

    /// <summary>Reads if="$title" (it is not empty) and if="!$title" (it is).</summary>
    public bool Allows(XElement element)
    {
        if ((string?)element.Attribute("if") is not { } condition)
            return true;
        var negated = condition.StartsWith('!');
        var isThere = Fill(element, negated ? condition[1..] : condition) is not ("" or "false" or "none");
        return isThere != negated;
    }

    [GeneratedRegex(@"\$(?<name>[a-zA-Z][a-zA-Z0-9-]*)|\$\{(?<name>[a-zA-Z][a-zA-Z0-9-]*)\}")]
    private static partial Regex Names();
}
