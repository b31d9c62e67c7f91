using SDL;
using static SDL.SDL3;

namespace Dwellory.Engine;

/// <summary>One sound on its way to the speakers. The game turns its knobs, the sound thread unpacks and feeds it.</summary>
sealed unsafe class SoundStream
{
    readonly Lock gate = new();
    readonly bool loop;
    readonly SDL_AudioDeviceID device;
    readonly int secondOfBytes;
    readonly Unpacker unpacker;
    SDL_AudioStream* stream;
    bool isAllPut, isEmpty = true, isPaused;

    public SoundStream(Sound sound, bool loop, SDL_AudioDeviceID device, float volume, float pitch, double from)
    {
        (this.loop, this.device) = (loop, device);
        var spec = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = sound.Channels, freq = sound.Rate };
        secondOfBytes = sound.Rate * sound.Channels * sizeof(float);
        // A device tells its streams what it takes.
        var heard = Recorder.Format;
        stream = SDL_CreateAudioStream(&spec, device == Recorder.Device ? &heard : null);
        unpacker = new Unpacker(sound, from);
        SetVolume(volume);
        SetPitch(pitch);
        // Data that comes before the stream is bound would be heard at the wrong speed.
        SetPaused(false);
    }

    public void SetVolume(float volume)
    {
        lock (gate)
            if (stream != null)
                SDL_SetAudioStreamGain(stream, volume);
    }

    public void SetPitch(float pitch)
    {
        lock (gate)
            if (stream != null)
                SDL_SetAudioStreamFrequencyRatio(stream, Math.Clamp(pitch, 0.01f, 100));
    }

    public void SetPaused(bool paused)
    {
        lock (gate)
        {
            isPaused = paused;
            if (stream == null || device == Recorder.Device)
                return;
            if (paused)
                SDL_UnbindAudioStream(stream);
            else
                SDL_BindAudioStream(device, stream);
        }
    }

    /// <summary>Plays on without a device: gives the next samples as they would be heard, and how many there are.</summary>
    public int Read(Span<float> samples)
    {
        lock (gate)
            fixed (float* first = samples)
                return stream == null || isPaused ? 0
                    : SDL_GetAudioStreamData(stream, (nint)first, samples.Length * sizeof(float)) / sizeof(float);
    }

    public void Close()
    {
        lock (gate)
        {
            SDL_DestroyAudioStream(stream);
            stream = null;
        }
    }

    public Sound Sound => unpacker.Sound;

    /// <summary>Keeps a second of sound ready. False when the sound is over.</summary>
    public bool Feed()
    {
        while (!isAllPut && Queued is >= 0 and var queued && queued < secondOfBytes)
        {
            var samples = Unpack();
            if (samples.Length > 0)
                Put(samples);
            else if (!loop || isEmpty)
                End();
            isEmpty &= samples.Length == 0;
        }
        if (Queued > 0)
            return true;
        Close();
        return false;
    }

    ReadOnlySpan<float> Unpack()
    {
        try
        {
            return unpacker.Next();
        }
        catch (Exception error)
        {
            // A damaged file fails in many ways, and this thread plays all other sounds too.
            Log.Once($"The sound '{unpacker.Sound.Name}' is damaged and ends early ({error.Message}). Build the content again.");
            (isEmpty, isAllPut) = (true, true);
            return [];
        }
    }

    void End()
    {
        isAllPut = true;
        lock (gate)
            if (stream != null)
                SDL_FlushAudioStream(stream);
    }

    /// <summary>Bytes that were not yet heard; less than 0 once the stream is closed.</summary>
    int Queued
    {
        get
        {
            lock (gate)
                return stream == null ? -1 : SDL_GetAudioStreamQueued(stream);
        }
    }

    void Put(ReadOnlySpan<float> samples)
    {
        lock (gate)
            if (stream != null)
                fixed (float* first = samples)
                    SDL_PutAudioStreamData(stream, (nint)first, samples.Length * sizeof(float));
    }
}
