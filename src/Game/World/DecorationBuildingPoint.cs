/*
 * Answers as a locked, empty point: its properties are constant and its refreshes change nothing.
 */
namespace Dwellory;

/// <summary>A place of the home map on which a building stands.</summary>
public sealed class DecorationBuildingPoint
{
    public bool IsUnlocked => false;
    public DecorationBuilding? CurrentBuilding => null;
    public UICandyMakerNoticeController? CandyNotice => null;
    public UIFriendTreeNoticeController? FriendTreeNotice => null;
    /// <summary>
    /// Each read makes a new list, so what a caller adds is lost.
    /// </summary>
    public List<string> FriendTreeIconList => [];

    public void RefreshShow() { }
    public void RefreshBuildSign(bool isShow) { }
    public void RefreshFriendTree(float percent) { }
    public int CalculateDisplayApple(float percent) => 0;
    /// <summary>
    /// Calls back before it returns, in the same frame.
    /// </summary>
    public void PlayFriendTreeUpgradeAnimatin(Action cb) => cb();
    public void PlayCandyMakerUpgradeAnimation(Action cb) => cb();
}
