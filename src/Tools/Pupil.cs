namespace Dwellory.Tools;

/// <summary>A player who does what stories, guides and lessons ask, by real taps, and nothing else.</summary>
static class Pupil
{
    /// <summary>Waits for the next thing to tap and taps it. False when the tutorial has let go of the screen instead.</summary>
    /// <param name="look">Runs before the tap: a pause, a picture.</param>
    public static bool TapNext(Action? look = null)
    {
        GameRun.PlayUntil(static () => !Tutorial.IsBusy || Tutorial.NextTap is not null, "The tutorial leaves nothing to tap");
        if (!Tutorial.IsBusy)
            return false;
        look?.Invoke();
        for (var taps = Tutorial.WantsDoubleTap ? 2 : 1; taps > 0 && Tutorial.NextTap is { } point; taps--)
        {
            Pointer.Tap(point);
            GameRun.Play(4);
        }
        return true;
    }

    /// <summary>Taps on until the tutorial lets go of the screen.</summary>
    public static void Follow(Action? look = null)
    {
        const int MostTaps = 500;
        for (var taps = 0; TapNext(look); taps++)
            if (taps > MostTaps)
                throw new TimeoutException("The tutorial doesn't go on.");
    }
}
