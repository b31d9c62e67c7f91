using System.Runtime.InteropServices;
using System.Text;
using SDL;

namespace Dwellory.Engine;

/// <summary>
/// Hears the game in place of a sound device and in the game's own time: minutes of play are recorded in seconds. Played
/// together, its tracks are what a player hears.
/// </summary>
public sealed class Recorder : IDisposable
{
    internal const SDL_AudioDeviceID Device = (SDL_AudioDeviceID)uint.MaxValue;
    const int Rate = 44100, Channels = 2;

    readonly string folder;
    readonly Func<Sound, string> trackOf;
    readonly StreamWriter list;
    readonly Dictionary<string, Track> tracks = [];
    readonly HashSet<SoundStream> playing = [];
    float[] heard = [];
    double seconds;
    long recorded;

    /// <param name="folder">Gets a .wav file for each track, and "sounds.txt" with the second at which each sound began.</param>
    /// <param name="trackOf">The name of the track on which a sound comes.</param>
    public Recorder(string folder, Func<Sound, string> trackOf)
    {
        (this.folder, this.trackOf) = (Directory.CreateDirectory(folder).FullName, trackOf);
        list = new StreamWriter(Path.Combine(folder, "sounds.txt"));
        Speakers.OpenRecorder();
    }

    internal static SDL_AudioSpec Format => new() { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = Channels, freq = Rate };

    /// <summary>Records what is heard in a frame.</summary>
    public void Listen(float frameSeconds)
    {
        var streams = Speakers.Playing();
        playing.IntersectWith(streams);
        foreach (var stream in streams)
            if (playing.Add(stream))
                list.WriteLine(FormattableString.Invariant($"{seconds:0.00} {stream.Sound.Name}"));

        seconds += frameSeconds;
        var count = (int)((long)(seconds * Rate) - recorded);
        if (heard.Length < count * Channels)
            heard = new float[count * Channels];
        foreach (var stream in streams)
            if (stream.Read(heard.AsSpan(0, count * Channels)) is > 0 and var read)
                TrackOf(stream.Sound).Mix(heard.AsSpan(0, read));
        recorded += count;
        foreach (var track in tracks.Values)
            track.WriteUntil(recorded);
    }

    public void Dispose()
    {
        Speakers.Close();
        list.Dispose();
        foreach (var track in tracks.Values)
            track.Dispose();
    }

    Track TrackOf(Sound sound)
    {
        var name = trackOf(sound);
        if (!tracks.TryGetValue(name, out var track))
            (tracks[name] = track = new Track(Path.Combine(folder, name + ".wav"))).WriteUntil(recorded);
        return track;
    }

    /// <summary>A .wav file that grows.</summary>
    sealed class Track(string path) : IDisposable
    {
        const int HeaderBytes = 46;
        const short Floats = 3;

        readonly FileStream file = Begin(path);
        float[] mix = [];
        long written;

        public void Mix(ReadOnlySpan<float> sound)
        {
            if (mix.Length < sound.Length)
                Array.Resize(ref mix, sound.Length);
            for (var i = 0; i < sound.Length; i++)
                mix[i] += sound[i];
        }

        /// <summary>Writes what was mixed, and silence up to the time of the other tracks.</summary>
        public void WriteUntil(long time)
        {
            var count = (int)(time - written) * Channels;
            if (mix.Length < count)
                Array.Resize(ref mix, count);
            file.Write(MemoryMarshal.AsBytes(mix.AsSpan(0, count)));
            Array.Clear(mix);
            written = time;
        }

        public void Dispose()
        {
            var bytes = (int)(file.Length - HeaderBytes);
            file.Position = 0;
            using (var header = new BinaryWriter(file, Encoding.ASCII))
            {
                header.Write("RIFF"u8);
                header.Write(bytes + HeaderBytes - 8);
                header.Write("WAVEfmt "u8);
                header.Write(18);
                header.Write(Floats);
                header.Write((short)Channels);
                header.Write(Rate);
                header.Write(Rate * Channels * sizeof(float));
                header.Write((short)(Channels * sizeof(float)));
                header.Write((short)(8 * sizeof(float)));
                header.Write((short)0);
                header.Write("data"u8);
                header.Write(bytes);
            }
        }

        static FileStream Begin(string path)
        {
            var file = File.Create(path);
            file.Write(new byte[HeaderBytes]);
            return file;
        }
    }
}
