using System.Text.Json;
using System.Text.RegularExpressions;

namespace Dwellory.Tools;

/// <summary>What a player owns, has reached and has been told: the save, field by field, without clocks and counts of starts.</summary>
static partial class Standing
{
    public static Dictionary<string, string> Now
    {
        get
        {
            Dictionary<string, string> fields = [];
            using var save = JsonDocument.Parse(StorageManager.Instance.ToJson());
            Read(save.RootElement.GetProperty("StorageCook"), "");
            foreach (var buff in Enum.GetValues<BuffModel.BuffType>().Where(BuffModel.Instance.IsBuffActive))
                fields[$"{buff}"] = "runs";
            return fields;

            void Read(JsonElement value, string path)
            {
                if (Ignored().IsMatch(path))
                    return;
                if (value.ValueKind == JsonValueKind.Object)
                    foreach (var part in value.EnumerateObject())
                        Read(part.Value, path + "/" + part.Name);
                else if (value.ToString() is not ("0" or "False" or "" or "[]") and var text && !Countdown().IsMatch(text))
                    fields[path] = text;
            }
        }
    }

    /// <summary>Tells what is neither wholly as before nor wholly as after; "" when all is well.</summary>
    /// <param name="isDecided">Only the state after is right.</param>
    public static string Compare(
        Dictionary<string, string> before, Dictionary<string, string> now, Dictionary<string, string> after, bool isDecided)
    {
        var (lost, added) = (Differences(now, after), Differences(now, before));
        return lost.Count == 0 || !isDecided && added.Count == 0 ? ""
            : string.Join(", ", lost) + (isDecided ? "" : "; or, as if nothing had happened, " + string.Join(", ", added));
    }

    static List<string> Differences(Dictionary<string, string> now, Dictionary<string, string> wanted) =>
    [
        .. now.Keys.Union(wanted.Keys).Order().Where(path => now.GetValueOrDefault(path) != wanted.GetValueOrDefault(path))
            .Select(path => $"{path} is {now.GetValueOrDefault(path, "missing")} and not {wanted.GetValueOrDefault(path, "missing")}"),
    ];

    [GeneratedRegex("[Tt]ime(stamp)?(/|$)|jobData|enterLevelCount|adVideoWatchCount|isSentBeInvited|dailyTask/id|biEvents|bagsTold|topPlayerData")]
    private static partial Regex Ignored();

    /// <summary>A start in milliseconds, perhaps with a length and, after a wrong clock, with when it was seen.</summary>
    [GeneratedRegex(@"^(\d{13}|\[\d{13}(,\d+)+\])$")]
    private static partial Regex Countdown();
}
