using System.Buffers.Binary;

namespace Dwellory.Engine;

/// <summary>A sound effect or a piece of music: an Ogg Vorbis file in memory, unpacked on another thread while it plays.</summary>
public sealed class Sound
{
    internal readonly byte[] Ogg;

    /// <summary>All samples of a short sound, once it was heard.</summary>
    internal float[]? Unpacked;

    /// <exception cref="InvalidDataException">The bytes are no Ogg Vorbis file.</exception>
    public Sound(string name, byte[] ogg)
    {
        Name = name;
        Ogg = ogg;
        (Seconds, Channels, Rate) = ReadHeader(ogg)
            ?? throw new InvalidDataException($"The sound '{name}' is not an Ogg Vorbis file. Build the content again.");
    }

    public string Name { get; }

    public double Seconds { get; }

    internal int Channels { get; }

    /// <summary>Samples of a channel in a second.</summary>
    internal int Rate { get; }

    /// <summary>Starts to play the sound; each call is a voice of its own.</summary>
    /// <param name="from">Seconds of a long sound that are left out.</param>
    public Voice Play(float volume = 1, bool loop = false, float pitch = 1, double from = 0) => new(this, volume, loop, pitch, from);

    /// <summary>The first page tells channels and rate, the last one how many samples there are.</summary>
    static (double Seconds, int Channels, int Rate)? ReadHeader(ReadOnlySpan<byte> ogg)
    {
        const int channelsAt = 39, rateAt = 40, countAt = 6;
        var last = ogg.LastIndexOf("OggS"u8);
        if (!ogg.StartsWith("OggS"u8) || ogg.Length < last + countAt + 8 || ogg.Length < rateAt + 4 || !ogg[29..].StartsWith("vorbis"u8))
            return null;
        var channels = ogg[channelsAt];
        var rate = BinaryPrimitives.ReadInt32LittleEndian(ogg[rateAt..]);
        var count = BinaryPrimitives.ReadInt64LittleEndian(ogg[(last + countAt)..]);
        return channels > 0 && rate > 0 && count >= 0 ? ((double)count / rate, channels, rate) : null;
    }
}
