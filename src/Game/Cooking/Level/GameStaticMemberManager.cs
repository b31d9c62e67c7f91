namespace Dwellory;

/// <summary>What outlives one try at a cooking level, and isn't saved.</summary>
public sealed class GameStaticMemberManager : Manager<GameStaticMemberManager>
{
    /// <summary>How often a second chance was offered in this try.</summary>
    public int SecondChanceBoostTime { get; set; }

    /// <summary>The start window is open to play a lost level again.</summary>
    public bool IsRetryUINow { get; set; }

    /// <summary>For the developers: foods, joined by ",", that all customers wish for.</summary>
    public string DebugFoodId { get; set; } = "";

    /// <summary>Spin energy won since the home was left, for it to show.</summary>
    public int LastLevelSpinReward { get; set; }

    public int CurrentLevelId { get; set; }

    /// <summary>That level was begun without energy, while cooking was free.</summary>
    public bool IsFreeLevel { get; set; }

    /// <summary>The level from which the player comes home; 0 when it's none.</summary>
    public int LastLevelId { get; set; }

    public bool LastSuccessed { get; set; }
}
