namespace Dwellory;

/// <summary>What outlives one try at a cooking level.</summary>
public sealed class GameStaticMemberManager : Manager<GameStaticMemberManager>
{
    /// <summary>How often the second chance was used.</summary>
    public int SecondChanceBoostTime { get; set; }

    public bool IsRetryUINow { get; set; }
}
