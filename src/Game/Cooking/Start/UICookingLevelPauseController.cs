namespace Dwellory;

/// <summary>The level waits.</summary>
public sealed class UICookingLevelPauseController : UIWindow
{
    protected override void PrivateAwake() { }

    public void Init(LevelCollection levelCollection, bool isReload) { }
}
