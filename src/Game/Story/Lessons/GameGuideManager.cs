namespace Dwellory;

/// <summary>Leads the player through cooking levels. There are no lessons yet: every event goes straight on to its end.</summary>
public sealed class GameGuideManager : Manager<GameGuideManager>
{
    /// <summary>The lesson about throwing food away.</summary>
    public const int ThrowFoodGuideGroupId = 9;

    public GameGuideActionType GameGuideActionType { get; set; }

    /// <summary>The level being played.</summary>
    public LevelCollection? LevelCollection { get; set; }

    public bool IsRunning { get; private set; }
    public GGGroup? CurrentGuideGroup { get; private set; }

    /// <summary>Hears at once what happens in a level. What fails the level ends it, once nothing is left to explain.</summary>
    public void OnGameEvent(GuideGameEvent evt)
    {
        evt.EndAction?.Invoke();
        if (evt.GuideEventType == GGEventTypeEnum.LevelFailed && LevelCollection is { SceneFsmGame.IsPause: false })
            GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GameEnd);
    }

    /// <summary>Ends the step that is running, if any.</summary>
    public void OnGuideEnded() { }

    /// <summary>Some lessons come each time their level is played.</summary>
    public void ResetSpecialGuide(int currentLevelId) { }

    /// <summary>Whether a place may serve a food now.</summary>
    public bool CheckIfCanProvideFood(int areaId, int foodId) => true;

    /// <summary>Whether a plate may take an ingredient now.</summary>
    public bool CheckIfCanAddChildFood(int areaId, int childFoodId) => true;

    /// <summary>Whether a place doesn't answer now.</summary>
    public bool IsAreaIdInBlackList(int areaId) => false;

    /// <summary>Whether candies must not go out by themselves now.</summary>
    public bool IsBlockAutoUseSmallFood() => false;
}
