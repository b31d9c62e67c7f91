using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Http;

namespace Dwellory.Server;

/// <summary>
/// Bounds how many strangers are connected at a time: each takes one of the files that the program may open. When one more
/// comes, the stranger who was there first has to go. So players stay, and a new call always gets through.
/// </summary>
sealed class Doorkeeper
{
    public const int MostStrangers = 200;

    readonly LinkedList<ConnectionContext> strangers = [];

    /// <summary>Lets a connection in for as long as it lasts.</summary>
    public async Task Receive(ConnectionContext visitor, ConnectionDelegate next)
    {
        var place = new LinkedListNode<ConnectionContext>(visitor);
        visitor.Features.Set(place);
        ConnectionContext? first = null;
        lock (strangers)
        {
            strangers.AddLast(place);
            if (strangers.Count > MostStrangers)
            {
                first = strangers.First!.Value;
                strangers.RemoveFirst();
            }
        }
        first?.Abort();
        try
        {
            await next(visitor);
        }
        finally
        {
            Forget(place);
        }
    }

    /// <summary>A player speaks on this connection: it is no stranger's any more.</summary>
    public void Welcome(HttpContext context)
    {
        if (context.Features.Get<LinkedListNode<ConnectionContext>>() is { } place)
            Forget(place);
    }

    /// <summary>Nobody has shown a player's token on this connection yet.</summary>
    public bool IsStranger(HttpContext context) => context.Features.Get<LinkedListNode<ConnectionContext>>() is { List: not null };

    void Forget(LinkedListNode<ConnectionContext> place)
    {
        lock (strangers)
            place.List?.Remove(place);
    }
}
