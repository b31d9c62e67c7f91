using System.Collections.Frozen;

namespace TorvikSDK.Network.API;

/// <summary>The route of every request by its class name. Client and server read this one table.</summary>
public static class APIConfig
{
    /// <summary>The one game table to load, such as "QzrAPIConfig"; empty loads all. Counts until the first look-up.</summary>
    public static string ClassName { get; set; } = "";

    static readonly Lazy<FrozenDictionary<string, APIEntry>> Entries = new(() => Load(ClassName));

    public static IReadOnlyDictionary<string, APIEntry> APIEntries => Entries.Value;

    /// <summary>The platform's routes and those of the named game table, or of every game table when the name is empty.</summary>
    public static FrozenDictionary<string, APIEntry> Load(string className)
    {
        (string Name, Route[] Routes)[] gameTables =
        [
            (nameof(PersonasAPIConfig), PersonasAPIConfig.Routes),
            (nameof(QzrAPIConfig), QzrAPIConfig.Routes),
        ];
        return gameTables
            .Where(table => className is "" || table.Name == className)
            .SelectMany(table => table.Routes)
            .Concat(PlatformAPIConfig.Routes)
            .ToFrozenDictionary(route => route.Request, route => route.Entry);
    }
}
