using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dwellory.Tables;

/// <summary>
/// A stored time, of the game's save and of the server's files: when it began and how long it lasts, never when it ends.
/// A start that lies ahead comes from a clock that was wrong: it counts from the first moment that saw this, and as it
/// stands once the clock has passed it. All times are milliseconds, moments since 1970 (UTC).
/// </summary>
/// <param name="Length">0 for a mere moment, such as the first start of the game.</param>
/// <param name="Seen">From when a start that lies ahead counts; 0 as long as none has been seen there.</param>
[JsonConverter(typeof(CountdownJson))]
public readonly record struct Countdown(long Start, long Length = 0, long Seen = 0)
{
    const long Day = TimeSpan.MillisecondsPerDay, LeastCorrection = 5_000;

    /// <summary>Something that may happen once a day (UTC) has happened now.</summary>
    public static Countdown OfDay(long now) => new(now, Day - now % Day);

    /// <summary>Something ends with a day or an event. It began whole days before, also by a clock that is some hours off.</summary>
    public static Countdown Until(long now, long end)
    {
        var days = (end - now + Day - 1) / Day * Day;
        return new(end - days, days);
    }

    /// <summary>False for one that never began.</summary>
    public bool HasBegun => Start != 0;

    /// <summary>When it began, as far as the clock can tell now.</summary>
    public long BeganAt(long now) => Start <= now ? Start : Seen > 0 && Seen <= now ? Seen : now;

    /// <summary>How long ago it began. Never negative.</summary>
    public long Since(long now) => now - BeganAt(now);

    public long Left(long now) => Math.Max(0, Length - Since(now));

    public bool Runs(long now) => Left(now) > 0;

    /// <summary>Whether it began on this day (UTC).</summary>
    public bool IsToday(long now) => HasBegun && BeganAt(now) / Day == now / Day;

    /// <summary>The countdown of something that grows, moved on by what has been granted.</summary>
    public Countdown After(long granted) => this with { Start = Start + granted, Seen = Seen > 0 ? Seen + granted : 0 };

    /// <summary>When it began by a clock that nobody can set, if the running game has given it for so long. No file keeps it.</summary>
    public long Uptime { get; init; }

    /// <summary>What was given for so long lasts as long when its own clock has been set since.</summary>
    public Countdown Follow(long now, long uptime) =>
        Uptime != 0 && Length != 0 && now - (uptime - Uptime) is var start && Math.Abs(start - Start) > LeastCorrection
            ? this with { Start = start, Seen = 0 }
            : this;

    /// <summary>
    /// Begins anew. A start that lies ahead stays known: whoever sets a clock back and forth again is granted nothing for it.
    /// </summary>
    public Countdown Again(long now) => Start > now ? this with { Seen = now } : new(now, Length);

    /// <summary>
    /// Looks at the clock. All stored times do so when they are read, and whenever the clock has been set back.
    /// </summary>
    /// <param name="last">What the clock said before, if that is known: what had passed by then has passed.</param>
    public Countdown Look(long now, long last = 0) =>
        Start <= now ? this with { Seen = 0 }
        : Seen == 0 || Seen > now ? this with { Seen = now - Since(last) }
        : Length > 0 && !Runs(now) ? new(Seen, Length) // it is over, also when that day really comes
        : this;
}

/// <summary>
/// A countdown in a file: the number of its start, or a list of start, length and sight. Older files hold some starts in
/// days, seconds or ticks; the sizes of such numbers can't be mistaken for one another.
/// </summary>
/// <param name="now">All that is read looks at this clock; 0 for none.</param>
public sealed class CountdownJson(long now, long last) : JsonConverter<Countdown>
{
    const long MostDays = 1_000_000, MostSeconds = 100_000_000_000, MostMilliseconds = 100_000_000_000_000;

    public CountdownJson() : this(0, 0) { }

    public override Countdown Read(ref Utf8JsonReader json, Type type, JsonSerializerOptions options) =>
        now == 0 ? Read(ref json) : Read(ref json).Look(now, last);

    public override void Write(Utf8JsonWriter json, Countdown time, JsonSerializerOptions options) => Write(json, time);

    public static Countdown Read(ref Utf8JsonReader json)
    {
        if (json.TokenType != JsonTokenType.StartArray)
            return new(FromNumber(json.GetInt64()));
        Span<long> numbers = stackalloc long[3];
        for (var i = 0; json.Read() && json.TokenType != JsonTokenType.EndArray; i++)
            if (i < numbers.Length)
                numbers[i] = json.GetInt64();
        return new(numbers[0], numbers[1], numbers[2]);
    }

    public static void Write(Utf8JsonWriter json, Countdown time)
    {
        if (time is { Length: 0, Seen: 0 })
        {
            json.WriteNumberValue(time.Start);
            return;
        }
        json.WriteStartArray();
        json.WriteNumberValue(time.Start);
        json.WriteNumberValue(time.Length);
        if (time.Seen > 0)
            json.WriteNumberValue(time.Seen);
        json.WriteEndArray();
    }

    static long FromNumber(long number) => number switch
    {
        <= 0 => number,
        < MostDays => number * TimeSpan.MillisecondsPerDay,
        < MostSeconds => number * 1000,
        < MostMilliseconds => number,
        _ => (number - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerMillisecond,
    };
}
