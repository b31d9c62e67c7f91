namespace Dwellory;

/// <summary>
/// Displays that stay true by themselves. Write a method that shows what is so now, and follow it: it is called before its
/// owner is seen, and again in each frame in which the save, an event or the clock may have changed something.
/// </summary>
public static class Displays
{
    /// <summary>
    /// Calls a method that shows something whenever that may have changed, as long as the owner is on the screen. It is called
    /// often: it sets what shows, and starts nothing.
    /// </summary>
    public static void Follow(this Component owner, Action show)
    {
        var display = owner.Node.Add<Display>();
        (display.Owner, display.Show) = (owner, show);
        owner.WhenGone(() => owner.Node.Remove(display));
    }

    /// <summary>
    /// Lets the counter at a path show how much the player has of a resource. What still flies there isn't counted yet.
    /// </summary>
    public static void Counter(this Component owner, string path, int resourceId)
    {
        var counter = owner.Part<ResourceCounter>(path);
        owner.Follow(() => counter.CountTo(EffectManager.Instance.Landed(resourceId)));
    }

    /// <summary>Shows the badge at a path as long as something waits behind it that can be done now.</summary>
    public static void Badge(this Component owner, string path, Func<bool> waits)
    {
        var badge = owner.Part(path);
        owner.Follow(() => badge.Active = waits());
    }

    sealed class Display : Component
    {
        (long News, long Second) shown;
        UIWindow? window;

        public Component Owner { get; set; } = null!;
        public Action Show { get; set; } = null!;

        protected override void OnEnabled() => (shown, window) = (default, null);

        // Late in the frame: whoever makes a display has told it by then what to show.
        protected override void OnLateUpdate(float seconds)
        {
            var now = (News.Count, 1 + (long)Time.RealNow);
            if (now == shown || !Owner.IsAwake)
                return;
            // A window that fades out stays as the player has left it.
            window ??= Owner as UIWindow ?? Node.GetAbove<UIWindow>();
            if (window is { IsWindowOpened: false })
                return;
            Guard.Call(Show);
            // What showing it has changed itself is no news to it.
            shown = now with { Item1 = News.Count };
        }
    }
}
