using System.Numerics;

namespace Dwellory.Engine;

/// <summary>
/// A sprite atlas as the content build writes it (ending ".atlas"). Each sprite is packed alone, so only those that show take
/// memory.
/// </summary>
public sealed record AtlasFile(IReadOnlyList<AtlasSprite> Sprites)
{
    /// <summary>Raised when the layout of the file changes; the content build then makes all atlases anew.</summary>
    public const int Format = 2;

    public static AtlasFile Read(Stream stream)
    {
        using var reader = new BinaryReader(stream);
        if (reader.ReadInt32() != Format)
            throw new InvalidDataException("The atlas was built for another version of the engine. Build the content again.");
        var sprites = new List<AtlasSprite>();
        for (var left = reader.ReadInt32(); left > 0; left--)
            sprites.Add(AtlasSprite.Read(reader));
        return new AtlasFile(sprites);
    }

    public byte[] ToBytes()
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write(Format);
        writer.Write(Sprites.Count);
        foreach (var sprite in Sprites)
            sprite.Write(writer);
        return file.ToArray();
    }
}

/// <summary>A sprite of an atlas. Its empty borders were cut off; y counts down from the upper left corner of the whole picture.</summary>
/// <param name="Size">The whole picture in interface units.</param>
/// <param name="Anchor">The point that is placed (a foot, a joint), in interface units.</param>
/// <param name="Slices">Borders that keep their size when the picture is stretched; all 0 for an ordinary sprite.</param>
/// <param name="PixelSize">The whole picture in pixels.</param>
/// <param name="Offset">Where the visible piece lies in it, in pixels.</param>
public sealed record AtlasSprite(
    string Name, Vector2 Size, Vector2 Anchor, Insets Slices, Vector2 PixelSize, Vector2 Offset, PackedPixels Visible)
{
    internal static AtlasSprite Read(BinaryReader reader)
    {
        return new AtlasSprite(reader.ReadString(), Pair(), Pair(), Slices(), Pair(), Pair(), PackedPixels.Read(reader));

        Vector2 Pair() => new(reader.ReadSingle(), reader.ReadSingle());
        Insets Slices() => new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
    }

    internal void Write(BinaryWriter writer)
    {
        writer.Write(Name);
        foreach (var pair in (ReadOnlySpan<Vector2>)[Size, Anchor, new(Slices.Left, Slices.Top), new(Slices.Right, Slices.Bottom),
            PixelSize, Offset])
        {
            writer.Write(pair.X);
            writer.Write(pair.Y);
        }
        Visible.Write(writer);
    }
}
