namespace Dwellory;

/// <summary>Counts foods that are served in quick succession. After the last step the count begins again.</summary>
public sealed class ComboManager
{
    bool isPause;
    int currentComboCount;

    // Seconds in which the next food must follow.
    float nextTick;
    float nextFullTick;

    public LevelCollection LevelCollection { get; set; } = null!;

    /// <summary>The next food still counts.</summary>
    public bool IsRunning => nextTick > 0;

    [NotUsed] public void Init(LevelCollection collection) => LevelCollection = collection;

    public void AddCombo(Customer customer)
    {
        var steps = LevelCollection.ComboConfigs;
        if (++currentComboCount > steps.Count)
            currentComboCount -= steps.Count;
        // Serving after the last step opens the count again, with the time of its second step.
        var next = currentComboCount < steps.Count ? currentComboCount + 1 : 2;
        nextTick = nextFullTick = steps.Find(step => step.Id == next)?.Time ?? 0;
        LevelCollection.GameUICtr.SetComboCount(currentComboCount);
        GameEventDispatcher.Instance.Dispatch(GameEventConst.C_Combo, customer, currentComboCount);
        DebugUtil.Log("ComboManager:" + currentComboCount);
    }

    public void Tick(float dt)
    {
        if (isPause || nextTick <= 0)
            return;
        nextTick = Math.Max(0, nextTick - dt);
        if (nextTick == 0 && currentComboCount > 0)
        {
            currentComboCount = 0;
            LevelCollection.GameUICtr.SetComboCount(0);
        }
        LevelCollection.GameUICtr.SetComboProgressValue(nextTick / nextFullTick);
    }

    public void Pause() => isPause = true;
    public void Resume() => isPause = false;

    public void ResetByGame()
    {
        currentComboCount = 0;
        nextTick = nextFullTick = 0;
    }
}
