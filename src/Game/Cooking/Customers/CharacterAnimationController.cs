using System.Numerics;

namespace Dwellory;

/// <summary>Plays the clips of a customer's figure and walks it about.</summary>
public sealed class CharacterAnimationController : Component
{
    Figure? figure;
    Node? sideView;
    CustomerHands? hands;
    Tween? theTweener;
    Action? currAction;

    /// <summary>The clip that plays; empty when the figure didn't have the one it was asked for.</summary>
    public string aniName { get; private set; } = "";

    protected override void OnCreated()
    {
        (figure, sideView) = (Node.GetInTree<Figure>(), Node.FindDeep("side"));
        figure?.OnCompleted(this, OnCompleted);
        hands = CustomerHands.TakeFrom(Node);
    }

    // The figure goes back to the pool: the end of this walk must not reach whoever takes it next.
    protected override void OnDisabled()
    {
        theTweener?.Kill();
        theTweener = null;
        hands?.Hide();
    }

    void OnCompleted(string clip)
    {
        if (clip != aniName)
            return;
        var action = currAction;
        currAction = null;
        action?.Invoke();
    }

    /// <param name="duration">Seconds until the callback comes; 0 for the end of the clip.</param>
    public bool Play(string animationName, bool loop, Action? callback, float duration)
    {
        var isPlaying = PlayAni(animationName, loop);
        if (duration <= 0)
            currAction = callback;
        else if (isPlaying && callback is not null)
            Run(async () =>
            {
                await Wait.Seconds(duration);
                callback();
            });
        return isPlaying;
    }

    public bool PlayAni(string animationName, bool loop)
    {
        aniName = "";
        if (animationName == "" || figure is null)
            return false;
        if (!figure.Has(animationName))
        {
            Log.Error($"The figure '{Node}' has no clip '{animationName}'.");
            return false;
        }
        figure.Play(animationName, loop);
        aniName = animationName;
        PlaceHands();
        return true;
    }

    /// <summary>Lays the hands on the counter where the figure stands now, if its clip has them there.</summary>
    public void PlaceHands()
    {
        if (Node.Active)
            hands?.Follow(aniName);
    }

    /// <summary>Walks behind all others, and then stands before all who still walk.</summary>
    public void WalkTo(float targetX, float speed, Action? callback)
    {
        var place = Node.SiblingIndex;
        Node.MoveToBack();
        sideView?.Scale = new Vector2(targetX < Node.Position.X ? -1 : 1, 1);
        theTweener = Node.MoveTo(new(targetX, Node.Position.Y), MathF.Abs(Node.Position.X - targetX) / speed).With(Ease.Linear).Then(() =>
        {
            theTweener = null;
            Node.SiblingIndex = Math.Max(place,
                Node.Parent!.Children.Count(static other => other.Get<CharacterAnimationController>() is { theTweener: not null }));
            callback?.Invoke();
        });
    }

    public void Stop() => theTweener?.IsPaused = true;
    public void Resume() => theTweener?.IsPaused = false;

    [NotUsed] public void SetSkin(string name) => figure?.Skin = name;
}
