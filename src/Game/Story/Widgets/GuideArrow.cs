using System.Numerics;

namespace Dwellory;

/// <summary>The hand that points at what to tap, with a ring for where no mask draws one.</summary>
public sealed class GuideArrow : FollowTargetBase
{
    public const string Path = "Guide/Prefabs/GuideArrow";

    /// <summary>The fingertip rests this share of the target's radius to the right and down.</summary>
    public const float BesideTarget = 0.4f;

    const float BounceSeconds = 0.6f;
    static readonly Vector2 Bounce = new(30, -50);

    Node hand = null!, circle = null!;
    Vector2 rest;
    Tween? tweener;

    /// <summary>The picture of the hand. It points to the upper left and turns around its fingertip.</summary>
    public Node fingerImg { get; private set; } = null!;

    public bool IsShow => Node.Active;

    /// <summary>Makes a hand. It stands still until <see cref="Show"/>.</summary>
    public static GuideArrow Create(Node parent) => GuideTemplates.Create<GuideArrow>(Path, parent, static arrow => arrow.FindParts());

    void FindParts()
    {
        (hand, circle, fingerImg) = (this.Part("Image"), this.Part("Circle"), this.Part("Image/Finger"));
        circle.Active = false;
        Node.Add<HiddenWhenCovered>();
    }

    public void Show()
    {
        Node.Active = true;
        tweener?.Kill();
        hand.Move(rest.X, rest.Y);
        tweener = hand.MoveTo(rest + Bounce, BounceSeconds).With(Ease.Linear).Loop(yoyo: true).InRealTime();
    }

    public void Hide()
    {
        tweener?.Kill();
        Node.Active = false;
    }

    // A camera that comes near must not blow the hand up.
    protected override void OnLateUpdate(float seconds)
    {
        base.OnLateUpdate(seconds);
        Node.Scale = Vector2.Min(Node.Scale, Vector2.One);
    }

    public void SetCircleVisible(bool visible) => circle.Active = visible;

    public void ResetPosition()
    {
        rest = Vector2.Zero;
        hand.Move(0, 0);
    }

    /// <summary>Points at a round target in the widget's own space.</summary>
    public void PointTo(Vector2 pos, float radius)
    {
        GuideTemplates.PlaceRing(circle, pos, radius);
        rest = pos + new Vector2(BesideTarget, -BesideTarget) * radius;
        Show();
    }

    [NotUsed]
    public void WorldPointTo(Vector3 worldPos, float radius) => PointTo(Node.WorldToLocal(new Vector2(worldPos.X, worldPos.Y)), radius);

    public void FollowTarget(Node target) => FollowTarget(Node, target);
}
