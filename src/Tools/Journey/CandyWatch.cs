namespace Dwellory.Tools;

/// <summary>Counts the won levels in which no customer lost the best mood, and those of them after which candy was left.</summary>
sealed class CandyWatch
{
    int levels, withCandy;
    bool wasUnhappy;

    public override string ToString() => $"{withCandy} of {levels}";

    /// <summary>Begins to count in the game that has just been started.</summary>
    public void Start() => EventDispatcher.Instance.AddEventListener<TaskProgressEvent>(deed =>
    {
        if (deed.m_TaskType != EDailyTaskType.COOK || !GameHelper.Instance.CheckIsBoostUnlock(Level, (int)BoostTypeEnum.E_SmallFood))
            return;
        levels += wasUnhappy ? 0 : 1;
        withCandy += !wasUnhappy && UserDataMoudule.Instance.Candy > 0 ? 1 : 0;
    });

    static LevelCollection? Level => GameGuideManager.Instance.LevelCollection;

    /// <summary>Looks at the customers of the level that runs.</summary>
    public void Look()
    {
        if (Level is not { SceneFsmGame.SceneTotalElapseTime: > 1, CustomerMgr: { } customers })
            wasUnhappy = false;
        else
            wasUnhappy |= customers.CustomerBornList.Exists(static customer => customer is { IsWaiting: true, PatienceStage: > PatienceStageEnum.E_None and < PatienceStageEnum.E_Happy });
    }
}
