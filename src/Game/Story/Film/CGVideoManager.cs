namespace Dwellory;

/// <summary>Plays the opening film. There is none yet: it is over as soon as it begins.</summary>
public sealed class CGVideoManager
{
    Action? firstFrameShown;

    public bool IsVideoPlaying => false;

    /// <summary>Makes the film ready. The callback comes once it plays and its first frame shows.</summary>
    public void PreloadVideo(Node parent, Action preloadedCallback) => firstFrameShown = preloadedCallback;

    public void PlayVideo()
    {
        firstFrameShown?.Invoke();
        firstFrameShown = null;
    }

    public void SetVideoCallback(Action onStart, Action onEnd) => Stage.Post(onEnd);

    public void Clean() { }
}
