using NVorbis;
using SDL;
using static SDL.SDL3;

namespace Dwellory.Engine;

/// <summary>One sound on its way to the speakers. The game turns its knobs, the sound thread unpacks and feeds it.</summary>
sealed unsafe class SoundStream
{
    readonly Lock gate = new();
    readonly Sound sound;
    readonly bool loop;
    readonly SDL_AudioDeviceID device;
    readonly float[] samples;
    readonly int secondOfBytes;
    SDL_AudioStream* stream;
    VorbisReader? reader;

    public SoundStream(Sound sound, bool loop, SDL_AudioDeviceID device, float volume, float pitch)
    {
        (this.sound, this.loop, this.device) = (sound, loop, device);
        var spec = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = sound.Channels, freq = sound.Rate };
        samples = new float[sound.Rate * sound.Channels / 10];
        secondOfBytes = sound.Rate * sound.Channels * sizeof(float);
        stream = SDL_CreateAudioStream(&spec, null);
        reader = Rewind();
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
            if (stream == null)
                return;
            if (paused)
                SDL_UnbindAudioStream(stream);
            else
                SDL_BindAudioStream(device, stream);
        }
    }

    public void Close()
    {
        lock (gate)
        {
            SDL_DestroyAudioStream(stream);
            stream = null;
        }
    }

    /// <summary>Keeps a second of sound ready. False when the sound is over.</summary>
    public bool Feed()
    {
        while (reader is not null && Queued is >= 0 and var queued && queued < secondOfBytes)
        {
            var count = reader.ReadSamples(samples, 0, samples.Length);
            if (count > 0)
                Put(count);
            else
                reader = loop ? Rewind() : End();
        }
        if (Queued > 0)
            return true;
        Close();
        return false;
    }

    VorbisReader Rewind() => new(new MemoryStream(sound.Ogg, writable: false)) { ClipSamples = false };

    VorbisReader? End()
    {
        lock (gate)
            if (stream != null)
                SDL_FlushAudioStream(stream);
        return null;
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

    void Put(int count)
    {
        lock (gate)
            if (stream != null)
                fixed (float* first = samples)
                    SDL_PutAudioStreamData(stream, (nint)first, count * sizeof(float));
    }
}
