using System.Numerics;

namespace Dwellory;

/// <summary>A small explanation beside what was tapped. The next tap elsewhere closes it and still does what it was meant for.</summary>
public abstract class TipBubble : UIWindow
{
    const float Margin = 16;

    /// <summary>Where windows have their titles: a bubble that would reach up there hangs below what was tapped.</summary>
    const float TitleHeight = 96;

    Node place = null!;
    Node bubble = null!;
    Vector2 rest;
    Node? target;

    /// <summary>It goes with what it explains.</summary>
    protected override bool IsDue => target is null || target.Alive() && target.ActiveInTree;

    /// <param name="place">What is moved to the button.</param>
    /// <param name="bubble">What is seen of the bubble: only this takes taps.</param>
    protected void Bind(Node place, Node bubble)
    {
        (this.place, this.bubble, rest) = (place, bubble, bubble.WithRect().AnchoredPosition);
        Node.GetOrAdd<TouchArea>().Filter = IsRaycastLocationValid;
        Pointer.Pressing += CloseOnTapElsewhere;
        WhenGone(() => Pointer.Pressing -= CloseOnTapElsewhere);
    }

    /// <summary>Whether a touch at a point of the screen is for the bubble.</summary>
    public bool IsRaycastLocationValid(Vector2 screen) => bubble.WithRect().Area.Contains(bubble.ScreenToLocal(screen));

    void CloseOnTapElsewhere(TouchArea? pressed)
    {
        if (IsWindowOpened && pressed?.Node != Node)
            Run(CloseAfterFrame);
    }

    async Task CloseAfterFrame()
    {
        await Wait.EndOfFrame;
        CloseWindowWithinUIMgr(false);
    }

    /// <summary>Puts the bubble at the middle of an object, moved by some of that object's own units.</summary>
    protected void PlaceAt(Node target, float offsetX, float offsetY) =>
        PlaceAt(target.LocalToWorld((target.Rect?.Area.Center ?? default) + new Vector2(offsetX, offsetY)), target);

    protected void PlaceAt(Vector2 world, Node? target = null)
    {
        this.target = target;
        // The tap that opened the bubble anew has asked to close it just before.
        EndFlows();
        place.PlaceAt(world);
        KeepOnScreen();
        Tween.KillAll(place);
        place.SetScale(0.6f);
        place.ScaleTo(1, 0.16f).With(Ease.BackOut).InRealTime();
    }

    /// <summary>Where the bubble may lie: within the panel of what was tapped if it fits there, since somebody may stand beside it.</summary>
    Area Frame(float width)
    {
        var screen = UIRoot.Instance.mRoot;
        var whole = screen.WithRect().Area;
        for (var node = target?.Parent; node is not null; node = node.Parent)
            if (node.Get<Panel>() is not null && node.WithRect().Area is var panel && panel.Width >= width)
            {
                var (left, right) = (
                    screen.WorldToLocal(node.LocalToWorld(new(panel.X, panel.Y))).X, screen.WorldToLocal(node.LocalToWorld(new(panel.Right, panel.Y))).X);
                return whole with { X = left, Width = right - left };
            }
        return whole;
    }

    void KeepOnScreen()
    {
        place.SetScale(1);
        var rect = bubble.WithRect();
        rect.AnchoredPosition = rest;
        Node.LayoutNow();
        var screen = UIRoot.Instance.mRoot;
        var room = Frame(rect.Size.X + 2 * Margin).Grow(-Margin);
        var corner = screen.WorldToLocal(bubble.LocalToWorld(new Vector2(rect.Area.X, rect.Area.Y)));
        var isBelow = corner.Y + rect.Size.Y > room.Top - TitleHeight;
        var down = isBelow ? new Vector2(0, -rect.Size.Y - 2 * rest.Y) : default;
        corner += down;
        var shift = Vector2.Max(Vector2.Min(corner, new Vector2(room.Right, room.Top) - rect.Size), new Vector2(room.X, room.Y)) - corner;
        rect.AnchoredPosition = rest + shift + down;
        if (bubble.Find("Tail") is not { } tail)
            return;
        var across = 2 * (rect.Area.Center.Y - tail.Position.Y);
        tail.Pose = tail.Pose with { Shift = new Vector2(-shift.X, isBelow ? across : 0), Scale = new Vector2(1, isBelow ? -1 : 1) };
    }
}
