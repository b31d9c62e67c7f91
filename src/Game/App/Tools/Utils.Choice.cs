namespace TorvikSDK;

public static partial class Utils
{
    /// <summary>An index, drawn in proportion to the weights; 0 when no weight is above 0.</summary>
    public static int RandomByWeight(IReadOnlyList<int> weightList) => Math.Max(0, Draw(weightList));

    /// <summary>A key, drawn in proportion to the values; the last one when no value is above 0.</summary>
    public static int RandomByWeight(IReadOnlyDictionary<int, int> idWeights)
    {
        if (idWeights.Count == 0)
            return 0;
        var drawn = Draw([.. idWeights.Values]);
        return drawn < 0 ? idWeights.Keys.Last() : idWeights.Keys.ElementAt(drawn);
    }

    static int Draw(IReadOnlyList<int> weights)
    {
        var left = Stage.Random.Next(Math.Max(0, weights.Sum()));
        for (var i = 0; i < weights.Count; i++)
            if ((left -= weights[i]) < 0)
                return i;
        return -1;
    }

    /// <summary>The numbers of a range, both ends included, in random order.</summary>
    [NotUsed]
    public static List<int> GetRandomList(int beginInt, int endInt)
    {
        int[] numbers = [.. Enumerable.Range(beginInt, Math.Max(0, endInt - beginInt + 1))];
        Stage.Random.Shuffle(numbers);
        return [.. numbers];
    }
}
