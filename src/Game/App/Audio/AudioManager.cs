namespace TorvikSDK.Audio;

/// <summary>Plays the clips of two channels. A new piece of music fades in while the one before fades out.</summary>
public sealed class AudioManager : Manager<AudioManager>
{
    readonly Dictionary<int, Audio> musicAudio = [];
    readonly Dictionary<int, Audio> soundsAudio = [];
    int audioCounter;
    bool musicClose;
    bool soundClose;

    public float globalVolume { get; set; } = 1;
    public float globalMusicVolume { get; set; } = 1;
    public float globalSoundsVolume { get; set; } = 1;

    /// <summary>Music switched off pauses, also what starts meanwhile.</summary>
    public bool MusicClose
    {
        get => musicClose;
        set
        {
            musicClose = value;
            if (value)
                PauseAllMusic();
            else
                ResumeAllMusic();
        }
    }

    /// <summary>Sounds switched off end, and no new ones start.</summary>
    public bool SoundClose
    {
        get => soundClose;
        set
        {
            soundClose = value;
            if (value)
                StopAllSounds();
        }
    }

    public int PlayMusic(Sound clip, float volume = 1, bool loop = true)
    {
        StopAllMusic();
        var music = new Audio(AudioType.Music, clip, volume, loop);
        if (musicClose)
            music.Pause();
        return Add(musicAudio, music);
    }

    /// <summary>Returns the sound's id, or -1 when sounds are switched off.</summary>
    public int PlaySound(Sound clip, float volume = 1, bool loop = false, float pitch = 1)
    {
        if (soundClose)
            return -1;
        var sound = new Audio(AudioType.Sound, clip, volume, loop, pitch);
        sound.Update(0, SoundVolume);
        return Add(soundsAudio, sound);
    }

    /// <param name="fadeOutSeconds">Below 0 as usual.</param>
    public void StopAllMusic(float fadeOutSeconds = -1)
    {
        foreach (var music in musicAudio.Values)
            music.Stop(fadeOutSeconds);
    }

    public void StopAllSounds()
    {
        foreach (var sound in soundsAudio.Values)
            sound.Stop();
    }

    public void StopSoundById(int soundId) => soundsAudio.GetValueOrDefault(soundId)?.Stop();

    public void PauseAllMusic()
    {
        foreach (var music in musicAudio.Values)
            music.Pause();
    }

    /// <summary>Goes on with the music, unless the player has switched it off.</summary>
    public void ResumeAllMusic()
    {
        if (musicClose)
            return;
        foreach (var music in musicAudio.Values)
            music.Resume();
    }

    protected override void OnUpdate(float seconds)
    {
        Update(musicAudio, globalVolume * globalMusicVolume);
        Update(soundsAudio, SoundVolume);
    }

    float SoundVolume => globalVolume * globalSoundsVolume;

    int Add(Dictionary<int, Audio> channel, Audio audio)
    {
        channel.Add(audioCounter, audio);
        return audioCounter++;
    }

    static void Update(Dictionary<int, Audio> channel, float volume)
    {
        foreach (var (id, audio) in channel)
        {
            audio.Update(Time.RealDelta, volume);
            if (audio.IsOver)
                channel.Remove(id);
        }
    }
}
