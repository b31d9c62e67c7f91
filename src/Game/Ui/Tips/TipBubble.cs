using System.Numerics;

namespace Dwellory;

/// <summary>A small explanation beside what was tapped. The next tap elsewhere closes it and still does what it was meant for.</summary>
public abstract class TipBubble : UIWindow
{
    Node area = null!;
    bool isClosing;

    /// <summary>Makes the window feel taps only on the bubble itself.</summary>
    protected void CloseOnTapOutside(Node bubble)
    {
        area = bubble;
        Node.GetOrAdd<TouchArea>().Filter = IsRaycastLocationValid;
    }

    /// <summary>Whether a touch at a point of the screen is for the bubble.</summary>
    public bool IsRaycastLocationValid(Vector2 screen)
    {
        var isInside = area.WithRect().Area.Contains(CommonUtils.ScreenToCanvasPos(area, screen));
        if (!isInside && Pointer.WentDown && !isClosing)
        {
            isClosing = true;
            Run(CloseAfterFrame);
        }
        return isInside;
    }

    async Task CloseAfterFrame()
    {
        await Wait.EndOfFrame;
        CloseWindowWithinUIMgr(false);
    }

    protected override void OnOpenWindow(object[] objs) => isClosing = false;

    /// <summary>Puts the bubble at an object's place, moved by some of that object's own units.</summary>
    protected static void PlaceAt(Node bubble, Node target, float offsetX, float offsetY)
    {
        bubble.WorldPosition = new Vector3(target.LocalToWorld(new Vector2(offsetX, offsetY)), bubble.WorldZ);
        bubble.SetScale(0.6f);
        bubble.ScaleTo(1, 0.16f);
    }
}
