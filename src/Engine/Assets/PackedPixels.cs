/*
 * Turns a piece of a bitmap into Brotli-compressed row differences and back into an image. Pack
 * cuts out the piece, subtracts rows and compresses; Unpack decompresses into pixel memory and
 * sums the rows up again through Add. Write and Read carry the record through a binary stream and
 * must keep the same order: width, height, packed length, bytes.
 */
using System.IO.Compression;
using System.Numerics;
using SkiaSharp;

namespace Dwellory.Engine;

/// <summary>
/// A picture of premultiplied BGRA, packed without loss: each row as its difference to the one above, which leaves
/// little of soft shapes. It unpacks several times faster than PNG.
/// </summary>
public sealed record PackedPixels(int Width, int Height, byte[] Packed)
{
    const int Quality = 4, Window = 20;

    public static PackedPixels Pack(SKBitmap picture, SKRectI piece)
    {
        var stride = piece.Width * 4;
        var rows = new byte[stride * piece.Height];
        var all = picture.GetPixelSpan();
        for (var y = 0; y < piece.Height; y++)
            all.Slice((piece.Top + y) * picture.RowBytes + piece.Left * 4, stride).CopyTo(rows.AsSpan(y * stride));
        // Runs from the end so that the row above still holds its true pixels when it is
        // subtracted. Bytes wrap round: 3 below 250 is kept as 9, and 9 + 250 gives 3 again.
        for (var at = rows.Length - 1; at >= stride; at--)
            rows[at] -= rows[at - stride];
        var packed = new byte[BrotliEncoder.GetMaxCompressedLength(rows.Length)];
        BrotliEncoder.TryCompress(rows, packed, out var length, Quality, Window);
        return new PackedPixels(piece.Width, piece.Height, packed[..length]);
    }

    /// <exception cref="InvalidDataException">The bytes are damaged.</exception>
    public unsafe SKImage Unpack()
    {
        var info = new SKImageInfo(Width, Height, SKColorType.Bgra8888, SKAlphaType.Premul);
        using var memory = PixelMemory.Take(info.BytesSize);
        var rows = new Span<byte>((void*)memory.Data, info.BytesSize);
        // A shorter result would leave rows unfilled, so the length must match too.
        if (!BrotliDecoder.TryDecompress(Packed, rows, out var length) || length != rows.Length)
            throw new InvalidDataException("A sprite of the atlas is damaged. Build the content again.");
        // Goes from the top down, since each row needs the one above already restored.
        for (var at = info.RowBytes; at < rows.Length; at += info.RowBytes)
            Add(rows.Slice(at, info.RowBytes), rows.Slice(at - info.RowBytes, info.RowBytes));
        return SKImage.FromPixels(info, memory, info.RowBytes);
    }

    static void Add(Span<byte> row, ReadOnlySpan<byte> above)
    {
        var x = 0;
        for (; x <= row.Length - Vector<byte>.Count; x += Vector<byte>.Count)
            (new Vector<byte>(row[x..]) + new Vector<byte>(above[x..])).CopyTo(row[x..]);
        // Takes the bytes that fill no whole vector: of 100 with 32-byte vectors, the last 4.
        for (; x < row.Length; x++)
            row[x] += above[x];
    }

    internal static PackedPixels Read(BinaryReader reader)
    {
        var (width, height, length) = (reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32());
        var packed = reader.ReadBytes(length);
        // ReadBytes returns fewer bytes when the stream ends early, which the length comparison
        // catches.
        return width > 0 && height > 0 && packed.Length == length
            ? new PackedPixels(width, height, packed)
            : throw new InvalidDataException("The atlas is damaged. Build the content again.");
    }

    internal void Write(BinaryWriter writer)
    {
        writer.Write(Width);
        writer.Write(Height);
        writer.Write(Packed.Length);
        writer.Write(Packed);
    }
}
