namespace Dwellory.Content.Tables;

/// <summary>
/// What an event promises can be won, worked out from its odds and from a week of play ([week] in events/calendar.txt): a steady
/// player wins all prizes, a light one half of them.
/// </summary>
sealed class PrizeLaws(TableBook book, IEnumerable<TextRow> weeks) : Laws(book)
{
    /// <summary>So many players try their luck, always the same.</summary>
    const int Players = 200;

    const double NearlyAll = 0.9, Half = 0.5;

    public override void Check()
    {
        List<EventPrizes> events = [.. new PrizeCounter(Book).All];
        foreach (var row in weeks)
        {
            var week = new PlayedWeek(row.Number("Spins"), row.Number("Turns"), row.Number("Wins"));
            foreach (var prizes in events)
            {
                var chance = new Random(1);
                List<int> won = [.. Enumerable.Range(0, Players).Select(_ => prizes.Won(week, chance))];
                var (all, average) = (won.Count(count => count == prizes.Count) / (double)Players, won.Average());
                if (row.Key == "light" ? average < Half * prizes.Count : all < NearlyAll)
                    Report(prizes.Row, $"A {row.Key} player wins {average:0.0} of {prizes.Count} prizes, and all of them in {all:P0} of all weeks.",
                        "Ask for less, or let it bring more: a steady player wins all, a light one half.");
            }
        }
    }
}
