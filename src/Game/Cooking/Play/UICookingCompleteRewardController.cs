namespace Dwellory;

/// <summary>What a won level has earned.</summary>
public class UICookingCompleteRewardController : UIWindow
{
    protected override void PrivateAwake() { }

    public void Init(LevelCollection levelCollection) { }
}
