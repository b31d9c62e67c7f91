using System.Numerics;

namespace Dwellory;

/// <summary>Objects, pointers and places on the screen.</summary>
public static partial class CommonUtils
{
    /// <summary>Hangs an object under a parent, at the parent's own place with <paramref name="resetState"/>.</summary>
    public static void AddChild(Node? parent, Node? node, bool resetState = false)
    {
        if (parent is null || node is null)
            return;
        node.SetParent(parent, keepWorldPlace: false);
        if (resetState)
            node.Reset();
    }

    public static void SetVisible(Node? node, bool visible)
    {
        node?.Active = visible;
    }

    public static void DestroyAllChildren(Node root) => root.DestroyChildren();

    public static T GetComponent<T>(Node node) where T : Component, new() => node.GetOrAdd<T>();
    public static T MustGetComponent<T>(Node node) where T : Component, new() => node.GetOrAdd<T>();

    public static bool IsTouchUI() => UIRoot.Instance.IsUnderPointer;

    public static Vector2 ScreenToCanvasPos(Node parent, Vector2 screen) => parent.ScreenToLocal(screen);

    public static Vector2 WorldToCanvasPos(Node parent, Vector3 world) =>
        ScreenToCanvasPos(parent, UIRoot.Instance.mUICamera.WorldToScreen(world));

    /// <summary>
    /// How far a scroll view must be moved for a point of a target to stand in its middle: 0 is the target's left edge, 1 its
    /// right one.
    /// </summary>
    public static float CalculateHorizontalNormalizedPosition(ScrollView scroll, Node target, float alignment)
    {
        var area = target.WithRect().Area;
        var point = scroll.Content.WorldToLocal(
            target.LocalToWorld(new Vector2(area.X + alignment * area.Width, area.Y + area.Height / 2)));
        var view = scroll.Node.WithRect().Width;
        var room = scroll.Content.WithRect().Width - view;
        var left = scroll.Content.WithRect().Area.X;
        return room <= 0 ? 0 : Math.Clamp((point.X - left - view / 2) / room, 0, 1);
    }

    public static void HorizontallyAlign(ScrollView scroll, Node target, float alignment) =>
        scroll.NormalizedPosition = scroll.NormalizedPosition with { X = CalculateHorizontalNormalizedPosition(scroll, target, alignment) };

    public static bool IsWideScreenDevice() => DeviceHelper.IsTablet;
    public static bool IsFullScreenIOS() => DeviceHelper.HasNotch;
}
