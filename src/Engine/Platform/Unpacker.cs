using NVorbis;

namespace Dwellory.Engine;

/// <summary>Gives the samples of a sound piece by piece. Short sounds come often: they are unpacked once and kept.</summary>
sealed class Unpacker(Sound sound)
{
    const double LongestKept = 5;

    readonly float[] piece = sound.Seconds > LongestKept ? new float[sound.Rate * sound.Channels / 10] : [];
    VorbisReader? reader;
    bool isThrough;

    public Sound Sound => sound;

    /// <summary>The next samples; none once at the end, after which the sound begins again.</summary>
    public ReadOnlySpan<float> Next()
    {
        if (piece.Length == 0)
            return (isThrough = !isThrough) ? sound.Unpacked ??= UnpackAll() : [];
        reader ??= Open();
        var count = reader.ReadSamples(piece, 0, piece.Length);
        if (count == 0)
            reader = null;
        return piece.AsSpan(0, count);
    }

    float[] UnpackAll()
    {
        var all = new float[(int)Math.Round(sound.Seconds * sound.Rate) * sound.Channels];
        var (source, filled) = (Open(), 0);
        while (filled < all.Length && source.ReadSamples(all, filled, all.Length - filled) is > 0 and var count)
            filled += count;
        return all;
    }

    VorbisReader Open() => new(new MemoryStream(sound.Ogg, writable: false)) { ClipSamples = false };
}
