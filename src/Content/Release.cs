using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Dwellory.Content;

/// <summary>The version of the content and the groups in which the game fetches its bundles, from "release.xml".</summary>
sealed record Release(string Version, string VersionCode, IReadOnlyList<ReleaseRule> Rules)
{
    public static Release Read(string source)
    {
        var root = ContentXml.Load(Path.Combine(source, "release.xml"));
        return new Release(root.Need("version"), root.Need("code"), [.. root.Elements("Group").Select(ReleaseRule.Read)]);
    }

    /// <summary>Puts each bundle into the group of the first rule that fits; the last rule takes all that are left.</summary>
    public IReadOnlyList<ReleaseGroup> Sort(IReadOnlyList<BundleInfo> bundles)
    {
        var left = bundles.ToList();
        var groups = new List<ReleaseGroup>();
        foreach (var rule in Rules)
        {
            var taken = left.ToLookup(bundle => rule.GroupOf(bundle.AssetBundleName));
            left = [.. taken[null]];
            groups.AddRange(taken
                .Where(group => group.Key is not null)
                .Select(group => new ReleaseGroup(group.Key!, rule.UpdatesWhole, rule.Ships(group.Key!), [.. group])));
        }
        return groups;
    }
}

/// <summary>One resource group with its bundles. Shipped ones come with the program, the others from the server.</summary>
sealed record ReleaseGroup(string Name, bool UpdatesWhole, bool IsShipped, IReadOnlyList<BundleInfo> Bundles);

/// <summary>A line of "release.xml": "#" in a pattern is a number that also stands in the group's name, "*" is any text.</summary>
/// <remarks>The pattern of an atlas fits both its variants.</remarks>
sealed record ReleaseRule(string Name, bool UpdatesWhole, IReadOnlyList<string> NotShipped, IReadOnlyList<Regex> Patterns)
{
    public static ReleaseRule Read(XElement group) => new(
        group.Need("name"),
        (bool?)group.Attribute("whole") ?? true,
        group.Words("fetched"),
        [.. group.Words("bundles").Select(Pattern)]);

    public string? GroupOf(string bundle) =>
        Patterns.Select(pattern => pattern.Match(bundle)).FirstOrDefault(match => match.Success) is { } match
            ? Name.Replace("#", match.Groups["number"].Value)
            : null;

    public bool Ships(string group) => !NotShipped.Contains(group);

    static Regex Pattern(string text) =>
        new($"^{Regex.Escape(text).Replace(@"\*", ".*").Replace(@"\#", @"(?<number>\d+)")}(/hd|/sd)?\\.ab$", RegexOptions.CultureInvariant);
}
