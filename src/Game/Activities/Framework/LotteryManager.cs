namespace Dwellory;

/// <summary>Draws elements of a list, and remembers how many were last asked for. Without a source of chance nothing is drawn.</summary>
public sealed class LotteryManager
{
    [NotUsed] public int Count { get; private set; }

    /// <summary>Draws so many times; what comes twice counts once.</summary>
    [NotUsed]
    public T[] RandomLottery<T>(Random? rand, int count, List<T> datas)
    {
        Count = count;
        return rand is null || datas.Count == 0
            ? [] : [.. Enumerable.Range(0, Math.Max(0, count)).Select(_ => datas[rand.Next(datas.Count)]).Distinct()];
    }

    [NotUsed]
    public T[] ControlLottery<T>(Random? rand, int count, List<T> datas, List<uint> weights) where T : notnull
    {
        Count = count;
        return ControlLottery(rand, datas, weights);
    }

    /// <summary>Draws <see cref="Count"/> different elements by their weights. One without a weight is never drawn.</summary>
    [NotUsed]
    public T[] ControlLottery<T>(Random? rand, List<T> datas, List<uint> dweights) where T : notnull
    {
        if (rand is null)
            return [];
        Dictionary<T, double> keys = [];
        foreach (var (element, weight) in datas.Zip(dweights).Where(static entry => entry.Second > 0))
            keys[element] = Math.Pow(rand.NextDouble(), 1.0 / weight);
        return [.. SortByValue(keys).Take(Count).Select(static entry => entry.Key)];
    }

    /// <summary>The highest key first.</summary>
    [NotUsed]
    public List<KeyValuePair<T, double>> SortByValue<T>(Dictionary<T, double>? vFrom) where T : notnull =>
        [.. vFrom?.OrderByDescending(static entry => entry.Value).AsEnumerable() ?? []];
}
