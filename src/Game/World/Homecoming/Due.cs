using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dwellory;

/// <summary>What the player has earned or shall hear, and has not yet. It stands in the save until it is told to its end.</summary>
[JsonDerivedType(typeof(RewardDue), "reward")]
[JsonDerivedType(typeof(BuildingDue), "building")]
[JsonDerivedType(typeof(FreePackDue), "freePack")]
[JsonDerivedType(typeof(EventGoodsDue), "eventGoods")]
[JsonDerivedType(typeof(AreaFinishedDue), "area")]
[JsonDerivedType(typeof(NamingDue), "name")]
public abstract record Due
{
    /// <summary>Shows it, at home and with nothing else on the screen. When that is cut off, it is told again from its start.</summary>
    public abstract Task Tell();

    /// <summary>Asked when that has ended: false keeps it for the next homecoming, as when the server gives no answer.</summary>
    public virtual bool IsTold() => true;

    /// <summary>Hands it over, in the frame in which it leaves the save. So it comes once, however often it was begun.</summary>
    public virtual void Settle() { }
}

/// <summary>What stands in the save to be told. <see cref="WorldManager"/> tells it when the player comes home.</summary>
public static class Dues
{
    static StorageList<string> Saved => UserDataMoudule.Instance.StorageCook.Dues;

    internal static bool Any => Saved.Count > Game.KeptDues;

    static RunningGame Game => RunningGame.Current;

    public static IEnumerable<T> Of<T>() where T : Due => Saved.Select(Read).OfType<T>();

    /// <summary>For the frame in which it is decided, together with the counter that it empties.</summary>
    public static void Add(Due due) => Saved.Add(JsonSerializer.Serialize(due));

    /// <summary>The player has it already, and needn't be told.</summary>
    public static void Remove(Due due) => Saved.Remove(JsonSerializer.Serialize(due));

    /// <summary>Tells all, one after another.</summary>
    internal static async Task TellAll(bool isHomecoming)
    {
        if (isHomecoming)
            Game.KeptDues = 0;
        while (Any)
        {
            var text = Saved[Game.KeptDues];
            var due = Read(text);
            if (due is not null)
                await due.Tell();
            if (due?.IsTold() == false)
            {
                Game.KeptDues++;
                continue;
            }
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
