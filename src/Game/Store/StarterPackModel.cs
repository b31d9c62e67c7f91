namespace Dwellory;

public sealed class StarterPackModel : Manager<StarterPackModel>
{
    public void Init() { }

    /// <summary>A won level may be the moment to offer the pack.</summary>
    public void OnCompleteLevel(int mapId, int levelId) { }
}
