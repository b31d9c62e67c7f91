namespace Dwellory.Tools;

// Live events.
sealed partial class Habits
{
    static Rows EventRows => [];

    /// <summary>Each button of an event or an offer.</summary>
    bool EventErrands() => UIRoot.Instance.Node.GetAllInTree<EntryColumn>(hidden: false).SelectMany(static column => column.Node.Children).ToList()
        .Exists(entry => Aim.At(entry) is { } point && IsDue(entry.Name, 4 * Hour) && Finger.Tap(point));
}
