/*
 * Small helpers for config texts, collections, and the counters and extension data in the player's
 * save. The save is looked up through the Save property at each use; where there is none, reads
 * give null or 0 and writes do nothing.
 */
namespace Dwellory;

public static partial class CommonUtils
{
    /// <summary>Reads a reward such as "101,50#401,10".</summary>
    public static List<Proceeds> GetProceedsList(string? strReward) => Proceeds.Parse(strReward);

    /// <summary>Reads a range such as "[1000001,1000101]".</summary>
    public static void GetStartAndEndValue(string region, out int start, out int end)
    {
        // With the brackets dropped and the rest cut at the comma, the example gives 1000001 and
        // 1000101. A text without a comma or with a non-number throws, and the round lookups pass
        // that on.
        var ends = region.Replace("[", "").Replace("]", "").Split(',');
        start = int.Parse(ends[0]);
        end = int.Parse(ends[1]);
    }

    public static string FirstCharToUpper(string text) => string.IsNullOrEmpty(text) ? text : char.ToUpperInvariant(text[0]) + text[1..];

    public static bool IsEmail(string? text) => ContactUsModel.IsEmail(text);

    /// <summary>Adds what the first one lacks.</summary>
    public static void Merge<K, V>(IDictionary<K, V>? first, IDictionary<K, V>? second)
    {
        if (first is null || second is null)
            return;
        // Changes the first dictionary in place; a key that both hold keeps its value there.
        foreach (var (key, value) in second)
            first.TryAdd(key, value);
    }

    public static List<T> RandomSortList<T>(IEnumerable<T> items) => items.Mixed();

    public static int GetPaymentCap() => AdLogicManager.StoreVisitsBeforeVideo;

    /// <summary>
    /// Gives the count after the increase.
    /// </summary>
    public static int IncreaseOpenStoreTimesWithoutPayment() => Save is { } save ? ++save.OpenStoreTimesWithoutPayment : 0;

    public static int ResetOpenStoreTimesWithoutPayment() => Save is { } save ? save.OpenStoreTimesWithoutPayment = 0 : 0;

    public static StorageExtensionData? GetExtensionData(string key) => Save?.ExtensionData.GetValueOrDefault(key);

    public static void SetExtensionData(string key, string parm1, string parm2, string parm3, string parm4)
    {
        // All four values are overwritten together, so pass the old ones to keep them.
        if (Save?.ExtensionData.Require(key) is { } data)
            (data.Parm1, data.Parm2, data.Parm3, data.Parm4) = (parm1, parm2, parm3, parm4);
    }

    public static bool IsInCookingGame() => SceneFsm.IsInLevel;

    public static void OpenCommonConfirmWindow(NoticeUIData data) => Questions.Tell(data);

    static StorageCook? Save => StorageManager.Instance.GetStorage<StorageCook>();
}
