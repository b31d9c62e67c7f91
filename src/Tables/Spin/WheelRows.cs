namespace Dwellory.Tables;

/// <summary>How far the home has come, as the wheel sees it. A stage begins when its point is built.</summary>
public sealed class WheelStageConfig
{
    public int Stage { get; set; }
    public int BuildingPoint { get; set; }
    public int CoinUnit { get; set; } // coins that 1 on the wheel or in a visitor's box stands for
}

/// <summary>What a slot of the wheel holds during some stages.</summary>
public sealed class WheelSlotConfig
{
    public int Slot { get; set; } // 0 to 9
    public int FromStage { get; set; }
    public int UntilStage { get; set; }
    public int Type { get; set; } // 0 coins, 1 diamonds, 2 spin energy, 3 visit, 4 steal, 5 shield
    public int Amount { get; set; } // of coins in units
    public int Odds { get; set; }
    public int GoldEffect { get; set; }
}

/// <summary>The home level from which a bet can be chosen. It costs and pays that many times as much.</summary>
public sealed class WheelBetConfig
{
    public int Bet { get; set; }
    public int HomeLevel { get; set; }
}

/// <summary>One thing that may lie in a box of a visit.</summary>
public sealed class VisitBoxConfig
{
    public int Box { get; set; } // 0 to 3; the last is the perfect one
    public int Odds { get; set; }
    public int ItemId { get; set; } // coins, a chest, or 0 for nothing
    public int Min { get; set; } // of coins in units
    public int Max { get; set; }
}
