using System.Text.Json.Serialization;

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

    public override string ToString() => FormattableString.Invariant($"x:{CoordX} y:{CoordY}");
}

/// <summary>A rectangle between two opposite corners, in any order.</summary>
public sealed class MapRegion
{
    [JsonPropertyName("x")] public float X { get; set; }
    [JsonPropertyName("y")] public float Y { get; set; }
    [JsonPropertyName("x1")] public float X1 { get; set; }
    [JsonPropertyName("y1")] public float Y1 { get; set; }

    public MapCoord GetMin() => new() { CoordX = Math.Min(X, X1), CoordY = Math.Min(Y, Y1) };

    public MapCoord GetMax() => new() { CoordX = Math.Max(X, X1), CoordY = Math.Max(Y, Y1) };

    public MapCoord GetCenter() => new() { CoordX = (X + X1) / 2, CoordY = (Y + Y1) / 2 };

    public MapCoord GetSize() => new() { CoordX = Math.Abs(X1 - X), CoordY = Math.Abs(Y1 - Y) };

    public void DoOffset(float dx, float dy) => (X, Y, X1, Y1) = (X + dx, Y + dy, X1 + dx, Y1 + dy);

    public bool Contains(float x, float y) =>
        Math.Min(X, X1) <= x && x <= Math.Max(X, X1) && Math.Min(Y, Y1) <= y && y <= Math.Max(Y, Y1);
}
