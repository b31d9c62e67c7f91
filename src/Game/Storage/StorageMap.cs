/*
 * Keeps the save's root objects under their runtime class names and streams them as one JSON
 * object with a member per root. Reading fills the instances already in the map and creates none,
 * so the map has to be built with its roots before a save is read.
 */
using System.Text.Json;

namespace TorvikSDK;

/// <summary>The roots of the save by their class names.</summary>
sealed class StorageMap : ISaved
{
    readonly OrderedDictionary<string, StorageBase> roots = [];

    public StorageMap(IEnumerable<StorageBase> roots)
    {
        // The indexer overwrites, so of two roots with the same class name the later one stays.
        foreach (var root in roots)
            this.roots[root.GetType().Name] = root;
    }

    public T? Get<T>() where T : StorageBase => roots.GetValueOrDefault(typeof(T).Name) as T;

    /// <summary>New, empty roots of the same classes.</summary>
    public StorageMap Fresh() => new(roots.Values.Select(root => (StorageBase)Activator.CreateInstance(root.GetType())!));

    public void Clear()
    {
        foreach (var root in roots.Values)
            root.Clear();
    }

    void ISaved.Write(Utf8JsonWriter json, bool withNulls)
    {
        json.WriteStartObject();
        foreach (var (name, root) in roots)
            SaveText.WriteMember(json, name, root, withNulls);
        json.WriteEndObject();
    }

    void ISaved.ForEachTime(Func<Countdown, Countdown> change)
    {
        foreach (ISaved root in roots.Values)
            root.ForEachTime(change);
    }

    void ISaved.Read(ref Utf8JsonReader json)
    {
        SaveText.Enter(ref json, JsonTokenType.StartObject);
        // Members without a matching root are skipped whole, so data saved under a renamed class
        // is passed over. A root that the JSON doesn't mention is left as it was.
        while (SaveText.NextMember(ref json, out var name))
            if (roots.TryGetValue(name, out var root))
                ((ISaved)root).Read(ref json);
            else
                json.Skip();
    }
}
