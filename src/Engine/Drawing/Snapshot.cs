namespace Dwellory.Engine;

/// <summary>A picture of the stage or of one object, taken without a window.</summary>
public sealed class Snapshot
{
    /// <summary>The whole screen as a player would see it.</summary>
    /// <param name="scale">Pixels in one interface unit.</param>
    public static Snapshot OfStage(float scale = 1) => throw new NotImplementedException();

    /// <summary>One object with all that stands in it, as large as its rectangle.</summary>
    public static Snapshot Of(Node node, float scale = 1) => throw new NotImplementedException();

    public byte[] ToPng() => throw new NotImplementedException();

    /// <param name="quality">From 1 to 100.</param>
    public byte[] ToJpeg(int quality) => throw new NotImplementedException();

    public Sprite ToSprite() => throw new NotImplementedException();
}
