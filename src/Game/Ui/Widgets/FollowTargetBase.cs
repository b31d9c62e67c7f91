using System.Numerics;

namespace Dwellory;

/// <summary>Part of the interface that hovers over something: a bubble over a building, the hand that points at a button.</summary>
public class FollowTargetBase : Component
{
    Node? m_SelfTransform;
    Node? m_TargetTransform;

    protected float _baseScale { get; set; } = 1;

    /// <summary>How far beside a thing on the map, in world units.</summary>
    protected Vector3 _diff { get; set; }

    public virtual void FollowTarget(Node self, Node target) => (m_SelfTransform, m_TargetTransform) = (self, target);

    /// <summary>The building point to which the piece belongs, if any.</summary>
    public virtual DecorationBuildingPoint? GetBuildingPoint() => null;

    protected override void OnLateUpdate(float seconds)
    {
        if (!m_TargetTransform.Alive() || !m_SelfTransform.Alive())
            return;
        if (m_TargetTransform.Rect is not null)
        {
            m_SelfTransform.WorldPosition = m_TargetTransform.WorldPosition;
            return;
        }
        var screen = SceneRoot.Instance.mSceneCamera.WorldToScreen(m_TargetTransform.WorldPosition + _diff);
        m_SelfTransform.WorldPosition = new Vector3(UIRoot.Instance.mUICamera.ScreenToWorld(screen), m_SelfTransform.WorldZ);
        // It grows and shrinks with the map.
        Node.SetScale(_baseScale / (GameMain.App?.DecorationMgr?.CurrentWorld?.PinchMap?.CurrentCameraScale ?? 1));
    }
}

/// <summary>Keeps its object where another one is.</summary>
[NotUsed]
public sealed class PositionFollower : Component
{
    public Node? reference { get; set; }

    protected override void OnUpdate(float seconds)
    {
        if (reference.Alive())
            Node.WorldPosition = reference.WorldPosition;
    }
}
