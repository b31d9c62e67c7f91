using System.Numerics;

namespace Quenlo;

public enum ScrollType { Vertical, Horizontal }
public enum VerticalType { TopToBottom, BottomToTop }
public enum HorizontalType { LeftToRight, RigthToLeft }

/// <summary>
/// Shows a long list with few objects: what scrolls out at one end comes in at the other with a new content. It stands on
/// a scroll view.
/// </summary>
public class ReuseScrollView : Component
{
    readonly List<Node> items = [];
    ScrollView scroll = null!;

    public Template? itemTemplate { get; set; }
    public ScrollType type { get; set; }
    public VerticalType verticalType { get; set; }
    public HorizontalType horizontalType { get; set; }

    /// <summary>From one item to the next.</summary>
    public float itemSize { get; set; } = 100;

    /// <summary>How many objects there are; a few more than fit into view.</summary>
    public int itemGenerate { get; set; } = 10;

    public int totalNumberItem { get; set; } = 100;

    bool IsVertical => type == ScrollType.Vertical;

    /// <summary>The list begins at the upper or right end of its content.</summary>
    bool BeginsHigh => IsVertical ? verticalType == VerticalType.TopToBottom : horizontalType == HorizontalType.RigthToLeft;

    protected override void OnCreated()
    {
        scroll = Node.GetOrAdd<ScrollView>();
        scroll.OnChanged(this, OnScrollChange);
    }

    // Whoever adds the list gives it its template afterwards.
    protected override void OnStarted()
    {
        if (itemTemplate is not null && items.Count == 0)
            Setup();
    }

    public void Setup(int numberItem)
    {
        totalNumberItem = Math.Max(0, numberItem);
        Setup();
    }

    /// <summary>Builds the list for its number of items, or draws all of them anew.</summary>
    public void Setup()
    {
        if (itemTemplate is null)
        {
            Log.Warn($"The list '{Node}' has no template for its items.");
            return;
        }
        (scroll.Horizontal, scroll.Vertical) = (!IsVertical, IsVertical);
        HangAtBeginning(scroll.Content);
        var length = MathF.Truncate(itemSize * totalNumberItem);
        if (IsVertical)
            scroll.Content.WithRect().SetHeight(length);
        else
            scroll.Content.WithRect().SetWidth(length);
        while (items.Count < Math.Min(itemGenerate, totalNumberItem))
        {
            items.Add(itemTemplate.Create(scroll.Content));
            HangAtBeginning(items[^1]);
        }
        foreach (var item in items)
            item.Name = "";
        InternalReload();
    }

    [NotUsed] public float GetContentSize() => scroll.Content.WithRect().GetHeight();

    /// <summary>The first item in view.</summary>
    public int GetCurrentIndex()
    {
        var at = scroll.NormalizedPosition;
        var room = scroll.Content.WithRect().Size - scroll.Node.WithRect().Size;
        var (share, length) = IsVertical ? (at.Y, room.Y) : (at.X, room.X);
        return Math.Clamp((int)((BeginsHigh ? 1 - share : share) * Math.Max(0, length) / itemSize), 0, Math.Max(0, totalNumberItem - 1));
    }

    public void OnScrollChange(Vector2 position) => InternalReload();

    public void InternalReload() => FixFastReload(GetCurrentIndex());

    /// <summary>Shows the items from an index on, and tells whether any had to be drawn anew.</summary>
    public bool FixFastReload(int index)
    {
        var hasReloaded = false;
        var first = Math.Min(index, Math.Max(0, totalNumberItem - items.Count));
        for (var i = first; i < first + items.Count; i++)
        {
            // Each object shows every so manieth item, so that those that stay in view are left alone.
            var item = items[i % items.Count];
            item.Active = i < totalNumberItem;
            if (!item.Active || item.Name == NameOf(i))
                continue;
            Reload(item, i);
            hasReloaded = true;
        }
        return hasReloaded;
    }

    /// <summary>Where an item begins, seen from the list's beginning; across the list it stays where it is.</summary>
    public Vector3 GetLocationAppear(Vector3 initVec, int location)
    {
        var along = (BeginsHigh ? -itemSize : itemSize) * location;
        return IsVertical ? initVec with { Y = along } : initVec with { X = along };
    }

    /// <summary>Puts an object at an item's place and lets it show that item.</summary>
    public virtual void Reload(Node item, int indexReload)
    {
        item.Name = NameOf(indexReload);
        item.Position = GetLocationAppear(item.Position, Math.Max(0, indexReload));
        item.Get<ReuseItemBase>()?.Reload(this, indexReload);
    }

    // Content and items are held at the end where the list begins, so that all places are counted from there.
    void HangAtBeginning(Node node)
    {
        var rect = node.WithRect();
        rect.Pivot = Beginning(rect.Pivot);
        rect.AnchorMin = Beginning(rect.AnchorMin);
        rect.AnchorMax = Beginning(rect.AnchorMax);

        Vector2 Beginning(Vector2 point)
        {
            var end = BeginsHigh ? 1 : 0;
            return IsVertical ? point with { Y = end } : point with { X = end };
        }
    }

    static string NameOf(int index) => "item_" + index;
}

/// <summary>Draws one item of a <see cref="ReuseScrollView"/>.</summary>
public class ReuseItemBase : Component
{
    public ReuseScrollView? scrollview { get; private set; }
    public int Index { get; private set; } = int.MinValue;

    [NotUsed] public ReuseScrollView? GetInfinityScrollView() => scrollview;

    public virtual void Reload(ReuseScrollView sv, int index) => (scrollview, Index) = (sv, index);

    /// <summary>Draws the same item anew.</summary>
    [NotUsed] public virtual void SelfReload() { }
}

/// <summary>Sizes of a rectangle whose pivot stays where it is.</summary>
public static class RectExtensions
{
    [NotUsed] public static float GetHeight(this Rect rect) => rect.Height;
    public static void SetHeight(this Rect rect, float height) => rect.Height = height;
    public static void SetWidth(this Rect rect, float width) => rect.Width = width;
    [NotUsed] public static void SetSizeDelta(this Rect rect, Vector2 newSize) => rect.Size = newSize;
}
