namespace Nuvlet;

/// <summary>
/// Searches collections. Where .NET has an extension of the same name, these are called by their class: as extensions they
/// would make every call in the game ambiguous.
/// </summary>
public static class IEnumerableExtensions
{
    /// <summary>The elements that a condition accepts; all without one.</summary>
    [NotUsed]
    public static List<T> Select<T>(IEnumerable<T> collection, Func<T, bool>? judger) =>
        Select(collection, judger, static element => element);

    [NotUsed]
    public static List<R> Select<T, R>(IEnumerable<T> collection, Func<T, bool>? judger, Func<T, R> selector) =>
        [.. collection.Where(element => judger?.Invoke(element) ?? true).Select(selector)];

    [NotUsed] public static HashSet<T> ToHashSet<T>(IEnumerable<T>? collection) => [.. collection ?? []];

    /// <summary>The elements in random order.</summary>
    public static List<T> Mixed<T>(this IEnumerable<T> collection)
    {
        T[] mixed = [.. collection];
        Stage.Random.Shuffle(mixed);
        return [.. mixed];
    }

    [NotUsed] public static List<T> ToListEx<T>(this IEnumerable<T> collection) => [.. collection];
    [NotUsed] public static T[] ToArrayEx<T>(this IEnumerable<T> collection) => [.. collection];
    [NotUsed] public static bool CheckContains<T>(this IEnumerable<T> collection, T e) => collection.Contains(e);

    /// <summary>The place of the first element that is equal; -1 when there is none.</summary>
    [NotUsed] public static int IndexOfEx<T>(this IEnumerable<T> collection, T element) => Array.IndexOf([.. collection], element);

    /// <summary>The place of the first element for which the condition holds; -1 when there is none.</summary>
    [NotUsed]
    public static int IndexOfEx<T>(this IEnumerable<T> collection, Func<T, bool>? condition) =>
        condition is null ? -1 : Array.FindIndex([.. collection], element => condition(element));

    /// <summary>A collection for the log: its name and a line for each element.</summary>
    [NotUsed]
    public static string ToStringEx<T>(this IEnumerable<T> collection, string name, Func<T, string>? toString = null) =>
        $"{name} = {{\n{string.Concat(collection.Select(element => $"\t{toString?.Invoke(element) ?? element?.ToString()},\n"))}}}";
}

[NotUsed]
public static class ArrayExtensions
{
    public static T GetWithDefault<T>(this T[]? array, int index, T def) =>
        array is not null && index >= 0 && index < array.Length ? array[index] : def;

    public static List<T> ToList<T>(T[]? array) => [.. array ?? []];
    public static T[] Append<T>(T[] array, T element) => [.. array, element];
    public static T[] AppendEnumerable<T>(this T[] array, IEnumerable<T> collection) => [.. array, .. collection];
}

[NotUsed]
public static class ListExtensions
{
    /// <summary>Adds all elements of another collection to a list, or to a new one when there is none.</summary>
    public static List<T> Append<T>(List<T>? self, IEnumerable<T> him)
    {
        self ??= [];
        self.AddRange(him);
        return self;
    }
}

[NotUsed]
public static class LinkedListExtensions
{
    public static void RemoveAll<T>(this LinkedList<T> linkedList, Predicate<T> predicate)
    {
        for (var node = linkedList.First; node is not null;)
        {
            var next = node.Next;
            if (predicate(node.Value))
                linkedList.Remove(node);
            node = next;
        }
    }
}
