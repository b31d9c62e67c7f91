using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Dwellory.Engine;

/// <summary>The sound device and the thread that unpacks what is heard. Without a device the game plays on in silence.</summary>
static class Speakers
{
    static readonly List<SoundStream> streams = [], feeding = [];
    static readonly AutoResetEvent work = new(false);
    static SDL_AudioDeviceID device;
    static Thread? feeder;

    static bool IsOpen => device != 0;

    public static unsafe void Open()
    {
        SilenceAlsa();
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        if (!IsOpen)
        {
            Log.Info("No sound device was found; the game plays in silence.");
            return;
        }
        feeder = new Thread(Feed) { Name = "Sound", IsBackground = true };
        feeder.Start();
    }

    // The system's sound library tells the console of each device that it tries in vain.
    static unsafe void SilenceAlsa()
    {
        if (NativeLibrary.TryLoad("libasound.so.2", out var library)
            && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var setHandler))
            ((delegate* unmanaged<delegate* unmanaged<void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly]
    static void Ignore() { }

    public static void Close()
    {
        if (!IsOpen)
            return;
        if (device != Recorder.Device)
            SDL_CloseAudioDevice(device);
        device = 0;
        work.Set();
        feeder?.Join();
    }

    public static void Pause(bool paused)
    {
        if (paused)
            SDL_PauseAudioDevice(device);
        else
            SDL_ResumeAudioDevice(device);
    }

    /// <summary>From now on a recorder hears what plays, in place of a device.</summary>
    internal static void OpenRecorder() => device = Recorder.Device;

    /// <summary>All that plays now, fed for the next second.</summary>
    internal static IReadOnlyList<SoundStream> Playing()
    {
        FeedAll();
        return streams;
    }

    /// <summary>Makes a sound heard; null without a device.</summary>
    public static SoundStream? Play(Sound sound, bool loop, float volume, float pitch, double from)
    {
        if (!IsOpen)
            return null;
        var stream = new SoundStream(sound, loop, device, volume, pitch, from);
        lock (streams)
            streams.Add(stream);
        work.Set();
        return stream;
    }

    /// <summary>Gives each stream what it needs for the next second. False when nothing plays.</summary>
    internal static bool FeedAll()
    {
        lock (feeding)
        {
            feeding.Clear();
            lock (streams)
                feeding.AddRange(streams);
            foreach (var stream in feeding)
                if (!stream.Feed())
                    lock (streams)
                        streams.Remove(stream);
            return feeding.Count > 0;
        }
    }

    static void Feed()
    {
        // A stream holds sound for much longer than this.
        while (IsOpen)
            work.WaitOne(FeedAll() ? 100 : Timeout.Infinite);
        lock (streams)
        {
            streams.ForEach(static stream => stream.Close());
            streams.Clear();
        }
    }
}
