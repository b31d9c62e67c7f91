namespace Dwellory;

/// <summary>Keys of the save's free records.</summary>
public static class ExtensionDataKey
{
    // The first failures of the guided levels, each told once
    public const string FteFailFirstBurn = "FteFailFirstBurn";
    public const string FteFailFirstDrop = "FteFailFirstDrop";
    public const string FteFailFirstLeave = "FteFailFirstLeave";

    /// <summary>"true" as the first text: the player gives out small food by hand.</summary>
    public const string CloseAutoUseSmallFood = "CloseAutoUseSmallFood";

    /// <summary>"Visit" or "Steal" and the bet: the wheel has paid it, and it is not over.</summary>
    public const string OwedSpinTrip = "OwedSpinTrip";
}
