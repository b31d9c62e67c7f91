using System.Numerics;

namespace Dwellory;

/// <summary>The small motions that all windows share.</summary>
public static partial class CommonUtils
{
    const int StepsPerSecond = 30;

    static readonly Dictionary<string, (Node Node, Vector2 Scale, Tween Tween)> pulses = [];

    /// <summary>A part of a window pops open. A whole window comes and goes by its clips.</summary>
    public static Tween TweenOpen(Node node)
    {
        Tween.KillAll(node);
        node.SetScale(0);
        return Tween.Sequence(node, node.ScaleTo(1.1f, 0.16f), node.ScaleTo(1, 0.08f)).InRealTime();
    }

    /// <summary>A part of a window pops before it goes; the caller hides it in the callback.</summary>
    public static Tween TweenClose(Node node, Action? callback)
    {
        Tween.KillAll(node);
        node.SetScale(1);
        return Tween.Sequence(node, node.ScaleTo(1.1f, 0.08f), node.ScaleTo(1, 0.08f)).InRealTime().Then(() => callback?.Invoke());
    }

    public static Tween TweenBuyBoost(Node node) => Tween.Sequence(node, node.ScaleTo(1.2f, 0.1f), node.ScaleTo(1, 0.05f));

    /// <summary>
    /// Pulses an object, or with <paramref name="checkTag"/> all tagged ones in it. Quick presses always start from the
    /// object's own size.
    /// </summary>
    public static void DoScale(Node node, string key, bool checkTag = false)
    {
        foreach (var target in checkTag ? FindDoScaleChildren(node) : [node])
        {
            var name = $"{key}#{target.Parent?.Parent?.Name}#{target.Parent?.Name}#{target.Name}";
            if (pulses.TryGetValue(name, out var running) && running.Node == target)
            {
                running.Tween.Kill();
                target.Scale = running.Scale;
            }
            var own = target.Scale;
            var pulse = Tween.Sequence(target, target.ScaleTo(own * 1.1f, 0.08f), target.ScaleTo(own, 0.08f))
                .Then(() => pulses.Remove(name));
            pulses[name] = (target, own, pulse);
        }
    }

    /// <summary>The objects that pulse along with a pressed one: those with the tag, as far as they are shown.</summary>
    public static List<Node> FindDoScaleChildren(Node root)
    {
        List<Node> found = [];
        Collect(root);
        return found;

        void Collect(Node node)
        {
            if (!node.Active)
                return;
            if (node.Tag == GameCommonConst.C_DoScaleTag)
                found.Add(node);
            foreach (var child in node.Children)
                Collect(child);
        }
    }

    /// <summary>Moves a bar in small steps and ends exactly on <paramref name="to"/>.</summary>
    public static Task DoProgressJump(Slider slider, float from, float to, float time, Action? callback = null) =>
        Jump(from, to, time, value => slider.Value = value, () =>
        {
            slider.Value = to;
            callback?.Invoke();
        });

    /// <summary>Counts a number up or down.</summary>
    public static Task DoNumberJump(LocalizeTextLabel label, int from, int to, float time, string prefix = "", string suffix = "")
    {
        return Jump(from, to, time, value => Show((int)value), () => Show(to));

        void Show(int number) => label.SetText(prefix + number + suffix);
    }

    static async Task Jump(float from, float to, float time, Action<float> show, Action end)
    {
        var count = (int)(time * StepsPerSecond);
        for (var i = 0; i < count; i++)
        {
            show(from + (to - from) / count * i);
            await Wait.Seconds(time / count);
        }
        end();
    }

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

    /// <summary>Glides into a state and calls back when it is over, even if the caller is gone by then.</summary>
    public static void PlayAnimationWaitEnd(Animator? animator, string stateName, Action? callback)
    {
        if (animator is null)
            callback?.Invoke();
        else
            UIRoot.Instance.Run(() => _PlayAnimationWaitEnd(animator, stateName, callback));
    }

    static async Task _PlayAnimationWaitEnd(Animator animator, string stateName, Action? callback)
    {
        _ = animator.Play(stateName, fade: 0.2f);
        await Wait.Seconds(GetAnimTime(animator, stateName));
        callback?.Invoke();
    }
}
