using NVorbis;

namespace Dwellory.Engine;

/// <summary>Gives the samples of a sound piece by piece. Short sounds come often: they are unpacked once and kept.</summary>
/// <param name="from">Seconds of a long sound that are left out the first time.</param>
sealed class Unpacker(Sound sound, double from = 0)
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
        reader ??= OpenAt(from);
        var count = reader.ReadSamples(piece, 0, piece.Length);
        if (count == 0)
            (reader, from) = (null, 0);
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

    // Unpacking a minute takes a quarter of a second. The reader's own way to jump hangs near the ends of a file.
    VorbisReader OpenAt(double seconds)
    {
        var opened = Open();
        for (var left = (int)(seconds * sound.Rate) * sound.Channels; left > 0;)
            left -= opened.ReadSamples(piece, 0, Math.Min(left, piece.Length)) is > 0 and var read ? read : left;
        return opened;
    }

    VorbisReader Open() => new(new MemoryStream(sound.Ogg, writable: false)) { ClipSamples = false };
}
