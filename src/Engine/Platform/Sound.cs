using System.Buffers.Binary;

namespace Dwellory.Engine;

/// <summary>A sound effect or a piece of music: an Ogg Vorbis file in memory, unpacked on another thread while it plays.</summary>
public sealed class Sound
{
    internal readonly byte[] Ogg;

    /// <exception cref="InvalidDataException">The bytes are no Ogg Vorbis file.</exception>
    public Sound(string name, byte[] ogg)
    {
        Name = name;
        Ogg = ogg;
        Seconds = ReadLength(ogg) ?? throw new InvalidDataException($"The sound '{name}' is not an Ogg Vorbis file. Build the content again.");
    }

    public string Name { get; }

    public double Seconds { get; }

    /// <summary>Starts to play the sound; each call is a voice of its own.</summary>
    public Voice Play(float volume = 1, bool loop = false, float pitch = 1) => new(this, volume, loop, pitch);

    /// <summary>The last page tells how many samples there are, the first how many make a second.</summary>
    static double? ReadLength(ReadOnlySpan<byte> ogg)
    {
        const int rateAt = 40, countAt = 6;
        var last = ogg.LastIndexOf("OggS"u8);
        if (!ogg.StartsWith("OggS"u8) || ogg.Length < last + countAt + 8 || ogg.Length < rateAt + 4 || !ogg[29..].StartsWith("vorbis"u8))
            return null;
        var count = BinaryPrimitives.ReadInt64LittleEndian(ogg[(last + countAt)..]);
        var rate = BinaryPrimitives.ReadInt32LittleEndian(ogg[rateAt..]);
        return rate > 0 && count >= 0 ? (double)count / rate : null;
    }
}
