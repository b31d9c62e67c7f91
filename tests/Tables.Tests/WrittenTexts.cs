/*
 * Serves a test's texts by path, and replacements by key, with null for whatever the test didn't
 * write.
 */
namespace Dwellory.Tables.Tests;

/// <summary>Tables that a test writes down itself.</summary>
sealed class WrittenTexts : Dictionary<string, string>, ITableTexts
{
    public Dictionary<string, string> Replacements { get; } = [];

    public string? Read(string path) => this.GetValueOrDefault(path);
    public string? Replacement(string key, string shipped) => Replacements.GetValueOrDefault(key);
}
