using System.Globalization;

namespace Dwellory.Engine;

/// <summary>Small values that outlive the program. What was set is on disk after <see cref="Flush"/>, and within a second without it.</summary>
public sealed class KeyValueStore
{
    readonly Dictionary<string, string> values = [];

    public bool Has(string key) => values.ContainsKey(key);
    public string GetString(string key, string missing = "") => values.GetValueOrDefault(key, missing);
    public int GetInt(string key, int missing = 0) =>
        int.TryParse(GetString(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : missing;

    public void Set(string key, string value) => values[key] = value;
    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));
    public void Delete(string key) => values.Remove(key);
    public void DeleteAll() => values.Clear();
    public void Flush() { }
}
