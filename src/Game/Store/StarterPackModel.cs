namespace Dwellory;

public sealed class StarterPackModel : Manager<StarterPackModel>
{
    public void Init() { }

    public bool CheckIfCanOpen(bool isAuto) => false;

    /// <summary>Whether the pack may be offered now.</summary>
    public bool TryOpenDialog(bool isAuto) => false;

    /// <summary>A won level may be the moment to offer the pack.</summary>
    public void OnCompleteLevel(int mapId, int levelId) { }
}
