namespace Dwellory;

/// <summary>
/// For a window that may stay open for hours: while it shows, all that loops behind it stands still, so that nothing has
/// to be drawn. What plays once goes on to its end.
/// </summary>
public sealed class StillBehind : Component
{
    Action? release;

    protected override void OnEnabled() => Run(async () =>
    {
        // Whoever opens the window stops the machines of a kitchen by themselves, and must find them as they were.
        await Wait.RealSeconds(0.5);
        foreach (var animator in Behind<Animator>().Where(static animator => animator is { IsLooping: true, Speed: not 0 }))
            Hold(animator.Speed, speed => animator.Speed = speed);
        foreach (var figure in Behind<Figure>().Where(static figure => figure is { IsLooping: true, Speed: not 0 }))
            Hold(figure.Speed, speed => figure.Speed = speed);
    });

    protected override void OnDisabled()
    {
        release?.Invoke();
        release = null;
    }

    IEnumerable<T> Behind<T>() where T : Component => Stage.Root.GetAllInTree<T>(hidden: false).Where(part => !part.Node.IsUnder(Node));

    void Hold(float usual, Action<float> setSpeed)
    {
        setSpeed(0);
        release += () => setSpeed(usual);
    }
}
