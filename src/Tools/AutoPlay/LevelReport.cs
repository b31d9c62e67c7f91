namespace Dwellory.Tools;

/// <summary>How a level went.</summary>
/// <param name="Seconds">How long it lasted for the player.</param>
/// <param name="AtOnce">How many customers were there at a time, on average.</param>
/// <param name="Lost">Customers who left without their whole order.</param>
/// <param name="GoalAt">After how many seconds the goal was reached, if it was.</param>
/// <param name="Mishap">What must not happen in the level and did.</param>
sealed record LevelReport(int LevelId, bool IsWon, float Seconds, float AtOnce, int Guests, int Lost, string Goal, int Score, int Needed,
    float? GoalAt, GameFailedTypeEnum Mishap)
{
    public override string ToString()
    {
        var reached = GoalAt is { } seconds ? $" after {seconds / Seconds:0 %}" : "";
        var mishap = Mishap == GameFailedTypeEnum.E_None ? "" : "   " + Mishap.ToString()[2..].ToLowerInvariant();
        return $"{LevelIds.NameOf(LevelId),-6} {(IsWon ? "won" : "lost"),-4} {Seconds,5:0} s {AtOnce:0.0} at once "
            + $"{Lost,3} of {Guests,2} guests lost {Score,5} of {Needed,3} {Goal}{reached}{mishap}";
    }
}
