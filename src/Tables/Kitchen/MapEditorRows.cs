/*
 * Describes what stands in a kitchen drawn with the map editor, as GameEditorConfigSet reads it
 * from the files. MapCoord is a point and MapRegion a rectangle. The DoOffset methods move an
 * object in place, while GetCopy and the region's getters make new points that can be changed
 * without touching the row.
 */
namespace Dwellory.Tables;

/// <summary>A thing that stands in a kitchen drawn with the map editor.</summary>
public sealed class Decoration
{
    public int DecorationId { get; set; }
    public List<string> SrcList { get; set; } = [];
    public float CoordX { get; set; }
    public float CoordY { get; set; }
    public int ZOrder { get; set; }
}

/// <summary>A place that gives food, and where it can be tapped.</summary>
public sealed class SupplyArea
{
    public int AreaId { get; set; }
    public string CCBName { get; set; } = "";
    public string AreaName { get; set; } = "";
    public int ZOrder { get; set; }
    public List<MapRegion> ResponseRegions { get; set; } = [];
    public MapCoord AnchorTile { get; set; } = new();
    public MapCoord ProgressTile { get; set; } = new();
}

public sealed class MapCoord
{
    public float CoordX { get; set; }
    public float CoordY { get; set; }

    public void DoOffset(float dx, float dy) => (CoordX, CoordY) = (CoordX + dx, CoordY + dy);

    public MapCoord GetCopy() => new() { CoordX = CoordX, CoordY = CoordY };

    public override string ToString() => $"x:{CoordX} y:{CoordY}";
}

/// <summary>A rectangle between two opposite corners, in any order.</summary>
public sealed class MapRegion
{
    /// <summary>
    /// One corner is (x, y) and the other (x1, y1). Neither has to be the smaller, so the methods
    /// sort them out for each axis.
    /// </summary>
    public float x { get; set; }
    public float y { get; set; }
    public float x1 { get; set; }
    public float y1 { get; set; }

    public MapCoord GetMin() => new() { CoordX = Math.Min(x, x1), CoordY = Math.Min(y, y1) };

    public MapCoord GetMax() => new() { CoordX = Math.Max(x, x1), CoordY = Math.Max(y, y1) };

    public MapCoord GetCenter() => new() { CoordX = (x + x1) / 2, CoordY = (y + y1) / 2 };

    /// <summary>
    /// Never negative: the corners (10, 2) and (4, 8) give 6 by 6.
    /// </summary>
    public MapCoord getSize() => new() { CoordX = Math.Abs(x1 - x), CoordY = Math.Abs(y1 - y) };

    /// <summary>
    /// Both corners move by the same amount, so the size stays.
    /// </summary>
    public void DoOffset(float dx, float dy) => (x, y, x1, y1) = (x + dx, y + dy, x1 + dx, y1 + dy);

    /// <summary>
    /// The edges belong to the rectangle, so one without width still contains the points on its
    /// line.
    /// </summary>
    public bool Contains(float px, float py) =>
        Math.Min(x, x1) <= px && px <= Math.Max(x, x1) && Math.Min(y, y1) <= py && py <= Math.Max(y, y1);
}
