namespace TorvikSDK.Audio;

/// <summary>Plays the clips of two channels. A new piece of music fades in while the one before fades out.</summary>
public sealed class AudioManager : Manager<AudioManager>
{
    readonly Dictionary<int, Audio> musicAudio = [];
    readonly Dictionary<int, Audio> soundsAudio = [];

    /// <summary>Where each piece of music was left, in seconds.</summary>
    readonly Dictionary<string, double> leftAt = [];
    int audioCounter;
    int pitchCounter;
    int nativeAudioInitID = -100;

    public float globalVolume { get; set; } = 1;
    public float globalMusicVolume { get; set; } = 1;
    public float globalSoundsVolume { get; set; } = 1;

    /// <summary>A clip that plays already isn't started a second time.</summary>
    public bool ignoreDuplicateMusic { get; set; }
    public bool ignoreDuplicateSounds { get; set; }

    /// <summary>Music switched off pauses, also what starts meanwhile.</summary>
    public bool MusicClose
    {
        get;
        set
        {
            field = value;
            if (value)
                PauseAllMusic();
            else
                ResumeAllMusic();
        }
    }

    /// <summary>Sounds switched off end, and no new ones start.</summary>
    public bool SoundClose
    {
        get;
        set
        {
            field = value;
            if (value)
                StopAllSounds();
        }
    }

    /// <param name="currentMusicfadeOutSeconds">How long the music before fades; 0 and less keep its own time.</param>
    /// <param name="sourceTransform">Where it comes from; without one it is everywhere.</param>
    /// <param name="goesOn">It begins where it was left the last time.</param>
    public int PlayMusic(Sound clip, float volume = 1, bool loop = false, bool persist = false, float fadeInSeconds = 1,
        float fadeOutSeconds = 1,
        float currentMusicfadeOutSeconds = -1, Node? sourceTransform = null, bool goesOn = false)
    {
        if (ignoreDuplicateMusic && IdOf(musicAudio, clip) is { } known)
            return known;
        StopAllMusic(currentMusicfadeOutSeconds);
        var from = goesOn ? leftAt.GetValueOrDefault(clip.Name) : 0;
        var music = new Audio(clip, volume, loop, persist, fadeInSeconds, fadeOutSeconds, sourceTransform, from: from);
        if (MusicClose)
            music.Pause();
        return Add(musicAudio, music);
    }

    /// <summary>Returns the sound's id, or -1 when sounds are switched off.</summary>
    public int PlaySound(Sound clip, float volume = 1, bool loop = false, Node? sourceTransform = null, float pitch = 1)
    {
        if (SoundClose)
            return -1;
        if (ignoreDuplicateSounds && IdOf(soundsAudio, clip) is { } known)
            return known;
        if (!loop)
            volume *= ShareOf(clip);
        var sound = new Audio(clip, volume, loop, persist: false, 0, 0, sourceTransform, pitch);
        sound.Update(0, VolumeOf(AudioType.Sound));
        return Add(soundsAudio, sound);
    }

    /// <summary>Three pitches in turn, a half tone apart, for what would else sound like a machine.</summary>
    public float NextPitch() => 1 + (pitchCounter++ % 3 - 1) * 0.06f;

    /// <summary>Plays a sound that is installed with the program.</summary>
    public int PlaySound(string soundName) => BuiltInResources.Load<Sound>(soundName) is { } clip ? PlaySound(clip) : -1;

    [NotUsed]
    public void StopAll(float fadeOutSeconds = -1)
    {
        StopAllMusic(fadeOutSeconds);
        StopAllSounds();
    }

    /// <param name="fadeOutSeconds">0 and less keep the own time of each piece.</param>
    public void StopAllMusic(float fadeOutSeconds = -1) => ForAll(musicAudio, music =>
    {
        if (!music.stopping)
            leftAt[music.clip.Name] = music.Position;
        music.Stop(fadeOutSeconds);
    });
    public void StopAllSounds() => ForAll(soundsAudio, static sound => sound.Stop());
    public void StopSoundById(int soundId) => GetSoundAudio(soundId)?.Stop();

    [NotUsed]
    public void PauseAll()
    {
        PauseAllMusic();
        PauseAllSounds();
    }

    public void PauseAllMusic() => ForAll(musicAudio, static music => music.Pause());
    [NotUsed] public void PauseAllSounds() => ForAll(soundsAudio, static sound => sound.Pause());

    [NotUsed]
    public void ResumeAll()
    {
        ResumeAllMusic();
        ResumeAllSounds();
    }

    /// <summary>Goes on with the music, unless the player has switched it off.</summary>
    public void ResumeAllMusic()
    {
        if (!MusicClose)
            ForAll(musicAudio, static music => music.Resume());
    }

    [NotUsed] public void ResumeAllSounds() => ForAll(soundsAudio, static sound => sound.Resume());

    [NotUsed] public Audio? GetAudio(int id) => GetMusicAudio(id) ?? GetSoundAudio(id);
    [NotUsed] public Audio? GetMusicAudio(int id) => musicAudio.GetValueOrDefault(id);
    public Audio? GetSoundAudio(int id) => soundsAudio.GetValueOrDefault(id);
    public Audio? GetAudio(Sound clip) => GetMusicAudio(clip) ?? GetSoundAudio(clip);
    public Audio? GetMusicAudio(Sound clip) => IdOf(musicAudio, clip) is { } id ? musicAudio[id] : null;
    public Audio? GetSoundAudio(Sound clip) => IdOf(soundsAudio, clip) is { } id ? soundsAudio[id] : null;

    /// <summary>An id for a sound that the platform plays by itself; no clip here has it.</summary>
    [NotUsed] public int GetNativeAudioId() => nativeAudioInitID--;

    /// <summary>Ends what belongs to a scene that is thrown away: all sounds, and the music that wasn't to go on.</summary>
    public void LeaveScene()
    {
        ForAll(soundsAudio, static sound => sound.End());
        ForAll(musicAudio, static music =>
        {
            if (!music.persist)
                music.End();
        });
    }

    protected override void OnUpdate(float seconds)
    {
        Update(musicAudio, VolumeOf(AudioType.Music));
        Update(soundsAudio, VolumeOf(AudioType.Sound));
    }

    float VolumeOf(AudioType channel) => globalVolume * (channel == AudioType.Music ? globalMusicVolume : globalSoundsVolume);

    int Add(Dictionary<int, Audio> channel, Audio audio)
    {
        channel.Add(audioCounter, audio);
        return audioCounter++;
    }

    /// <summary>
    /// Three foods that land at once are as loud as three different sounds. Equal waves would add up to more, and be cut off.
    /// </summary>
    float ShareOf(Sound clip)
    {
        var before = soundsAudio.Values.Count(sound => sound.clip == clip && sound.Began == Time.RealNow);
        return MathF.Sqrt(before + 1) - MathF.Sqrt(before);
    }

    static int? IdOf(Dictionary<int, Audio> channel, Sound clip)
    {
        foreach (var (id, audio) in channel)
            if (audio.clip == clip)
                return id;
        return null;
    }

    static void ForAll(Dictionary<int, Audio> channel, Action<Audio> action)
    {
        foreach (var audio in channel.Values)
            action(audio);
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
