using Dwellory.Tools;

namespace Game.Tests.Samples;

/// <summary>A window as it looks in the middle of the game. tools/render draws it so, and a test opens each of them.</summary>
/// <param name="Window">The path by which the window manager knows it.</param>
/// <param name="Open">Opens it with what it would show.</param>
/// <param name="Level">The level of the first restaurant in which it opens; 0 at home.</param>
/// <param name="Day">The day of the calendar of live events on which it opens.</param>
public sealed record WindowSample(string Window, Action Open, int Level = 0, int Day = 0)
{
    /// <summary>The samples of all features: each has a class "…Samples" with an array "All".</summary>
    public static readonly IReadOnlyList<WindowSample> All =
    [
        .. typeof(WindowSample).Assembly.GetTypes().Where(static type => type.Name.EndsWith("Samples", StringComparison.Ordinal))
            .SelectMany(static type => (WindowSample[])type.GetField(nameof(All))!.GetValue(null)!),
    ];

    WindowSample(string window) : this(window, () => UIManager.Instance.OpenWindow(window)) { }

    /// <summary>A window that needs to be told nothing.</summary>
    public static implicit operator WindowSample(string window) => new(window);

    /// <summary>Goes from home to where the window belongs and opens it.</summary>
    /// <param name="before">What happens there first.</param>
    public void Show(Action? before = null)
    {
        if (Day > 0)
            ((LocalServer)APIManager.NextDoor!).ComeBack(TimeSpan.FromDays(Day));
        if (Level > 0)
        {
            UserDataMoudule.Instance.PassLevel(1, LevelIds.Of(1, Level) - 1);
            GameRun.Enter(LevelIds.Of(1, Level));
        }
        before?.Invoke();
        Open();
    }
}
