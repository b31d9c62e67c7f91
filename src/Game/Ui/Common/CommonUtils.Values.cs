using System.Text.RegularExpressions;

namespace Dwellory;

/// <summary>Reading texts, small lists, and counters of the save.</summary>
public static partial class CommonUtils
{
    /// <summary>Reads a reward such as "101,50#401,10".</summary>
    public static List<Proceeds> GetProceedsList(string? strReward) => Proceeds.Parse(strReward);

    /// <summary>Reads a range such as "[1000001,1000101]".</summary>
    public static void GetStartAndEndValue(string region, out int start, out int end)
    {
        var ends = region.Replace("[", "").Replace("]", "").Split(',');
        start = int.Parse(ends[0]);
        end = int.Parse(ends[1]);
    }

    public static string FirstCharToUpper(string text) => string.IsNullOrEmpty(text) ? text : char.ToUpperInvariant(text[0]) + text[1..];

    public static bool IsEmail(string? text) => !string.IsNullOrEmpty(text) && Email().IsMatch(text.Trim());

    /// <summary>Adds what the first one lacks.</summary>
    public static void Merge<K, V>(IDictionary<K, V>? first, IDictionary<K, V>? second)
    {
        if (first is null || second is null)
            return;
        foreach (var (key, value) in second)
            first.TryAdd(key, value);
    }

    /// <summary>The items in random order.</summary>
    public static List<T> RandomSortList<T>(IEnumerable<T> items)
    {
        T[] mixed = [.. items];
        Stage.Random.Shuffle(mixed);
        return [.. mixed];
    }

    /// <summary>In which class of payers the player is: 0, 5, 10 or 20.</summary>
    public static int GetPaymentCap() => StorageManager.Instance.GetStorage<StorageCommon>()?.RevenueUSDCents switch
    {
        null or < 199 => 0,
        < 499 => 5,
        < 4999 => 10,
        _ => 20,
    };

    public static int IncreaseOpenStoreTimesWithoutPayment() => Save is { } save ? ++save.OpenStoreTimesWithoutPayment : 0;

    public static int ResetOpenStoreTimesWithoutPayment() => Save is { } save ? save.OpenStoreTimesWithoutPayment = 0 : 0;

    public static StorageExtensionData? GetExtensionData(string key) => Save?.ExtensionData.GetValueOrDefault(key);

    public static void SetExtensionData(string key, string parm1, string parm2, string parm3, string parm4)
    {
        if (Save is not { } save)
            return;
        var data = save.ExtensionData.Require(key);
        (data.Parm1, data.Parm2, data.Parm3, data.Parm4) = (parm1, parm2, parm3, parm4);
    }

    public static bool IsInCookingGame() => SceneFsm.mInstance.GetCurrSceneType() == SceneType.Game;

    public static void OpenCommonConfirmWindow(NoticeUIData data) => Questions.Tell(data);

    static StorageCook? Save => StorageManager.Instance.GetStorage<StorageCook>();

    // Without the nested repetition that a long wrong address would keep busy for hours.
    [GeneratedRegex(@"^[0-9a-zA-Z](?:[-.\w]*[0-9a-zA-Z])?@(?:[0-9a-zA-Z][-\w]*[0-9a-zA-Z]\.)+[a-zA-Z]{2,9}$", RegexOptions.NonBacktracking)]
    private static partial Regex Email();
}
