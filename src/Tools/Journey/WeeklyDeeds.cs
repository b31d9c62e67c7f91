namespace Dwellory.Tools;

/// <summary>What a journey's player does in each week. The table [week] of the events' calendar holds these figures.</summary>
sealed class WeeklyDeeds
{
    const int Week = 7;

    readonly SortedDictionary<int, Deeds> weeks = [];

    /// <param name="Turns">The spins, each as often as it was bet.</param>
    sealed record Deeds(int Spins, int Turns, int Wins);

    public override string ToString() =>
        string.Join(", ", weeks.Values.Select(static week => $"{week.Spins} spins for {week.Turns} and {week.Wins} wins"));

    /// <summary>Begins to count in the game that has just been started.</summary>
    public void Start(Func<int> today) => EventDispatcher.Instance.AddEventListener<TaskProgressEvent>(deed =>
    {
        var week = (today() - 1) / Week;
        var before = weeks.GetValueOrDefault(week) ?? new(0, 0, 0);
        weeks[week] = deed.m_TaskType switch
        {
            EDailyTaskType.SPIN => before with { Spins = before.Spins + 1, Turns = before.Turns + SpinModule.Instance.SpinBet },
            EDailyTaskType.COOK => before with { Wins = before.Wins + 1 },
            _ => before,
        };
    });
}
