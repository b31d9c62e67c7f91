/*
 * Builds the rules and stores once, registers the request handlers on one dispatcher, and then
 * serves as the entry for requests, listeners and the passing of time. A request goes through
 * Handle to the dispatcher, and each outcome, even a failure, comes back as an Answer. Listen puts
 * a player among the listeners, and PassTime moves time on for those players, so that what they
 * are told reaches the callback at once. The set of listeners is shared between these calls and is
 * only touched under its own lock.
 */
using Google.Protobuf;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>The server behind its doors: the players, the rules and who answers what.</summary>
sealed class Town
{
    readonly Dispatcher dispatcher;
    readonly Logins logins;
    readonly PassingTime time;
    /// <summary>
    /// Holds a player once, however many listeners that player has.
    /// </summary>
    readonly HashSet<Player> listeners = [];

    public Town(ServerOptions options, string secret, Pictures pictures, Pages pages)
    {
        var (tables, clock) = (options.Tables, options.Clock);
        var players = new PlayerStore(Path.Combine(options.DataFolder, "players"), options.Random, clock);
        var economy = new Economy(tables, clock);
        var robots = new Robots(tables);
        var callers = new Callers(robots, clock);
        var wheel = new WheelRules(tables);
        // Kept in a variable because the debug requests below must work on the same instance as
        // the dispatcher.
        var wheelRequests = new WheelRequests(wheel, economy);
        var goods = new Goods(tables);
        logins = new Logins(players, clock);
        var friends = new Friends(clock);
        time = new PassingTime(economy, callers, friends, clock);

        dispatcher = new Dispatcher(time);
        new AccountRequests(players, logins, economy, pages, clock, secret).AddTo(dispatcher);
        new ProfileRequests().AddTo(dispatcher);
        new BagRequests(economy, wheel, tables, clock, options.CalendarDay).AddTo(dispatcher);
        wheelRequests.AddTo(dispatcher);
        new NeighbourRequests(robots, wheel, clock).AddTo(dispatcher);
        new TreeRequests(economy, tables).AddTo(dispatcher);
        new ClaimRequests(goods, clock).AddTo(dispatcher);
        new OrderRequests(goods, clock).AddTo(dispatcher);
        new ShopRequests(tables, goods, clock, options.CalendarDay).AddTo(dispatcher);
        new CalendarRequests(tables, options.Content, clock, options.CalendarDay).AddTo(dispatcher);
        new LetterRequests(tables, goods, pages, clock, options.CalendarDay).AddTo(dispatcher);
        new SupportRequests(tables, pictures, pages, clock).AddTo(dispatcher);
        new GiftRequests(friends, tables, clock).AddTo(dispatcher);
        new DebugRequests(options.AllowsCheats, wheelRequests, callers, economy, clock).AddTo(dispatcher);
    }

    public Answer Handle(string? token, string requestClass, byte[] message)
    {
        try
        {
            // The player is looked up by a callback, so the dispatcher decides whether and when
            // the token matters. An error thrown by the lookup also ends in the catches below.
            return new Answer(0, "", dispatcher.Handle(requestClass, message, () => logins.Find(token)).ToByteArray());
        }
        catch (RequestRefused refusal)
        {
            return new Answer((int)refusal.Error, refusal.Message, refusal.Reply?.ToByteArray() ?? []);
        }
        catch (Exception error)
        {
            // Where a disk fails, the place in the code tells nobody anything.
            var what = error is IOException or UnauthorizedAccessException ? error.Message : error.ToString();
            Console.Error.WriteLine($"The server failed at {requestClass}: {what}");
            return new Answer((int)ErrorCode.UnknownError, "server error", []);
        }
    }

    /// <summary>A token speaks for a player.</summary>
    public bool Knows(string? token) => logins.Find(token) is not null;

    /// <summary>
    /// Gives null when the token belongs to no player. Otherwise the caller hears messages until it
    /// disposes the result.
    /// </summary>
    public IDisposable? Listen(string? token, Action<string, byte[]> hear)
    {
        if (logins.Find(token) is not { } player)
            return null;
        void Tell(IMessage message) => hear(message.Descriptor.Name, message.ToByteArray());
        // Subscribed before the player joins the set: if another listener of the same player ends
        // meanwhile, it either sees this one or removes the player before the Add below.
        player.Told += Tell;
        lock (listeners)
            listeners.Add(player);
        return new Listening(() =>
        {
            // Must come before the check of IsHeard, or this listener would still count. Tell
            // belongs to this call alone, so the player's other listeners stay subscribed.
            player.Told -= Tell;
            lock (listeners)
                if (!player.IsHeard)
                    listeners.Remove(player);
        });
    }

    /// <summary>Whoever listens hears at once what time has brought. All others learn it with their next request.</summary>
    public void PassTime()
    {
        Player[] players;
        lock (listeners)
            players = [.. listeners];
        // Works on the copy, outside the lock, so listeners may come and go meanwhile. The try is
        // inside the loop: one player's failure doesn't hold up the rest.
        foreach (var player in players)
            try
            {
                time.Pass(player);
            }
            catch (Exception error)
            {
                Console.Error.WriteLine($"Time stands still for player {player.Id}: {error}");
            }
    }

    sealed class Listening(Action end) : IDisposable
    {
        public void Dispose() => end();
    }
}
