using System.Numerics;

namespace TorvikSDK.Audio;

public enum AudioType { Music, Sound }

/// <summary>A clip that is being played: it fades to where it should be and leaves when it is silent or over.</summary>
public sealed class Audio
{
    readonly Node? source;
    readonly float fadeInSeconds;
    readonly float initTargetVolume;
    Voice voice;
    float fadeOutSeconds;
    float volume;
    float onFadeStartVolume;
    float targetVolume;
    float sinceFade;
    float? tempFadeSeconds;
    float nearest = Screen.Width / 2 / Screen.UnitsPerWorld;
    float farthest = 2 * Screen.Width / Screen.UnitsPerWorld;

    /// <param name="source">Where the sound comes from; without one it is everywhere.</param>
    internal Audio(Sound clip, float volume, bool loop, bool persist, float fadeInSeconds, float fadeOutSeconds,
        Node? source, float pitch = 1, double from = 0)
    {
        voice = clip.Play(0, loop, pitch, from);
        (this.source, this.persist, this.fadeInSeconds, this.fadeOutSeconds) = (source, persist, fadeInSeconds, fadeOutSeconds);
        (this.loop, targetVolume, initTargetVolume) = (loop, volume, volume);
    }

    public Sound clip => voice.Sound;

    /// <summary>Where in the clip it is, in seconds.</summary>
    public double Position => voice.Position;

    internal double Began { get; } = Time.RealNow;

    [NotUsed] public bool loop { get; }
    [NotUsed] public bool playing => voice.IsPlaying;
    [NotUsed] public bool paused => voice.IsPaused;

    /// <summary>It is fading towards its end.</summary>
    public bool stopping { get; private set; }

    /// <summary>It has been through a frame.</summary>
    public bool activated { get; private set; }

    /// <summary>Music that goes on when its scene is thrown away.</summary>
    public bool persist { get; }

    /// <summary>It was stopped and has become silent, or it has ended by itself.</summary>
    public bool IsOver => voice.IsStopped || !voice.IsPlaying && !voice.IsPaused;

    /// <summary>Begins the clip anew and fades to the volume that it was made with.</summary>
    [NotUsed] public void Play() => Play(initTargetVolume);

    [NotUsed]
    public void Play(float volume)
    {
        var pitch = voice.Pitch;
        voice.Stop();
        voice = clip.Play(0, loop, pitch);
        (targetVolume, onFadeStartVolume, sinceFade, tempFadeSeconds, stopping) = (volume, this.volume, 0, null, false);
    }

    public void Pause() => voice.Pause();
    public void Resume() => voice.Resume();
    [NotUsed] public void UnPause() => Resume();
    [NotUsed] public void SetPitch(float pitch) => voice.Pitch = pitch;

    public void SetVolume(float volume) => SetVolume(volume, volume > targetVolume ? fadeOutSeconds : fadeInSeconds);
    public void SetVolume(float volume, float fadeSeconds) => SetVolume(volume, fadeSeconds, this.volume);

    public void SetVolume(float volume, float fadeSeconds, float startVolume) =>
        (targetVolume, tempFadeSeconds, onFadeStartVolume, sinceFade) = (Math.Clamp(volume, 0, 1), fadeSeconds, startVolume, 0);

    /// <param name="seconds">How long it fades from now on; 0 and less keep its own time.</param>
    public void Stop(float seconds = 0)
    {
        if (seconds > 0)
            fadeOutSeconds = seconds;
        SetVolume(0, fadeOutSeconds);
        stopping = true;
    }

    /// <summary>Sets how far from the middle of the picture a sound begins to fade, and where it can't be heard any more.</summary>
    /// <param name="min">World units, as <paramref name="max"/>.</param>
    [NotUsed] public void Set3DDistances(float min, float max) => (nearest, farthest) = (min, max);
    [NotUsed] public void Set3DMinDistance(float min) => nearest = min;
    [NotUsed] public void Set3DMaxDistance(float max) => farthest = max;

    internal void End() => voice.Stop();

    /// <param name="seconds">Real time: a paused game still fades.</param>
    /// <param name="channelVolume">How loud its kind is.</param>
    internal void Update(float seconds, float channelVolume)
    {
        activated = true;
        if (volume != targetVolume)
        {
            sinceFade += seconds;
            var length = tempFadeSeconds ?? (targetVolume < volume ? fadeOutSeconds : fadeInSeconds);
            volume = length > 0 ? float.Lerp(onFadeStartVolume, targetVolume, Math.Min(1, sinceFade / length)) : targetVolume;
        }
        if (volume == targetVolume)
            tempFadeSeconds = null;
        voice.Volume = volume * channelVolume * Nearness();
        if (stopping && volume == 0 || source is { IsDestroyed: true })
            End();
    }

    float Nearness()
    {
        if (!source.Alive())
            return 1;
        var distance = Vector2.Distance(source.LocalToScreen(Vector2.Zero), Screen.Center) / Screen.UnitsPerWorld;
        return distance <= nearest ? 1 : Math.Max(0, (farthest - distance) / (farthest - nearest));
    }
}
