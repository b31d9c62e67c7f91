namespace Dwellory.Content.Tables;

/// <summary>
/// What an event promises can be won, worked out from its odds and from a week of play ([week] in events/calendar.txt): a steady
/// player wins all prizes, a light one half of them, and nine of ten have that luck.
/// </summary>
sealed class PrizeLaws(TableBook book, List<TextRow> weeks) : Laws(book)
{
    /// <summary>So many players try their luck, always the same.</summary>
    const int Players = 200;

    const double Lucky = 0.9;

    public override void Check()
    {
        List<EventPrizes> events = [.. new PrizeCounter(Book).All];
        foreach (var row in weeks)
        {
            var week = new PlayedWeek(row.Number("Spins"), row.Number("Turns"), row.Number("Wins"));
            var share = row.Number("Percent") / 100.0;
            foreach (var prizes in events)
            {
                var chance = new Random(1);
                List<int> won = [.. Enumerable.Range(0, Players).Select(_ => prizes.Won(week, chance))];
                var due = (int)Math.Ceiling(share * prizes.Count);
                if (won.Count(count => count >= due) < Lucky * Players)
                    Report(prizes.Row, $"A {row.Key} player should win {due} of {prizes.Count} prizes, and wins {won.Average():0.0} on average.",
                        "Ask for less, or let it bring more.");
            }
        }
    }
}
