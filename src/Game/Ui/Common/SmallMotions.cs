using System.Numerics;

namespace Dwellory;

/// <summary>The small motions that all windows share.</summary>
public static class SmallMotions
{
    const int StepsPerSecond = 30;

    static readonly Dictionary<string, (Node Node, Vector2 Scale, Tween Tween)> pulses = [];

    /// <summary>A part of a window pops open. A whole window comes and goes by its clips.</summary>
    public static Tween PopOpen(this Node node)
    {
        Tween.KillAll(node);
        node.SetScale(0);
        return Tween.Sequence(node, node.ScaleTo(1.1f, 0.16f), node.ScaleTo(1, 0.08f)).InRealTime();
    }

    /// <summary>
    /// Pulses an object, or with <paramref name="checkTag"/> all tagged ones in it. Quick presses always start from the
    /// object's own size.
    /// </summary>
    public static void Pulse(this Node node, string key, bool checkTag = false)
    {
        foreach (var target in checkTag ? node.FindPulsing() : [node])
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
    public static List<Node> FindPulsing(this Node root)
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
    public static Task RunTo(this Slider slider, float to, float seconds, Action? then = null) =>
        Jump(slider.Value, to, seconds, value => slider.Value = value, () =>
        {
            slider.Value = to;
            then?.Invoke();
        });

    /// <summary>Counts a number up or down.</summary>
    public static Task Count(this LocalizeTextLabel label, int from, int to, float seconds, string prefix = "", string suffix = "")
    {
        return Jump(from, to, seconds, value => Show((int)value), () => Show(to));

        void Show(int number) => label.SetText(prefix + number + suffix);
    }

    static async Task Jump(float from, float to, float seconds, Action<float> show, Action end)
    {
        var count = (int)(seconds * StepsPerSecond);
        for (var i = 0; i < count; i++)
        {
            show(from + (to - from) / count * i);
            await Wait.Seconds(seconds / count);
        }
        end();
    }

    /// <summary>Glides into a state and calls back when it is over, even if the caller is gone by then.</summary>
    public static void PlayThen(this Animator? animator, string state, Action? then)
    {
        if (animator is null)
            then?.Invoke();
        else
            UIRoot.Instance.Run(() => animator.PlayToEnd(state, then));
    }

    public static async Task PlayToEnd(this Animator animator, string state, Action? then)
    {
        _ = animator.Play(state, fade: 0.2f);
        await Wait.Seconds(animator.Length(state));
        then?.Invoke();
    }
}
