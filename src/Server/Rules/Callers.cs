/*
 * Catches up on the visits that fell due while time passed. CallPause in the player's state is the
 * wait for the next caller: the first ComeBy walks it forward to now and collects the times at
 * which pauses ended. The second ComeBy plays out one call: it changes the purse, records the call
 * and tells the player. PassingTime runs this after Economy.Grow, so thieves find the newly grown
 * apples, too.
 */
using Dwellory.Tables;
using Google.Protobuf;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>Neighbours who come by while the player's apple tree is awake: some bring apples, some take them.</summary>
sealed class Callers(Robots robots, TimeProvider clock)
{
    const int ShortestPause = 60, LongestPause = 180; // minutes
    const long Minute = TimeSpan.MillisecondsPerMinute;
    const int MostRemembered = 50;

    // After a long absence only the last few count: nobody wants to come home to an empty tree.
    const int MostWhileAway = 3;

    /// <summary>Lets in all who have come since the last time.</summary>
    public void ComeBy(Player player)
    {
        var (state, now) = (player.State, clock.Now());
        if (!state.Purse.HasTree)
            return;
        // The first look after the tree wakes only starts the wait, so nobody comes at once.
        if (!state.CallPause.HasBegun)
            state.CallPause = new(now, Pause(player.Random));

        // Each pause that is over gives way to a new one with its own random length, until one
        // still runs. After 10 such pauses, the oldest 7 times are dropped and change neither
        // apples nor shields.
        var times = new Queue<long>();
        while (state.CallPause is var pause && !pause.Runs(now))
        {
            state.CallPause = pause.After(pause.Length) with { Length = Pause(player.Random) };
            times.Enqueue(state.CallPause.BeganAt(now));
            if (times.Count > MostWhileAway)
                times.Dequeue();
        }
        foreach (var time in times)
        {
            var isThief = player.Random.Next(2) == 0;
            // Shields are read anew for each caller: with one left, a first thief is fended off
            // and a second one steals.
            ComeBy(player, !isThief ? CallKind.Visit : state.Purse.Shields > 0 ? CallKind.Defence : CallKind.Theft, time);
        }
    }

    public void ComeBy(Player player, CallKind kind, long time)
    {
        var purse = player.State.Purse;
        // A visitor brings 1 to 5 apples. RaidOn asks for at least 5, so a theft is capped by what
        // hangs there: from 3 apples it takes 3, from 100 it takes 20.
        var apples = kind switch
        {
            CallKind.Visit => (uint)player.Random.Next(1, 6),
            CallKind.Theft => Math.Min(Economy.RaidOn(purse.TreeCoins), purse.TreeCoins),
            _ => 0u,
        };
        if (kind == CallKind.Visit)
            purse.PayCoins(apples);
        else if (kind == CallKind.Theft)
            purse.TreeCoins -= apples;
        else if (purse.Shields > 0)
            purse.Shields--;

        var call = new Call(Guid.NewGuid().ToString("N"), kind, Robots.Choose(player.Random, 1)[0], apples, new(time));
        player.State.Calls = [.. player.State.Calls.TakeLast(MostRemembered - 1), call];
        // Sent after the purse has changed, because the message carries the bag.
        player.Tell(MessageOf(call, player.State));
    }

    IMessage MessageOf(Call call, PlayerState host)
    {
        var (info, bag, time) = (robots.InfoOf(call.PlayerId, host), host.Purse.ToBag(), (ulong)call.Time.Start);
        var thief = new StealerInfo { PlayerId = call.PlayerId, PlayerInfo = info, StealTime = time };
        return call.Kind switch
        {
            CallKind.Visit => new PVisited
            {
                VisitorInfo = new VisitHistory { PlayerId = call.PlayerId, PlayerInfo = info, VisitTime = time },
                Bag = bag,
                AddFriendToken = call.Apples,
            },
            CallKind.Theft => new PSteal { StealedFriendTokens = call.Apples, Bag = bag, StealerInfo = thief },
            _ => new PDefense { UsedDefense = 1, Bag = bag, StealerInfo = thief },
        };
    }

    /// <summary>A pause of which only the end is known.</summary>
    public static Countdown PauseUntil(long end) => new(end - LongestPause * Minute, LongestPause * Minute);

    /// <summary>
    /// Next leaves out its upper bound, so the 1 is added to make the longest pause possible.
    /// </summary>
    static long Pause(Random random) => random.Next(ShortestPause, LongestPause + 1) * Minute;
}
