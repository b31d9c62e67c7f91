using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dwellory;

/// <summary>What the player has earned or shall hear, and has not yet. It stands in the save until it is told to its end.</summary>
[JsonDerivedType(typeof(RewardDue), "reward")]
public abstract record Due
{
    /// <summary>Shows it, at home and with nothing else on the screen. When that is cut off, it is told again from its start.</summary>
    public abstract Task Tell();

    /// <summary>Hands it over, in the frame in which it leaves the save. So it comes once, however often it was begun.</summary>
    public virtual void Settle() { }
}

/// <summary>What stands in the save to be told. <see cref="WorldManager"/> tells it when the player comes home.</summary>
public static class Dues
{
    static StorageList<string> Saved => UserDataMoudule.Instance.StorageCook.Dues;

    internal static bool Any => Saved.Count > 0;

    /// <summary>For the frame in which it is decided, together with the counter that it empties.</summary>
    public static void Add(Due due) => Saved.Add(JsonSerializer.Serialize(due));

    /// <summary>Tells all, one after another.</summary>
    internal static async Task TellAll()
    {
        while (Any)
        {
            var text = Saved[0];
            var due = Read(text);
            if (due is not null)
                await due.Tell();
            Saved.Remove(text);
            due?.Settle();
        }
    }

    static Due? Read(string text)
    {
        try
        {
            return JsonSerializer.Deserialize<Due>(text);
        }
        catch (Exception error) when (error is JsonException or NotSupportedException)
        {
            DebugUtil.LogError("A due is unreadable: {0}", error.Message);
            return null;
        }
    }
}
