using System.Text.Json;

namespace Dwellory.Tables.Tests;

public class CountdownTests
{
    const long Hour = TimeSpan.MillisecondsPerHour, Day = TimeSpan.MillisecondsPerDay;

    static readonly long noon = new DateTimeOffset(2026, 12, 1, 12, 0, 0, TimeSpan.Zero).ToUnixTimeMilliseconds();

    /// <summary>
    /// Five days that begin at noon by a clock that is wrong by so many hours, and so many hours later by the right clock.
    /// A clock that is behind only looks on: the days have begun an hour before.
    /// </summary>
    [Theory]
    [InlineData(0, 30, 90)]
    [InlineData(1, 30, 91)] // its own start counts once the clock has passed it
    [InlineData(24 * 10, 30, 90)]
    [InlineData(24 * 400, 30, 90)]
    [InlineData(24 * 10, 24 * 5, 0)]
    [InlineData(24 * 10, 24 * 10 + 1, 0)] // nor does it run again on the false day
    [InlineData(24 * -10, 30, 89)]
    [InlineData(24 * -10, 24 * 5, 0)]
    public void One_wrong_clock_moves_no_end(int wrongHours, int later, int left)
    {
        var wrong = noon + wrongHours * Hour;
        var countdown = wrongHours < 0 ? new Countdown(noon - Hour, 5 * Day).Look(wrong, last: noon) : new(wrong, 5 * Day);
        Assert.Equal(wrongHours < 0 ? 119 : 120, countdown.Left(wrong) / Hour);

        countdown = countdown.Look(noon, last: wrong);
        for (var hour = 1; hour <= later; hour++)
            countdown = countdown.Look(noon + hour * Hour);
        Assert.Equal(left, countdown.Left(noon + later * Hour) / Hour);
    }

    [Fact]
    public void A_clock_that_is_set_back_and_forth_grants_nothing()
    {
        // Something grows every hour. The clock is set back by a day, and forth again.
        var growth = new Countdown(noon - Hour / 2);
        growth = growth.Look(noon - Day, last: noon);
        Assert.Equal(Hour / 2, growth.Since(noon - Day));
        growth = growth.After(Hour).Look(noon - Day + Hour);
        Assert.Equal(Hour / 2, growth.Since(noon - Day + Hour));
        Assert.Equal(Hour / 2, growth.Look(noon + Hour).Since(noon + Hour));
        Assert.Equal(Hour, growth.Again(noon - Day + Hour).Look(noon + 3 * Hour / 2).Since(noon + 3 * Hour / 2));

        // What happens once a day has happened tomorrow already: neither today nor tomorrow brings it again.
        var stamp = Countdown.OfDay(noon + Day).Look(noon);
        Assert.True(stamp.IsToday(noon));
        Assert.True(stamp.Look(noon + Day).IsToday(noon + Day));
        Assert.False(stamp.Look(noon + Day / 2).IsToday(noon + Day / 2));
    }

    [Theory]
    [InlineData("1796126400000", 0, 0, 0)]
    [InlineData("[1796126400000,5]", 0, 5, 0)]
    [InlineData("[1796126400000,0,7]", 0, 0, 7)]
    [InlineData("1796126400", 0, 0, 0)] // seconds
    [InlineData("639317232000000000", 0, 0, 0)] // ticks
    [InlineData("20788", -12 * Hour, 0, 0)] // days
    public void Files_of_all_ages_are_understood(string text, long fromNoon, long length, long seen)
    {
        var read = JsonSerializer.Deserialize<Countdown>(text);
        Assert.Equal(new Countdown(noon + fromNoon, length, seen), read);
        Assert.Equal(read, JsonSerializer.Deserialize<Countdown>(JsonSerializer.Serialize(read)));
    }
}
