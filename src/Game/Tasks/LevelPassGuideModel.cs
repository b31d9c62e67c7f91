namespace Dwellory;

/// <summary>Rewards for the first levels.</summary>
public sealed class LevelPassGuideModel : Manager<LevelPassGuideModel>
{
    public bool IsOpening() => false;

    public void OnCompleteLevel(int mapId, int levelId) { }
}
