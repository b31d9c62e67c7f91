/*
 * Checks the small helpers for durations, queries, days, collections and chance by fixed examples.
 * Most need nothing but their arguments. Those that ask for the present time or for chance get a
 * clock or a seed through Stage.Reset first, which makes their results repeatable.
 */
namespace Game.Tests.App;

public sealed class UtilsTests
{
    /// <summary>
    /// The largest unit shown takes in all above it: 3,725 seconds are 62:05, or 01:02:05 with
    /// hours. 863,999 is one second short of ten days, and what is smaller than the last unit is
    /// cut off, not rounded.
    /// </summary>
    [Theory]
    [InlineData("%mm:%ss", 75, "01:15")]
    [InlineData("%mm:%ss", 3725, "62:05")]
    [InlineData("%hh:%mm:%ss", 3725, "01:02:05")]
    [InlineData("%dd %h", 863_999, "09 23")]
    [InlineData("%dd", 864_000, "10")]
    public void Durations_count_on_when_the_larger_unit_is_not_shown(string format, int seconds, string text) =>
        Assert.Equal(text, Utils.GetTimeString(format, seconds));

    [Fact]
    public void A_query_gives_pairs_and_bare_names()
    {
        var pairs = Utils.ParseQueryString("https://example.org/?couponId=7&b&a=b=c");
        // A part with a second equals sign counts as a bare name, so "a" gets an empty value and
        // not "b=c".
        Assert.Equal(("7", "", ""), (pairs["couponId"], pairs["b"], pairs["a"]));
    }

    [Fact]
    public void Days_change_at_midnight_utc()
    {
        Assert.False(Utils.IsSameDay(86_399, 86_400));
        Assert.True(Utils.IsSameDay(86_400, 172_799));

        Stage.Reset(() => new DateTime(2026, 3, 1, 23, 59, 59, DateTimeKind.Utc));
        Assert.Equal(Utils.TotalSeconds() + 1, Utils.GetTomorrowTimestamp());
    }

    [Fact]
    public void Collections_are_searched_from_the_end_that_counts()
    {
        int[] numbers = [4, 5, 6];
        Assert.Equal((2, -1, 1), (numbers.IndexOfEx(6), numbers.IndexOfEx(7), numbers.IndexOfEx(number => number > 4)));
        Assert.Equal((6, 9, 9), (numbers.GetWithDefault(2, 9), numbers.GetWithDefault(3, 9), numbers.GetWithDefault(-1, 9)));
        // Both "a" and "b" have the value 1, and the later key wins.
        Assert.Equal("b", new Dictionary<string, int> { ["a"] = 1, ["b"] = 1, ["c"] = 2 }.FindKeyByValue(1));
        Assert.Equal("list = {\n\t4,\n}", new[] { 4 }.ToStringEx("list"));
        List<int>? none = null;
        // The list is null, which an extension method accepts. Push does nothing then, and Pop
        // reports an empty stack.
        none.Push(1);
        Assert.Equal("The Stack is empty.", Assert.Throws<InvalidOperationException>(() => none.Pop()).Message);
    }

    [Fact]
    public void Chance_follows_the_weights()
    {
        Stage.Reset(seed: 1);
        Assert.Equal(1, Utils.RandomByWeight([0, 5, 0]));
        // Without any weight above zero the answer is index 0.
        Assert.Equal(0, Utils.RandomByWeight([0, 0]));
        // Index 1 has 3 of 4 parts, so about 750 hits in 1,000 are expected.
        Assert.InRange(Enumerable.Range(0, 1000).Count(_ => Utils.RandomByWeight([1, 3]) == 1), 700, 800);
    }
}
