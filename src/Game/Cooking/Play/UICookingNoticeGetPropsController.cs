namespace Dwellory;

/// <summary>Sells a pack of a helper for diamonds, before a level or while it waits.</summary>
public sealed class UICookingNoticeGetPropsController : UIWindow
{
    protected override void PrivateAwake() { }

    /// <param name="callBack">Called after the purchase.</param>
    public void SetData(int boostID, StoreUIModel.BIIAPExtra bi, Action? callBack) { }
}
