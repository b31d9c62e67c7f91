using System.Numerics;

namespace Dwellory.Engine;

/// <summary>A picture in an atlas.</summary>
public sealed class Sprite
{
    public string Name { get; init; } = "";

    /// <summary>Full size in interface units, empty borders included.</summary>
    public Vector2 Size { get; init; }

    /// <summary>The point that lies on the object's origin, as a share of the size from the lower left corner.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f, 0.5f);
}

public sealed class SpriteAtlas
{
    public Sprite? Find(string name) => null;
}
