namespace Dwellory;

/// <summary>The ways into a cooking level.</summary>
public sealed partial class WorldManager
{
    /// <summary>Opens the start window of a restaurant's next level.</summary>
    /// <param name="autoSelectBoostId">A helper to choose ahead; -1 for none.</param>
    public void OpenStartUIWithMapId(int mapId, int autoSelectBoostId) => UIManager.Instance.OpenWindow("UICooking/CookingLevelStartUI");
}
