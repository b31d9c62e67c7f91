namespace Dwellory;

/// <summary>The card between the wheel and another player's home.</summary>
public sealed class SpinVisitOrStealEffectController : Component
{
    /// <summary>Shows whom the player will visit.</summary>
    public void SetTopPlayerInfo() { }

    public void ResetSkeleton() => CommonUtils.ResetSkeletonAnim(SceneObjectVisitor.FindChild(Node, "Cat"));

    public void StartPlayEffect() => UIRoot.Instance.ShowParentNodeAndHideAllChildLoading();
}
