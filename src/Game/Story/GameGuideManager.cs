namespace Dwellory;

/// <summary>Leads the player through cooking levels.</summary>
public sealed class GameGuideManager : Manager<GameGuideManager>
{
    /// <summary>Ends the step that is running, if any.</summary>
    public void OnGuideEnded() { }
}
