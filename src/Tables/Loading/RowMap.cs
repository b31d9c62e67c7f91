namespace Dwellory.Tables;

static class RowMap
{
    /// <summary>Rows by their key. Of two with the same key the later one counts.</summary>
    public static Dictionary<K, T> ByKey<K, T>(this List<T> rows, Func<T, K> key) where K : notnull
    {
        var map = new Dictionary<K, T>(rows.Count);
        foreach (var row in rows)
            map[key(row)] = row;
        return map;
    }
}
