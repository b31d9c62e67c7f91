/*
 * Checks how VisitRoll turns the boxes of a visit into coins, fragments and diamonds. The tests
 * build a roll over six fragments in three areas, open boxes with it and compare what comes out
 * with written expectations. The Random behind a roll starts at a fixed seed, so each run draws
 * the same, and the expected picks hold only as long as the order of draws stays as it is.
 */
namespace Game.Tests.Spin;

public sealed class VisitRollTests
{
    const uint Common = 21121, Perfect = 21122;

    // The id is the area and the type.
    static readonly FragementConfig[] fragments =
        [.. new[] { 1001, 1002, 1011, 1012, 1021, 1022 }.Select(id => new FragementConfig { Id = id, AreaId = id / 10, Type = id % 10 })];

    static VisitRoll Roll(int bet, Func<FragementConfig, int> missing, int highestArea = 101) =>
        new(new Random(1), bet, fragments, highestArea, missing, NewestAreaPercent: 60, GemsForFragment: 4);

    static BoxElement Box(uint id, uint least = 1, uint most = 1) => new() { ItemId = id, ItemCountMin = least, ItemCountMax = most };

    /// <summary>
    /// "usable" names the fragments of which the player can use two more; a line is "id x amount" or "id = diamonds".
    /// </summary>
    [Theory]
    [InlineData(Common, 2, "1011 1012", 101, "1011x2")]
    [InlineData(Perfect, 1, "1011 1012", 101, "1012x1")]
    [InlineData(Common, 1, "1001 1021", 101, "1001x1")]
    [InlineData(Common, 4, "1001 1011", 101, "1011x2 1001x2")]
    [InlineData(Common, 5, "1001", 101, "1001x2 1011=12")]
    [InlineData(Common, 2, "1021", 101, "1011=8")]
    [InlineData(Common, 1, "", 0, "0=4")]
    public void A_chest_picks_once_for_each_bet_and_turns_what_is_spare_into_diamonds(
        uint chest, int bet, string usable, int highestArea, string lines)
    {
        // Each listed fragment can still take two pieces and the others none. With a bet of 5 and
        // only 1001 usable, two picks go to 1001 and the three spare ones become 3 * 4 = 12
        // diamonds, on a line that carries 1011.
        var found = Roll(bet, row => usable.Contains($"{row.Id}") ? 2 : 0, highestArea).Open(Box(chest)).m_ChestRewardList;
        Assert.Equal(lines, string.Join(' ', found.Select(static line =>
            line.IsExchanged
                ? $"{line.m_FragmentId}={line.m_ExchangeToGemAmount}" : $"{line.m_FragmentId}x{line.m_FragmentAmount}")));
    }

    [Fact]
    public void The_newest_area_is_favoured_and_coins_are_a_multiple_of_the_bet()
    {
        var roll = Roll(bet: 1, static _ => 1);
        // The newest area should get about 60 percent of the 2000 openings, 1200, which lies
        // inside these bounds.
        Assert.InRange(
            Enumerable.Range(0, 2000).Count(_ => roll.Open(Box(Common)).m_ChestRewardList[0].m_FragmentId == 1011), 1150, 1290);
        roll = roll with { Bet = 3 };
        Assert.Equal([6, 9, 12], Enumerable.Range(0, 100).Select(_ => roll.Open(Box(501, 2, 4)).m_ItemCount).Distinct().Order());
    }

    [Theory]
    [InlineData(2, 1001, 4)]
    [InlineData(0, ConstDefine.RESOURCE_GEM_ID, 16)] // an earlier guided visit has brought all of them
    public void Totals_have_one_line_for_each_resource_also_in_a_guided_visit_at_a_higher_bet(int missing, int id, int amount)
    {
        var roll = Roll(bet: 2, _ => missing) with { GuideFragment = fragments[0] };
        var digs = new[] { Box(501, 10, 10), Box(Common), Box(0), Box(501, 5, 5), Box(Perfect) }.Select(roll.Open);
        // Coins: (10 + 5) * 2 = 30. The two chests pick twice each, which makes 4 pieces of the
        // guided fragment, or 4 * 4 = 16 diamonds when none is missing. The box with item 0 adds
        // no line.
        Assert.Equal([new(501, 30), new Proceeds(id, amount)], VisitRoll.Totals(digs));
    }

    [Theory]
    [InlineData(6, 4)]
    [InlineData(2, 2)]
    public void Four_different_points_are_dug_or_as_many_as_there_are(int inArea, int shown) =>
        Assert.Equal(shown,
            VisitRoll.DigPoints(Enumerable.Range(0, inArea).Select(static n => $"{n}"), new Random(1)).Distinct().Count());
}
