namespace Dwellory;

/// <summary>Offers to go on with a level that is nearly lost.</summary>
public sealed class UICookingMoreguestController : UIWindow
{
    protected override void PrivateAwake() { }

    public void Init(LevelCollection levelCollection) { }
}
