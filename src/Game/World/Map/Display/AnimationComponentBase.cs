/*
 * Looks up the node's Animator once, on creation, and fires triggers on it; without one, both
 * calls do nothing.
 */
namespace Dwellory;

/// <summary>Lets any object with a building's clips answer like one.</summary>
[NotUsed]
public class AnimationComponentBase : Component
{
    protected Animator? m_FeedbackAnimator { get; private set; }

    protected override void OnCreated() => m_FeedbackAnimator = Node.Get<Animator>();

    public virtual void DoTapAni() => m_FeedbackAnimator?.Trigger(BuildingAnimationDefine.ON_TAP_ANIMATION);
    /// <summary>
    /// The id is ignored here: each building gets the same trigger unless an override tells them
    /// apart.
    /// </summary>
    public virtual void DoBuildingPreviewAni(int buildingId) =>
        m_FeedbackAnimator?.Trigger(BuildingAnimationDefine.BUILD_BUILDING_SUCCESS_ANIMATION);
}
