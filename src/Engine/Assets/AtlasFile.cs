using K4os.Compression.LZ4;

namespace Dwellory.Engine;

/// <summary>A sprite atlas as the content build writes it (ending ".atlas"): pages of pixels and the sprites on them.</summary>
/// <param name="Scale">Pixels in one interface unit. All other figures of the file are pixels.</param>
public sealed record AtlasFile(float Scale, IReadOnlyList<AtlasPage> Pages, IReadOnlyList<AtlasSprite> Sprites)
{
    /// <summary>Raised when the layout of the file changes; the content build then makes all atlases anew.</summary>
    public const int Format = 1;

    public static AtlasFile Read(Stream stream)
    {
        using var reader = new BinaryReader(stream);
        if (reader.ReadInt32() != Format)
            throw new InvalidDataException("The atlas was built for another version of the engine. Build the content again.");
        var scale = reader.ReadSingle();
        var pages = new AtlasPage[reader.ReadInt32()];
        for (var i = 0; i < pages.Length; i++)
            pages[i] = AtlasPage.Read(reader);
        var sprites = new AtlasSprite[reader.ReadInt32()];
        for (var i = 0; i < sprites.Length; i++)
            sprites[i] = AtlasSprite.Read(reader);
        return new AtlasFile(scale, pages, sprites);
    }

    public void Write(Stream stream)
    {
        using var writer = new BinaryWriter(stream);
        writer.Write(Format);
        writer.Write(Scale);
        writer.Write(Pages.Count);
        foreach (var page in Pages)
            page.Write(writer);
        writer.Write(Sprites.Count);
        foreach (var sprite in Sprites)
            sprite.Write(writer);
    }
}

/// <summary>One picture with many sprites. Packed with LZ4, which unpacks ten times faster than PNG decodes.</summary>
public sealed record AtlasPage(int Width, int Height, byte[] Packed)
{
    /// <summary>Bytes of the unpacked page: 32-bit BGRA, premultiplied, rows without gaps.</summary>
    public int Size => Width * Height * 4;

    public static AtlasPage Pack(int width, int height, ReadOnlySpan<byte> pixels)
    {
        var packed = new byte[LZ4Codec.MaximumOutputSize(pixels.Length)];
        var length = LZ4Codec.Encode(pixels, packed, LZ4Level.L09_HC);
        return new AtlasPage(width, height, packed[..length]);
    }

    public void Unpack(Span<byte> pixels)
    {
        if (LZ4Codec.Decode(Packed, pixels) != Size)
            throw new InvalidDataException("A page of the atlas is damaged. Build the content again.");
    }

    internal static AtlasPage Read(BinaryReader reader) =>
        new(reader.ReadInt32(), reader.ReadInt32(), reader.ReadBytes(reader.ReadInt32()));

    internal void Write(BinaryWriter writer)
    {
        writer.Write(Width);
        writer.Write(Height);
        writer.Write(Packed.Length);
        writer.Write(Packed);
    }
}

/// <summary>Where a sprite lies on its page, and where that piece lies in the whole picture, whose empty borders were cut off.</summary>
/// <param name="Page">Index of the page.</param>
/// <param name="X">Left edge on the page; y counts down from the top here.</param>
/// <param name="OffsetX">Left edge of the piece in the whole picture.</param>
/// <param name="FullWidth">Width of the whole picture.</param>
/// <param name="AnchorX">The point that is placed (a foot, a joint), from the upper left corner of the whole picture.</param>
/// <param name="Slices">Borders that keep their size when the picture is stretched; all 0 for an ordinary sprite.</param>
public sealed record AtlasSprite(
    string Name, int Page, int X, int Y, int Width, int Height,
    int OffsetX, int OffsetY, int FullWidth, int FullHeight,
    float AnchorX, float AnchorY, AtlasInsets Slices)
{
    internal static AtlasSprite Read(BinaryReader reader) => new(
        reader.ReadString(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(),
        reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(),
        reader.ReadSingle(), reader.ReadSingle(),
        new AtlasInsets(reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32()));

    internal void Write(BinaryWriter writer)
    {
        writer.Write(Name);
        foreach (var figure in (ReadOnlySpan<int>)[Page, X, Y, Width, Height, OffsetX, OffsetY, FullWidth, FullHeight])
            writer.Write(figure);
        writer.Write(AnchorX);
        writer.Write(AnchorY);
        foreach (var inset in (ReadOnlySpan<int>)[Slices.Left, Slices.Top, Slices.Right, Slices.Bottom])
            writer.Write(inset);
    }
}

public readonly record struct AtlasInsets(int Left, int Top, int Right, int Bottom);
