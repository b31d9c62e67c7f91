using Engine = TorvikSDK.Audio.AudioManager;

namespace Quenlo;

public enum AudioType { MUSIC, SOUND }

/// <summary>Plays music and sounds by their names. One that is missing plays nothing.</summary>
public static class AudioManager
{
    public static bool MusicClose
    {
        get => Engine.Instance.MusicClose;
        set => Engine.Instance.MusicClose = value;
    }

    public static bool SoundClose
    {
        get => Engine.Instance.SoundClose;
        set => Engine.Instance.SoundClose = value;
    }

    [NotUsed] public static bool isMusicEnable => Engine.Instance.globalMusicVolume > 0;
    [NotUsed] public static bool isSoundEnable => Engine.Instance.globalSoundsVolume > 0;
    [NotUsed] public static void SetMusicEnable(bool enabled) => Engine.Instance.globalMusicVolume = enabled ? 1 : 0;
    [NotUsed] public static void SetSoundEnable(bool enabled) => Engine.Instance.globalSoundsVolume = enabled ? 1 : 0;

    /// <summary>Plays a piece over and over in place of the current one. It goes on through all scenes.</summary>
    /// <param name="musicName">Folder and clip, such as "bgm_map1/bgm_map1".</param>
    /// <param name="goesOn">
    /// From where it was left: a song that is heard twenty times an evening shall not begin twenty times.
    /// </param>
    public static void PlayMusic(string musicName, bool goesOn = true)
    {
        if (LoadAudio(AudioType.MUSIC, musicName) is { } clip)
            Engine.Instance.PlayMusic(clip, loop: true, persist: true, goesOn: goesOn);
    }

    /// <summary>Returns an id to stop the sound by, or -1 when nothing plays.</summary>
    public static int PlaySound(string soundName, bool loop = false, float pitch = 1) =>
        LoadAudio(AudioType.SOUND, soundName) is { } clip ? Engine.Instance.PlaySound(clip, loop: loop, pitch: pitch) : -1;

    /// <summary>Plays a sound that is heard many times a minute: a little lower, as it is and a little higher in turn.</summary>
    public static void PlayInTurn(string soundName) => PlaySound(soundName, pitch: Engine.Instance.NextPitch());

    public static void StopSoundById(int soundId) => Engine.Instance.StopSoundById(soundId);
    public static void StopAllMusic() => Engine.Instance.StopAllMusic();
    public static void StopAllSound() => Engine.Instance.StopAllSounds();
    public static void PauseAllMusic() => Engine.Instance.PauseAllMusic();
    public static void ResumeAllMusic() => Engine.Instance.ResumeAllMusic();

    public static Sound? LoadAudio(AudioType type, string audioName) =>
        ResourcesManager.Instance.LoadResource<Sound>($"Audios/{(type == AudioType.MUSIC ? "BGM" : "Sound")}/{audioName}");
}
