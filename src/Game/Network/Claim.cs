using System.Text.Json;
using System.Text.Json.Serialization;
using Google.Protobuf;

namespace Dwellory;

/// <summary>The game's half of a request that pays or costs: all that is needed to finish it, also in a later run.</summary>
[JsonDerivedType(typeof(SpinClaim), "spin")]
[JsonDerivedType(typeof(VisitClaim), "visit")]
[JsonDerivedType(typeof(StealClaim), "steal")]
[JsonDerivedType(typeof(TreeUpgradeClaim), "tree")]
[JsonDerivedType(typeof(FriendCoinClaim), "friendCoins")]
[JsonDerivedType(typeof(DailyTaskClaim), "dailyTask")]
[JsonDerivedType(typeof(DailyDealClaim), "dailyDeal")]
[JsonDerivedType(typeof(PayBonusClaim), "payBonus")]
[JsonDerivedType(typeof(AdBonusClaim), "adBonus")]
public abstract record Claim
{
    /// <summary>The server has done its half. Changes the save and shows nothing: the player may be anywhere at home.</summary>
    public virtual void Settle(ByteString reply) { }

    /// <summary>The server will never do its half.</summary>
    public virtual void GiveUp() { }
}

/// <summary>Friend coins for a building. The build goes on within the answer; without one the server gives them back.</summary>
public sealed record FriendCoinClaim(int Count) : Claim;

/// <summary>
/// The claims that have no answer yet. Each stands in the save under a name from before it is sent until the frame in which it
/// is settled, and the server does a name once. So it counts once, whatever is lost and whenever the program ends.
/// </summary>
public static class OpenClaims
{
    static StorageDictionary<string, string> Saved => UserDataMoudule.Instance.StorageCook.OpenClaims;

    /// <summary>For each name that is on its way, the request that carries it. Only that one's answer may close it.</summary>
    static Dictionary<string, IMessage> Carriers => GameNetConnection.Instance.ClaimCarriers;

    public static IEnumerable<T> Of<T>() where T : Claim => Saved.Values.Select(Read).OfType<T>();

    /// <summary>Somebody waits for the answer to a claim of this kind. The same claim again would count as a second one.</summary>
    public static bool IsOnItsWay<T>() where T : Claim => Saved.Keys.Except(Unanswered()).Any(static name => Read(Saved[name]) is T);

    /// <summary>Names the request. A claim that is tried again keeps its name.</summary>
    internal static string Open(Claim claim, IMessage request)
    {
        var text = JsonSerializer.Serialize(claim);
        var name = Unanswered().FirstOrDefault(name => Saved[name] == text) ?? Guid.NewGuid().ToString("N");
        (Saved[name], Carriers[name]) = (text, request);
        MessageTypes.Set(request, nameof(CSpin.DwelloryClaim), name);
        return name;
    }

    /// <summary>Lets a sync ask what has become of those that nobody waits for any more.</summary>
    internal static void Ask(CSyncBagData sync)
    {
        sync.DwelloryClaims.AddRange(Unanswered());
        foreach (var name in sync.DwelloryClaims)
            Carriers[name] = sync;
    }

    /// <summary>The request has ended and its claim stays open.</summary>
    internal static bool Release(string name, IMessage request) =>
        ReferenceEquals(Carriers.GetValueOrDefault(name), request) && Carriers.Remove(name);

    /// <summary>Takes a claim out of the save. Null when it is another request's now, or the save is another one.</summary>
    internal static Claim? Close(string name, IMessage request) =>
        Release(name, request) && Saved.TryGetValue(name, out var text) && Saved.Remove(name) ? Read(text) : null;

    static IEnumerable<string> Unanswered() => Saved.Keys.Where(static name => Carriers.GetValueOrDefault(name) is null or CSyncBagData);

    static Claim? Read(string text)
    {
        try
        {
            return JsonSerializer.Deserialize<Claim>(text);
        }
        catch (Exception error) when (error is JsonException or NotSupportedException)
        {
            DebugUtil.LogError("An open claim is unreadable: {0}", error.Message);
            return null;
        }
    }
}
