using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Dwellory;

/// <summary>Saves of the first test players can't be read any more: they start anew.</summary>
static class OutdatedSave
{
    const int OldestReadable = 4;
    const string Save = "StorageData";
    const string Kept = "StorageDataOutdated";

    // What the player has paid for outlives the save.
    const string Payments = "unfulfilled_payments";

    /// <summary>Empties the store when its save is outdated. The old save is kept aside.</summary>
    public static void Drop()
    {
        if (!Stage.Store.Has("RunOnce") || ReadVersion() is not < OldestReadable)
            return;
        var kept = new[] { (Kept, Stage.Store.GetString(Save)), (Payments, Stage.Store.GetString(Payments)) };
        Stage.Store.DeleteAll();
        foreach (var (key, value) in kept)
            if (value != "")
                Stage.Store.Set(key, value);
        AccountManager.Instance.Clear();
    }

    /// <summary>
    /// The version of the program that wrote the save: 0 when it doesn't say, null when it is unreadable, which is another
    /// matter.
    /// </summary>
    static int? ReadVersion()
    {
        try
        {
            var save = JsonNode.Parse(Utils.ReadFromLocal(Save, ""));
            var version = save?["StorageCommon"]?["naviveVersion"]?.ToString();
            return int.TryParse(version, out var number) ? number : 0;
        }
        catch (Exception error) when (error is FormatException or ArgumentException or CryptographicException or JsonException
            or InvalidOperationException)
        {
            return null;
        }
    }
}
