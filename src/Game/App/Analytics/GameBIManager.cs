namespace Quenlo;

/// <summary>Holds what the developers will learn of the cooking level that is being played.</summary>
public sealed class GameBIManager : Manager<GameBIManager>
{
    /// <summary>The level fills it in while it runs, and sends it with its result.</summary>
    public LevelInfo LevelInfo { get; private set; } = new();

    /// <summary>Begins a new record for a level that is entered.</summary>
    public void EnterLevel(int levelId, bool isRetry)
    {
        LevelInfo = new LevelInfo { EnterMode = isRetry ? "retry" : "entry" };
        GameStaticMemberManager.Instance.SecondChanceBoostTime = 0;
        GameStaticMemberManager.Instance.IsRetryUINow = false;
        GameHelper.Instance.AddLevelEnterTime(levelId);
    }
}
