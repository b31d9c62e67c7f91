namespace Dwellory;

/// <summary>Announces a won level and leads to its reward.</summary>
public sealed class UICookingLevelCompletedNoticeController : UIWindow
{
    protected override void PrivateAwake() { }

    public void Init(LevelCollection levelCollection) { }
}
