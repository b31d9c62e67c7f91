namespace Dwellory;

/// <summary>The end of a lost level.</summary>
public class UICookingLevelFailedUIController : UIWindow
{
    protected override void PrivateAwake() { }

    public virtual void Init(LevelCollection levelCollection) { }
}
