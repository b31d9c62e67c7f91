/*
 * Keeps key-value entries of the save in an ordinary Dictionary and tells StorageManager when they
 * change. Public members that write go through OnStorageChanged, which raises the save's version
 * and so makes a write to disk due. The ISaved members serve saving and loading; they work on the
 * entries directly, so they count no change. Require builds on this to fetch a record or make it.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Text.Json;

namespace TorvikSDK;

/// <summary>A dictionary of the save. Each call that changes it counts as one change.</summary>
/// <param name="syncForce">A change is written on the next frame.</param>
/// <param name="syncForceRemote">A change is sent to the server as soon as possible.</param>
public sealed class StorageDictionary<K, V>(bool syncForce = false, bool syncForceRemote = false) : IReadOnlyDictionary<K, V>, ISaved
    where K : notnull
{
    readonly Dictionary<K, V> entries = [];

    public bool SyncForce { get; set; } = syncForce;
    public bool SyncForceRemote { get; set; } = syncForceRemote;

    public int Count => entries.Count;
    public Dictionary<K, V>.KeyCollection Keys => entries.Keys;
    public Dictionary<K, V>.ValueCollection Values => entries.Values;

    public V this[K key]
    {
        get => entries[key];
        set
        {
            // The lookup comes first because a missing key must be stored even with a default
            // value: setting 0 where there is no entry adds one and counts.
            if (entries.TryGetValue(key, out var old) && EqualityComparer<V>.Default.Equals(old, value))
                return;
            entries[key] = value;
            OnStorageChanged();
        }
    }

    public void Add(K key, V value)
    {
        // Throws on a key that is already there, before a change is counted.
        entries.Add(key, value);
        OnStorageChanged();
    }

    public bool Remove(K key)
    {
        SaveWarning.Deleting();
        OnStorageChanged();
        return entries.Remove(key);
    }

    public void Clear()
    {
        SaveWarning.Deleting();
        entries.Clear();
        OnStorageChanged();
    }

    public bool ContainsKey(K key) => entries.ContainsKey(key);
    public bool TryGetValue(K key, [MaybeNullWhen(false)] out V value) => entries.TryGetValue(key, out value);
    public Dictionary<K, V>.Enumerator GetEnumerator() => entries.GetEnumerator();

    IEnumerable<K> IReadOnlyDictionary<K, V>.Keys => entries.Keys;
    IEnumerable<V> IReadOnlyDictionary<K, V>.Values => entries.Values;
    IEnumerator<KeyValuePair<K, V>> IEnumerable<KeyValuePair<K, V>>.GetEnumerator() => entries.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => entries.GetEnumerator();

    /// <summary>
    /// The manager ORs both flags into its own, so false here doesn't withdraw a request still
    /// pending.
    /// </summary>
    void OnStorageChanged() => StorageManager.Instance.OnStorageChanged(SyncForce, SyncForceRemote);

    void ISaved.Write(Utf8JsonWriter json, bool withNulls)
    {
        // Read turns the names back with Convert.ChangeType, so K has to survive the round trip: 7
        // becomes "7", then 7 again.
        json.WriteStartObject();
        foreach (var (key, value) in entries)
            SaveText.WriteMember(json, Convert.ToString(key)!, value, withNulls);
        json.WriteEndObject();
    }

    void ISaved.ForEachTime(Func<Countdown, Countdown> change)
    {
        // The keys are copied so that the loop doesn't walk the dictionary it writes to.
        foreach (var key in entries.Keys.ToList())
            entries[key] = (V)SaveText.WithTimes(entries[key], change)!;
    }

    void ISaved.Read(ref Utf8JsonReader json)
    {
        SaveText.Enter(ref json, JsonTokenType.StartObject);
        while (SaveText.NextMember(ref json, out var key))
            entries[(K)Convert.ChangeType(key, typeof(K))] = (V)SaveText.ReadValue(ref json, typeof(V));
    }
}

public static class StorageDictionaries
{
    /// <summary>The record of a key; a new one is put in where there is none.</summary>
    public static T Require<TKey, T>(this StorageDictionary<TKey, T> records, TKey key)
        where TKey : notnull where T : StorageBase, new()
    {
        // A first call for key 5 adds a record and counts one change; a second returns that record
        // and counts none.
        if (!records.TryGetValue(key, out var record))
            records.Add(key, record = new T());
        return record;
    }
}
