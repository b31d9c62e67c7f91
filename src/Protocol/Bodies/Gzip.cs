using System.Buffers.Binary;
using System.IO.Compression;

namespace TorvikSDK.Network.API;

/// <summary>Packs and unpacks whole bodies in memory.</summary>
public static class Gzip
{
    public static byte[] Pack(byte[] data)
    {
        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, new ZLibCompressionOptions { CompressionLevel = 6 }))
            gzip.Write(data);
        return packed.ToArray();
    }

    /// <summary>Fails with <see cref="InvalidDataException"/> when the data is damaged or unpacks to more than the limit.</summary>
    public static byte[] Unpack(byte[] data, int limit)
    {
        using var gzip = new GZipStream(new MemoryStream(data), CompressionMode.Decompress);
        using var plain = new MemoryStream();
        var buffer = new byte[81920];
        for (int read; (read = gzip.Read(buffer)) > 0;)
        {
            if (plain.Length + read > limit)
                throw new InvalidDataException($"The body unpacks to more than {limit} bytes.");
            plain.Write(buffer, 0, read);
        }
        // The stream takes a cut end for the end. The last four bytes tell how long the data was.
        if (data.Length < 4 || BinaryPrimitives.ReadUInt32LittleEndian(data.AsSpan(^4..)) != plain.Length)
            throw new InvalidDataException("The packed body is cut off.");
        return plain.ToArray();
    }
}
