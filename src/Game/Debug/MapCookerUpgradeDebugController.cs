namespace Dwellory;

/// <summary>For the makers: sets a thing of a kitchen to any level.</summary>
public sealed class MapCookerUpgradeDebugController : UIWindow
{
    protected override void PrivateAwake() { }

    public void SetUpgradeItemData(int mapId, int itemId) { }
}
