using System.Net;
using Dwellory.Tables;

namespace Dwellory.Server;

public sealed record ServerOptions
{
    /// <summary>Where players are kept. Only one server at a time may use it.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The tables of the game. The server pays by them.</summary>
    public required GameTables Tables { get; init; }

    /// <summary>The built content: the game fetches from it what it lacks, and it holds the calendar of live events.</summary>
    public BuiltContent? Content { get; init; }

    /// <summary>Who can reach the server: only programs of this computer, unless another address is given.</summary>
    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>0 takes any free port.</summary>
    public int Port { get; init; }

    /// <summary>Answers the requests with which testers help themselves.</summary>
    public bool AllowsCheats { get; init; }

    /// <summary>Moves the calendar of live events so that the day on which the server starts is this day of it. The clock stays.</summary>
    public int? CalendarDay { get; init; }

#pragma warning disable RS0030 // This is where the server's time and chance come from.
    public TimeProvider Clock { get; init; } = TimeProvider.System;
    public Random Random { get; init; } = new();
#pragma warning restore RS0030
}
