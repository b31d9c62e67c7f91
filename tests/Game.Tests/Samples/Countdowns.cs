using System.Text.RegularExpressions;
using Dwellory.Tools;

namespace Game.Tests.Samples;

/// <summary>The times that a window counts down, found by what its labels read.</summary>
static partial class Countdowns
{
    /// <summary>How long each label of a window still counts; a label without a time is left out.</summary>
    public static List<TimeSpan> In(UIWindow window) =>
        [.. window.Node.GetAllInTree<Label>(hidden: false).Select(static label => Read(label.Text)).OfType<TimeSpan>()];

    /// <summary>The button that a player taps first.</summary>
    public static Button? MainButton(UIWindow window) =>
        window.Node.GetAllInTree<Button>(hidden: false).Find(static button =>
            button.Node.Get<Panel>()?.Style.EndsWith("green") == true && Aim.At(button.Node) is not null);

    static TimeSpan? Read(string text)
    {
        if (Clock().Match(text) is { Success: true } clock)
            return TimeSpan.Parse(clock.Value.Count(static sign => sign == ':') == 1 ? "0:" + clock.Value : clock.Value);
        return Days().Match(text) is { Success: true } days
            ? new(int.Parse(days.Groups[1].Value), days.Groups[2].Success ? int.Parse(days.Groups[2].Value) : 0, 0, 0)
            : null;
    }

    [GeneratedRegex(@"\d+:\d\d(:\d\d)?")]
    private static partial Regex Clock();

    [GeneratedRegex(@"(\d+)d(?: (\d+)h)?")]
    private static partial Regex Days();
}
