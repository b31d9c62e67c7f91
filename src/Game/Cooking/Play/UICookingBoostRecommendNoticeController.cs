namespace Dwellory;

/// <summary>Offers the helper that fits a level which was lost several times.</summary>
public sealed class UICookingBoostRecommendNoticeController : UIWindow
{
    protected override void PrivateAwake() { }

    /// <param name="action">Called when the player takes the helper along.</param>
    public void InitWindow(int boostId, int levelId, Action? action) { }
}
