namespace TorvikSDK.Audio;

public enum AudioType { Music, Sound }

/// <summary>A clip that is being played: it fades to where it should be and leaves when it is silent or over.</summary>
sealed class Audio(AudioType type, Sound clip, float volume, bool loop, float pitch = 1)
{
    const float MusicFadeSeconds = 1;

    readonly Voice voice = clip.Play(0, loop, pitch);
    readonly float fadeSeconds = type == AudioType.Music ? MusicFadeSeconds : 0;
    float current;
    float from;
    float target = volume;
    float sinceFade;
    float ownFade = -1;
    bool isStopping;

    public Sound Clip => clip;

    /// <summary>It was stopped and has become silent, or it has ended by itself.</summary>
    public bool IsOver { get; private set; }

    public void Pause() => voice.Pause();
    public void Resume() => voice.Resume();

    /// <param name="seconds">How long it fades; below 0 as usual for its kind.</param>
    public void Stop(float seconds = -1)
    {
        (from, target, sinceFade, ownFade) = (current, 0, 0, seconds);
        isStopping = true;
    }

    /// <param name="seconds">Real time: a paused game still fades.</param>
    /// <param name="channelVolume">How loud its kind is.</param>
    public void Update(float seconds, float channelVolume)
    {
        if (current != target)
        {
            sinceFade += seconds;
            var length = ownFade >= 0 ? ownFade : fadeSeconds;
            current = length > 0 ? float.Lerp(from, target, Math.Min(1, sinceFade / length)) : target;
        }
        voice.Volume = current * channelVolume;
        if (isStopping && current == 0)
            voice.Stop();
        IsOver = voice.IsStopped || !voice.IsPlaying && !voice.IsPaused;
    }
}
