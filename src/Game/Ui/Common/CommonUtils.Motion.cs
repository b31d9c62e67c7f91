namespace Dwellory;

public static partial class CommonUtils
{
    public static Tween TweenOpen(Node node) => node.PopOpen();

    /// <summary>A part of a window pops before it goes; the caller hides it in the callback.</summary>
    public static Tween TweenClose(Node node, Action? callback)
    {
        Tween.KillAll(node);
        node.SetScale(1);
        return Tween.Sequence(node, node.ScaleTo(1.1f, 0.08f), node.ScaleTo(1, 0.08f)).InRealTime().Then(() => callback?.Invoke());
    }

    public static Tween TweenBuyBoost(Node node) => Tween.Sequence(node, node.ScaleTo(1.2f, 0.1f), node.ScaleTo(1, 0.05f));

    public static void DoScale(Node node, string key, bool checkTag = false) => node.Pulse(key, checkTag);
    public static List<Node> FindDoScaleChildren(Node root) => root.FindPulsing();

    public static Task DoProgressJump(Slider slider, float from, float to, float time, Action? callback = null)
    {
        slider.Value = from;
        return slider.RunTo(to, time, callback);
    }

    public static Task DoNumberJump(LocalizeTextLabel label, int from, int to, float time, string prefix = "", string suffix = "") =>
        label.Count(from, to, time, prefix, suffix);

    public static void PlayAnimationWaitEnd(Animator? animator, string stateName, Action? callback) =>
        animator.PlayThen(stateName, callback);

    public static Task _PlayAnimationWaitEnd(Animator animator, string stateName, Action? callback) =>
        animator.PlayToEnd(stateName, callback);

    /// <summary>Plays a state and, when it is over, the one that follows, and tells the caller.</summary>
    public static async Task PlayAnimation(Animator? animator, string stateName, string? endStateName = null, Action? action = null)
    {
        if (animator is null)
            return;
        _ = animator.Play(stateName);
        if (string.IsNullOrEmpty(endStateName) && action is null)
            return;
        await Wait.Seconds(GetAnimTime(animator, stateName));
        if (!string.IsNullOrEmpty(endStateName))
            _ = animator.Play(endStateName);
        action?.Invoke();
    }

    /// <summary>The length of a clip in seconds; 1 when the animator doesn't have it.</summary>
    public static float GetAnimTime(Animator animator, string clipName) => animator.Length(clipName);

    /// <summary>Begins a figure's first movement anew; it plays once.</summary>
    public static void ResetSkeletonAnim(Node? node) => node?.Get<Figure>()?.Restart(loop: false);

    public static Task SetActivityLayoutVertical() => EntryColumn.CloseGaps();
}
