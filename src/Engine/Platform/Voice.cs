namespace Dwellory.Engine;

/// <summary>
/// A sound that is being played. It keeps time by the game's real clock, so without a sound device it lasts as long, in
/// silence.
/// </summary>
public sealed class Voice
{
    readonly SoundStream? stream;
    double heard;
    double since = Time.RealNow;
    float volume, pitch;

    internal Voice(Sound sound, float volume, bool loop, float pitch, double from)
    {
        (Sound, Loop, this.volume, this.pitch, heard) = (sound, loop, volume, pitch, from);
        stream = Speakers.Play(sound, loop, volume, pitch, from);
    }

    public Sound Sound { get; }
    public bool Loop { get; }

    /// <summary>0 to 1; may be written each frame.</summary>
    public float Volume
    {
        get => volume;
        set
        {
            if (volume == value)
                return;
            volume = value;
            stream?.SetVolume(value);
        }
    }

    /// <summary>Speed and height of the sound; 1 is its own.</summary>
    public float Pitch
    {
        get => pitch;
        set
        {
            Settle();
            pitch = value;
            stream?.SetPitch(value);
        }
    }

    public bool IsPaused { get; private set; }
    public bool IsStopped { get; private set; }

    /// <summary>True until the sound is over or stopped, and false while it is paused.</summary>
    public bool IsPlaying => !IsPaused && !IsStopped && !IsOver;

    bool IsOver => !Loop && Heard >= Sound.Seconds;

    /// <summary>Seconds of the sound that have been played.</summary>
    double Heard => heard + (IsPaused ? 0 : (Time.RealNow - since) * pitch);

    /// <summary>Where in the sound it is, in seconds from its beginning.</summary>
    public double Position => Sound.Seconds > 0 ? Heard % Sound.Seconds : 0;

    public void Pause() => SetPaused(true);
    public void Resume() => SetPaused(false);

    /// <summary>Ends the sound at once; it can't go on afterwards. One that is over may ring out.</summary>
    public void Stop()
    {
        if (IsStopped || IsOver)
            return;
        IsStopped = true;
        stream?.Close();
    }

    void SetPaused(bool paused)
    {
        Settle();
        IsPaused = paused;
        stream?.SetPaused(paused);
    }

    void Settle() => (heard, since) = (Heard, Time.RealNow);
}
