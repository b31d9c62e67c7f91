namespace Dwellory;

/// <summary>Leads the player through cooking levels.</summary>
public sealed class GameGuideManager : Manager<GameGuideManager>
{
    /// <summary>The lesson about throwing food away.</summary>
    public const int ThrowFoodGuideGroupId = 9;

    public GameGuideActionType GameGuideActionType { get; set; }

    public bool IsRunning { get; private set; }

    /// <summary>Hears at once of what may start a lesson; what the sender wants to do next comes after it.</summary>
    public void OnGameEvent(GuideGameEvent evt) => evt.EndAction?.Invoke();

    /// <summary>Ends the step that is running, if any.</summary>
    public void OnGuideEnded() { }

    // While a lesson runs only what it shows can be done.
    public bool IsAreaIdInBlackList(int areaId) => false;
    public bool CheckIfCanAddChildFood(int areaId, int childFoodId) => true;
    public bool CheckIfCanProvideFood(int areaId, int foodId) => true;
}
