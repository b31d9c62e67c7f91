using System.Numerics;

namespace Dwellory;

/// <summary>Mask, hand and bubbles of a world guide or a lesson. Hole and hand follow their target.</summary>
public sealed class GuideKit : Component
{
    // The hand needs so much room to the right of its target and below it, or it comes from the other side.
    static readonly Vector2 HandRoom = new(110, 130);

    const float RingLight = 16; // the ring shines so far beyond its radius

    GuideNpcSay chef = null!, outer = null!;
    Node? target;
    Vector2 arrowOffset;
    float arrowRadius;
    bool turnsArrow;

    public GuideMask Mask { get; private set; } = null!;
    public GuideArrow Arrow { get; private set; } = null!;

    /// <summary>Where the hole lies and the hand points, as a point of the canvas.</summary>
    public Vector2 Center { get; private set; }

    Vector2 RoomForHand => HandRoom + new Vector2(GuideArrow.BesideTarget * arrowRadius);

    public bool ShowsAnything => Mask.IsShow || Arrow.IsShow || chef.IsShow || outer.IsShow;

    /// <summary><see cref="Center"/> on the screen.</summary>
    public Vector2 ScreenPoint => Node.LocalToScreen(Center);

    public static GuideKit Create(string name, Action<GGTouchMaskEnum, Vector2> onTouch)
    {
        var node = UIRoot.Instance.mGuideRoot.AddChild(name);
        node.WithRect().Stretch();
        var kit = node.Add<GuideKit>();
        node.Add<HiddenWhenCovered>();
        kit.Mask = GuideMask.Create(node);
        kit.Mask.OnTouchMaskEvent = onTouch;
        kit.outer = GuideNpcSay.Create(GuideNpcSay.OuterPath, node);
        kit.chef = GuideNpcSay.Create(GuideNpcSay.ChefPath, node);
        kit.Arrow = GuideArrow.Create(node);
        kit.Hide();
        return kit;
    }

    public GuideNpcSay Bubble(bool isChef) => isChef ? chef : outer;

    /// <summary>Keeps hole and hand on something from now on, and tells where that is. Without a target it is the middle.</summary>
    public Vector2 Follow(Node? node) => (target = node) is null ? Vector2.Zero : Mask.CanvasPointOf(target);

    public void InitMask(bool hasMask, bool hasArrow, Vector2 center, float radius, float gradient, bool isTransparent)
    {
        Center = center;
        Mask.SetCircleVisible(hasArrow);
        if (hasMask)
            Mask.ChangeTarget(center, radius, gradient, isTransparent);
        else
            Mask.Hide();
    }

    public void InitMask(bool hasMask, bool hasArrow, Node around)
    {
        Center = Follow(around);
        Mask.SetCircleVisible(hasArrow);
        if (hasMask)
            Mask.ChangeTarget(around, 0);
        else
            Mask.Hide();
    }

    /// <param name="rotation">Degrees clockwise. With 0 the hand comes from where there is room.</param>
    public void InitArrow(bool hasMask, bool hasArrow, Vector2 center, float radius, int offsetX = 0, int offsetY = 0, int rotation = 0)
    {
        if (!hasArrow)
        {
            Arrow.Hide();
            return;
        }
        (Center, arrowOffset, arrowRadius, turnsArrow) = (center, new(offsetX, offsetY), radius, rotation == 0);
        Arrow.fingerImg.Rotation = -rotation;
        Arrow.PointTo(Vector2.Zero, radius);
        Arrow.SetCircleVisible(!hasMask);
        PlaceArrow();
    }

    /// <summary>Points at the mask's hole.</summary>
    public void InitArrow(bool hasMask, bool hasArrow, int offsetX = 0, int offsetY = 0, int rotation = 0) =>
        InitArrow(hasMask, hasArrow, Mask.worldCenter, Mask.targetRadius, offsetX, offsetY, rotation);

    /// <summary>Shows a step's bubble, or none when it has no words.</summary>
    public void Say(bool isChef, string key, List<int> place, bool animate, bool takesAnyTap)
    {
        Bubble(!isChef).Hide();
        if (key == "" || place is not [var x, var y, ..])
        {
            Bubble(isChef).Hide();
            return;
        }
        Bubble(isChef).NpcSay(key, new Vector2(x, y), animate);
        Bubble(isChef).SetGoOnVisible(takesAnyTap);
    }

    /// <summary>Lets the chef speak in a kitchen, where the bubble finds its own place.</summary>
    /// <param name="things">What stands on the worktop.</param>
    public void SayOnCounter(string key, bool takesAnyTap, IEnumerable<Node> things)
    {
        Say(isChef: true, key, [0, 0], animate: false, takesAnyTap);
        var place = new CounterPlace(chef.Node.WithRect().Size);
        foreach (var thing in things)
            place.Avoid(AreaOf(thing));
        if (Arrow.IsShow)
        {
            place.KeepFree(new Area(Center.X, Center.Y, 0, 0).Grow(arrowRadius + RingLight));
            place.KeepFree(Area.Between(Center, Center + Arrow.Node.Scale * new Vector2(1, -1) * RoomForHand));
        }
        var at = place.Nearest(Center);
        chef.Node.Move(at.X, at.Y);
    }

    Area AreaOf(Node node)
    {
        var area = node.WithRect().Area;
        return Area.Between(PointOf(new(area.X, area.Y)), PointOf(new(area.Right, area.Top)));

        Vector2 PointOf(Vector2 corner) => Node.ScreenToLocal(node.LocalToScreen(corner));
    }

    public void Hide()
    {
        Rest();
        Mask.Hide();
    }

    /// <summary>Between two steps nothing is pointed at, and the screen stays as dim as it was.</summary>
    public void Rest()
    {
        target = null;
        Mask.Filter = null;
        Mask.Close();
        Arrow.Hide();
        chef.Hide();
        outer.Hide();
    }

    protected override void OnLateUpdate(float seconds)
    {
        if (!target.Alive())
            return;
        var point = Mask.CanvasPointOf(target);
        if (point == Center)
            return;
        Center = point;
        Mask.MoveTo(point);
        PlaceArrow();
    }

    void PlaceArrow()
    {
        var at = Center + arrowOffset;
        Arrow.Node.Move(at.X, at.Y);
        var room = RoomForHand;
        Arrow.Node.Scale = !turnsArrow ? Vector2.One : new Vector2(
            at.X + room.X > Screen.Width / 2 ? -1 : 1,
            at.Y - room.Y < -Screen.Height / 2 ? -1 : 1);
    }
}
