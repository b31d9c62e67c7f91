using System.Numerics;

namespace Dwellory;

/// <summary>The main screen over the home map.</summary>
public sealed class UIWorldMainController : UIWindow
{
    /// <summary>Where diamonds fly to.</summary>
    public Image? m_DiamondImage { get; private set; }

    protected override void PrivateAwake() => CurrentUIType.IsLockMapMove = false;

    /// <summary>Flies a reward to its counter.</summary>
    public void AotoPlayFlyAddRewardAnimation(int rewardId, int count, Vector3 startPosition, Action cb) => cb();
}
