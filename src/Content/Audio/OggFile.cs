using OggVorbisEncoder;

namespace Dwellory.Content.Audio;

/// <summary>Stores a clip as Ogg Vorbis. The same clip always gives the same bytes.</summary>
static class OggFile
{
    /// <summary>The encoder swallows this many samples at the start.</summary>
    const int Lead = 1024;

    /// <param name="quality">0 to 1; 0.4 is about 130 kilobits a second in stereo.</param>
    public static byte[] Write(Clip clip, float quality)
    {
        var info = VorbisInfo.InitVariableBitRate(channels: 2, Clip.Rate, quality);
        var stream = new OggStream(serialNumber: 1);
        using var file = new MemoryStream();

        stream.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        stream.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(new Comments()));
        stream.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        WritePages(stream, file, force: true);

        var (left, right) = (WithLead(clip.Left, clip.Length), WithLead(clip.Right, clip.Length));
        var encoder = ProcessingState.Create(info);
        for (var start = 0; start <= left.Length; start += Lead)
        {
            var count = Math.Min(Lead, left.Length - start);
            if (count > 0)
                encoder.WriteData([left[start..(start + count)], right[start..(start + count)]], count);
            if (count < Lead)
                encoder.WriteEndOfStream();
            while (!stream.Finished && encoder.PacketOut(out var packet))
            {
                stream.PacketIn(packet);
                WritePages(stream, file, force: false);
            }
        }
        WritePages(stream, file, force: true);
        return file.ToArray();
    }

    /// <summary>Puts the end of the clip before its beginning: in a loop it comes there anyway, in an effect it is silence.</summary>
    static float[] WithLead(float[] samples, int length)
    {
        var lead = Math.Min(Lead, length);
        return [.. new float[Lead - lead], .. samples.AsSpan(length - lead, lead), .. samples.AsSpan(0, length)];
    }

    static void WritePages(OggStream stream, Stream file, bool force)
    {
        while (stream.PageOut(out var page, force))
        {
            file.Write(page.Header);
            file.Write(page.Body);
        }
    }
}
