namespace Dwellory;

/// <summary>With what a cooking level is entered.</summary>
public sealed class EnterGameParm
{
    public int LevelID { get; set; } = -1;
    public EActivityType ActivityType { get; set; }

    /// <summary>All boosts that work in the level.</summary>
    public List<BoostTypeEnum> BoostIds { get; set; } = [];

    /// <summary>Those among them that a video has paid for.</summary>
    public List<BoostTypeEnum> AdBoosts { get; set; } = [];

    public CurtainsLoadingParm loadingParm { get; set; } = new();
}
