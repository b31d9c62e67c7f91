/*
 * Shortcuts for scene nodes: hanging them under a parent, fetching components, converting
 * positions and scrolling to a target. The work itself is done by the node, the scroll view, the
 * UI root or the device helper that each method calls.
 */
using System.Numerics;

namespace Dwellory;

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

    public static void SetVisible(Node? node, bool visible) => node?.Active = visible;

    public static void DestroyAllChildren(Node root) => root.DestroyChildren();

    /// <summary>
    /// Adds the component when the node has none, so a mere lookup can change the node.
    /// </summary>
    public static T GetComponent<T>(Node node) where T : Component, new() => node.GetOrAdd<T>();
    public static T MustGetComponent<T>(Node node) where T : Component, new() => node.GetOrAdd<T>();

    public static bool IsTouchUI() => UIRoot.Instance.IsUnderPointer;

    public static Vector2 ScreenToCanvasPos(Node parent, Vector2 screen) => parent.ScreenToLocal(screen);

    /// <summary>
    /// Goes through screen space: the UI camera projects the point, then the parent turns it into
    /// its own coordinates.
    /// </summary>
    public static Vector2 WorldToCanvasPos(Node parent, Vector3 world) =>
        ScreenToCanvasPos(parent, UIRoot.Instance.mUICamera.WorldToScreen(world));

    public static float CalculateHorizontalNormalizedPosition(ScrollView scroll, Node target, float alignment) =>
        scroll.PlaceOf(target, alignment);

    /// <summary>
    /// Replaces X alone and keeps the vertical position.
    /// </summary>
    public static void HorizontallyAlign(ScrollView scroll, Node target, float alignment) =>
        scroll.NormalizedPosition = scroll.NormalizedPosition with { X = scroll.PlaceOf(target, alignment) };

    public static bool IsWideScreenDevice() => DeviceHelper.IsTablet;
    public static bool IsFullScreenIOS() => DeviceHelper.HasNotch;
}
