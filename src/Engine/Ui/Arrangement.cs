using System.Numerics;

namespace Dwellory.Engine;

/// <summary>
/// Puts the visible children of an object side by side. A child that is stretched between its anchors is a background
/// and keeps its place.
/// </summary>
public abstract class Arrangement : Layout, IMeasured
{
    readonly List<Rect> members = [];
    readonly List<Node> nodes = [];
    Insets padding;
    float gap;
    Vector2 align = new(0.5f, 0.5f);

    public float Gap { get => gap; set { gap = value; Layouts.Ask(this); } }
    public Insets Padding { get => padding; set { padding = value; Layouts.Ask(this); } }

    /// <summary>Where the children stand when there is room to spare, as shares from the lower left.</summary>
    public Vector2 Align { get => align; set { align = value; Layouts.Ask(this); } }

    /// <summary>The size that the children take, padding included.</summary>
    public Vector2 Measure(float width)
    {
        Collect();
        return MeasureInner() + new Vector2(padding.Left + padding.Right, padding.Top + padding.Bottom);
    }

    protected override void Arrange()
    {
        Collect();
        var area = Node.WithRect().Area;
        ArrangeIn(new Area(
            area.X + padding.Left, area.Y + padding.Bottom,
            area.Width - padding.Left - padding.Right, area.Height - padding.Top - padding.Bottom));
    }

    private protected IReadOnlyList<Rect> Members => members;

    private protected abstract Vector2 MeasureInner();
    private protected abstract void ArrangeIn(Area room);

    /// <summary>Sets a child's rectangle by its upper left corner.</summary>
    private protected void Put(int index, float left, float top)
    {
        var rect = members[index];
        nodes[index].Position = new Vector3(
            left + rect.Width * rect.Pivot.X, top - rect.Height * (1 - rect.Pivot.Y), nodes[index].Position.Z);
    }

    void Collect()
    {
        members.Clear();
        nodes.Clear();
        foreach (var child in Node.Children)
            // An empty row or column inside another one takes no gap either.
            if (child is { Active: true, IsDestroyed: false, Rect: { } rect } && rect.AnchorMin == rect.AnchorMax
                && !(rect.Size == Vector2.Zero && child.Get<Arrangement>() is not null))
            {
                members.Add(rect);
                nodes.Add(child);
            }
    }
}

/// <summary>Children from left to right.</summary>
public sealed class Row : Arrangement
{
    private protected override Vector2 MeasureInner()
    {
        var size = new Vector2(Gap * Math.Max(0, Members.Count - 1), 0);
        foreach (var member in Members)
            size = new Vector2(size.X + member.Width, Math.Max(size.Y, member.Height));
        return size;
    }

    private protected override void ArrangeIn(Area room)
    {
        var x = room.X + (room.Width - MeasureInner().X) * Align.X;
        for (var i = 0; i < Members.Count; i++)
        {
            Put(i, x, room.Top - (room.Height - Members[i].Height) * (1 - Align.Y));
            x += Members[i].Width + Gap;
        }
    }
}

/// <summary>Children from top to bottom.</summary>
public sealed class Column : Arrangement
{
    public Column() => Align = new Vector2(0.5f, 1);

    private protected override Vector2 MeasureInner()
    {
        var size = new Vector2(0, Gap * Math.Max(0, Members.Count - 1));
        foreach (var member in Members)
            size = new Vector2(Math.Max(size.X, member.Width), size.Y + member.Height);
        return size;
    }

    private protected override void ArrangeIn(Area room)
    {
        var y = room.Top - (room.Height - MeasureInner().Y) * (1 - Align.Y);
        for (var i = 0; i < Members.Count; i++)
        {
            Put(i, room.X + (room.Width - Members[i].Width) * Align.X, y);
            y -= Members[i].Height + Gap;
        }
    }
}

/// <summary>Children in rows of equal cells, from the upper left on.</summary>
public sealed class Grid : Arrangement
{
    int columns = 1;

    public int Columns { get => columns; set { columns = Math.Max(1, value); Layouts.Ask(this); } }

    Vector2 Cell
    {
        get
        {
            var cell = Vector2.Zero;
            foreach (var member in Members)
                cell = Vector2.Max(cell, member.Size);
            return cell;
        }
    }

    private protected override Vector2 MeasureInner()
    {
        var (across, down) = (Math.Min(columns, Members.Count), (Members.Count + columns - 1) / columns);
        return new Vector2(across, down) * Cell + new Vector2(Math.Max(0, across - 1), Math.Max(0, down - 1)) * Gap;
    }

    private protected override void ArrangeIn(Area room)
    {
        var (cell, size) = (Cell, MeasureInner());
        var left = room.X + (room.Width - size.X) * Align.X;
        var top = room.Top - (room.Height - size.Y) * (1 - Align.Y);
        for (var i = 0; i < Members.Count; i++)
        {
            var inset = (cell - Members[i].Size) / 2;
            Put(i, left + i % columns * (cell.X + Gap) + inset.X, top - i / columns * (cell.Y + Gap) - inset.Y);
        }
    }
}
