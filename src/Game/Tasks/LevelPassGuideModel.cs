namespace Dwellory;

/// <summary>Rewards for the first levels.</summary>
public sealed class LevelPassGuideModel : Manager<LevelPassGuideModel>
{
    public void OnCompleteLevel(int mapId, int levelId) { }
}
