namespace Dwellory;

/// <summary>The score and the outcome of one try at a level.</summary>
public sealed class LevelResult
{
    public GameFailedTypeEnum TriggeredFailedType { get; set; }
    public bool UseSuperCookBoost { get; set; }
    public bool UseDoubleCoinBoost { get; set; }
    public bool UseInstantBoost { get; set; }
    public bool UseAutoServeBoost { get; set; }
}
