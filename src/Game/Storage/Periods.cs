using System.Text;

namespace TorvikSDK;

/// <summary>
/// For records that begin anew when their time is over, such as the day's tasks. What one held before stays in the save: a wrong
/// clock may have ended it too early, and then the player goes on with it. Only records that owe the player nothing end or change.
/// </summary>
public static class Periods
{
    static StorageDictionary<string, StorageOtherPeriod> Others => StorageManager.Instance.GetStorage<StorageCook>().OtherPeriods;

    /// <summary>Keeps what a record holds, before its owner empties it.</summary>
    public static void End(string name, StorageBase record, Countdown time) =>
        Others[name] = new() { Text = TextOf(record), Time = new(time.Start, Math.Min(time.Length, Time.UtcMilliseconds - time.Start)) };

    /// <summary>Exchanges a record for the other one when the clock stands in the time of that and not in its own. True when it did.</summary>
    public static bool Follow(string name, StorageBase record, Countdown time)
    {
        if (!Others.TryGetValue(name, out var other) || !IsNowIn(other.Time) || IsNowIn(time))
            return false;
        var text = other.Text;
        (other.Text, other.Time) = (TextOf(record), time);
        record.Clear();
        SaveText.Read(Encoding.UTF8.GetBytes(text), record);
        return true;
    }

    static bool IsNowIn(Countdown time) => Time.UtcMilliseconds - time.Start is >= 0 and var age && age < time.Length;

    static string TextOf(StorageBase record) => Encoding.UTF8.GetString(SaveText.Write(record, withNulls: false));
}
