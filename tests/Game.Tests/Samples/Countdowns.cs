using System.Reflection;
using System.Text.RegularExpressions;

namespace Game.Tests.Samples;

/// <summary>The times that a window counts down, found by what its labels read.</summary>
static partial class Countdowns
{
    // From the dullest to the one that stands out most.
    static readonly string[] colours = ["purple", "blue", "orange", "green"];

    // With the day for its rewards.
    static readonly TimeSpan longestEvent = TimeSpan.FromDays(8);

    /// <summary>How long each label of a window still counts; a label without a time is left out.</summary>
    public static List<TimeSpan> In(UIWindow window) =>
        [.. window.Node.GetAllInTree<Label>(hidden: false).Select(static label => Read(label.Text)).OfType<TimeSpan>()];

    /// <summary>After how long something ends that a window shows, one by one; none for a window that time can't change.</summary>
    /// <param name="isOfEvent">It ends even if the window doesn't say so.</param>
    public static TimeSpan[] EndsOf(UIWindow window, bool isOfEvent = false)
    {
        // A label that reads "2d 5h" may mean an hour more.
        TimeSpan[] read = [.. In(window).Distinct().Order().Select(static left => left + (left.Days > 0 ? TimeSpan.FromHours(1) : default))];
        return read is [] && (isOfEvent || HasDeadline(window)) ? [longestEvent] : read;
    }

    /// <summary>The window's class says how long it may stay. A bubble goes with its button, whatever the time.</summary>
    static bool HasDeadline(UIWindow window) => window is not TipBubble
        && window.GetType().GetProperty("IsDue", BindingFlags.NonPublic | BindingFlags.Instance)!.GetMethod!.DeclaringType != typeof(UIWindow);

    /// <summary>The button that a player taps first: the way on, a price, or whatever there is.</summary>
    public static Button? MainButton(UIWindow window) => window.Node.GetAllInTree<Button>(hidden: false)
        .Where(static button => button.Interactable && Aim.At(button.Node) is not null)
        .MaxBy(static button => Array.IndexOf(colours, button.Node.Get<Panel>()?.Style.Split('.')[^1]));

    /// <summary>Times that would break into more lines at some seconds than at others.</summary>
    public static IEnumerable<string> ThatHop(UIWindow window)
    {
        foreach (var label in window.Node.GetAllInTree<Label>(hidden: false).Where(static label => label is { Wraps: true, Fits: false }))
        {
            var text = label.Text;
            if (Read(text) is null)
                continue;
            if (HeightWith("1") != HeightWith("0"))
                yield return $"{label.Node.PathText()}: {text}";
            label.Text = text;

            float HeightWith(string digit)
            {
                label.Text = Digit().Replace(text, digit);
                return label.PreferredHeight;
            }
        }
    }

    static TimeSpan? Read(string text)
    {
        if (Clock().Match(text) is { Success: true } clock)
            return TimeSpan.Parse(clock.Value.Count(static sign => sign == ':') == 1 ? "0:" + clock.Value : clock.Value);
        return Days().Match(text) is { Success: true } days
            ? new(int.Parse(days.Groups[1].Value), days.Groups[2].Success ? int.Parse(days.Groups[2].Value) : 0, 0, 0)
            : null;
    }

    // The time of a date stands still.
    [GeneratedRegex(@"(?<!-\d\d [\d:]*)\d+:\d\d(:\d\d)?")]
    private static partial Regex Clock();

    [GeneratedRegex(@"\d")]
    private static partial Regex Digit();

    [GeneratedRegex(@"(\d+)d(?: (\d+)h)?")]
    private static partial Regex Days();
}
