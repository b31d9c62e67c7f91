/*
 * Extension methods over plain lists and dictionaries, holding no state of their own. New items go
 * to a list's end, so the end taken from decides the order: from [1, 2, 3], Pop gives 3 and
 * Dequeue 1.
 */
namespace Dwellory;

/// <summary>Lets a list serve as a stack or as a queue.</summary>
[NotUsed]
public static class ListExtension
{
    /// <summary>
    /// A null list drops the item silently, whereas taking from one throws.
    /// </summary>
    public static void Push<T>(this List<T>? list, T item) => list?.Add(item);
    public static void Enqueue<T>(this List<T>? list, T item) => list?.Add(item);

    public static T Pop<T>(this List<T>? list)
    {
        // Peeking first throws on a null or empty list, before anything is removed.
        var last = list.StackPeek();
        list!.RemoveAt(list.Count - 1);
        return last;
    }

    public static T Dequeue<T>(this List<T>? list)
    {
        var first = list.QueuePeek();
        // Shifts all remaining items down, so the cost grows with the list.
        list!.RemoveAt(0);
        return first;
    }

    public static T StackPeek<T>(this List<T>? list) =>
        list is [.., var last] ? last : throw new InvalidOperationException("The Stack is empty.");
    public static T QueuePeek<T>(this List<T>? list) =>
        list is [var first, ..] ? first : throw new InvalidOperationException("The Queue is empty.");
}

[NotUsed]
public static class DictionaryExtensions
{
    /// <summary>
    /// A stored null is returned as it is; only a missing key or null dictionary gives defval.
    /// </summary>
    public static V GetDefault<K, V>(this IReadOnlyDictionary<K, V>? dict, K key, V defval) =>
        dict is not null && dict.TryGetValue(key, out var value) ? value : defval;

    public static V? GetValue<K, V>(this IReadOnlyDictionary<K, V> dictionary, K key) => dictionary.GetValueOrDefault(key);

    /// <summary>A key that has the value; the last one counts.</summary>
    public static K? FindKeyByValue<K, V>(this IReadOnlyDictionary<K, V> dictionary, V value) =>
        dictionary.LastOrDefault(entry => EqualityComparer<V>.Default.Equals(entry.Value, value)).Key;

    /// <summary>
    /// Without the ContainsValue check, an unmatched value would yield the default key, and with
    /// int keys entry 0 would go.
    /// </summary>
    public static bool RemoveByValue<K, V>(this Dictionary<K, V> dictionary, V value) where K : notnull =>
        dictionary.ContainsValue(value) && dictionary.Remove(dictionary.FindKeyByValue(value)!);
}
