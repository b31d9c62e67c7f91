/*
 * Keeps an ordered list of the save in an ordinary List and reports changes to StorageManager,
 * which then knows that a write is due. Adding runs through Insert or InsertRange, and removal by
 * position through RemoveRange, so the change is counted there. Loading, saving and the countdown
 * pass use the inner list directly and leave the save's version alone.
 */
using System.Collections;
using System.Text.Json;

namespace TorvikSDK;

/// <summary>A list of the save. Each call that changes it counts as one change.</summary>
/// <param name="syncForce">A change is written on the next frame.</param>
/// <param name="syncForceRemote">A change is sent to the server as soon as possible.</param>
public sealed class StorageList<T>(bool syncForce = false, bool syncForceRemote = false) : IReadOnlyList<T>, ISaved
{
    readonly List<T> items = [];

    public bool SyncForce { get; set; } = syncForce;
    public bool SyncForceRemote { get; set; } = syncForceRemote;

    public int Count => items.Count;

    public T this[int index]
    {
        get => items[index];
        set
        {
            // Reading the old item also checks the index: one outside the list throws before
            // anything changes, so this setter can't append.
            if (EqualityComparer<T>.Default.Equals(items[index], value))
                return;
            items[index] = value;
            OnStorageChanged();
        }
    }

    public void Add(T item) => Insert(Count, item);
    public void AddRange(IEnumerable<T> added) => InsertRange(Count, added);

    public void Insert(int index, T item)
    {
        items.Insert(index, item);
        OnStorageChanged();
    }

    public void InsertRange(int index, IEnumerable<T> added)
    {
        // A batch is one change: AddRange with three items raises LocalVersion by 1, three calls
        // of Add by 3.
        items.InsertRange(index, added);
        OnStorageChanged();
    }

    public bool Remove(T item)
    {
        SaveWarning.Deleting();
        OnStorageChanged();
        return items.Remove(item);
    }

    public int RemoveAll(Predicate<T> match)
    {
        SaveWarning.Deleting();
        OnStorageChanged();
        return items.RemoveAll(match);
    }

    /// <summary>
    /// With three items, RemoveAt(3) asks for one item past the end; RemoveRange throws
    /// ArgumentException, and no change is counted.
    /// </summary>
    public void RemoveAt(int index) => RemoveRange(index, 1);

    public void RemoveRange(int index, int count)
    {
        SaveWarning.Deleting();
        items.RemoveRange(index, count);
        OnStorageChanged();
    }

    public void Clear()
    {
        SaveWarning.Deleting();
        items.Clear();
        OnStorageChanged();
    }

    public void Reverse()
    {
        SaveWarning.Restructuring();
        items.Reverse();
        OnStorageChanged();
    }

    public void Sort(Comparison<T> comparison)
    {
        SaveWarning.Restructuring();
        // List.Sort isn't stable: items that compare as equal may swap places.
        items.Sort(comparison);
        OnStorageChanged();
    }

    public bool Contains(T item) => items.Contains(item);
    public int IndexOf(T item) => items.IndexOf(item);
    public T? Find(Predicate<T> match) => items.Find(match);
    public List<R> ConvertAll<R>(Converter<T, R> converter) => items.ConvertAll(converter);
    public List<T>.Enumerator GetEnumerator() => items.GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => items.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => items.GetEnumerator();

    void OnStorageChanged() => StorageManager.Instance.OnStorageChanged(SyncForce, SyncForceRemote);

    void ISaved.Write(Utf8JsonWriter json, bool withNulls)
    {
        json.WriteStartArray();
        foreach (var item in items)
            SaveText.WriteValue(json, item, withNulls);
        json.WriteEndArray();
    }

    void ISaved.ForEachTime(Func<Countdown, Countdown> change)
    {
        // Counts by index because assigning an item would break a foreach over the same list. A
        // countdown that differs is written through SyncForce, which LookAtClock sets.
        for (var i = 0; i < items.Count; i++)
            items[i] = (T)SaveText.WithTimes(items[i], change)!;
    }

    void ISaved.Read(ref Utf8JsonReader json)
    {
        SaveText.Enter(ref json, JsonTokenType.StartArray);
        // ReadValue has to leave the reader on the last token of its item, since json.Read moves
        // on from there. Items are appended behind those already present.
        while (json.Read() && json.TokenType != JsonTokenType.EndArray)
            items.Add((T)SaveText.ReadValue(ref json, typeof(T)));
    }
}
