namespace Dwellory;

/// <summary>Counts the frames of a second for the makers.</summary>
public sealed class ShowFPS : Component
{
    // The first frame shows a value at once.
    int frames = 30;
    float time = 1; // seconds

    protected override void OnUpdate(float seconds)
    {
        var label = this.Part<Label>("");
        var root = UIRoot.Instance;
        label.Color = label.Color.WithAlpha(root.CloseDebug || root.CloseFPS ? 0 : 1);
        frames++;
        time += Time.RealDelta;
        if (time <= 1)
            return;
        label.Text = $"FPS:{frames / time:f1}";
        (frames, time) = (0, 0);
    }
}

/// <summary>The button that shows and hides the frame counter.</summary>
public sealed class FpsButtonController : Component
{
    protected override void OnStarted()
    {
        this.Bind("", OnClickRootButton);
        UIRoot.Instance.FpsButtonController = this;
        Node.Active = !UIRoot.Instance.CloseDebug;
    }

    static void OnClickRootButton() => UIRoot.Instance.CloseFPS = !UIRoot.Instance.CloseFPS;
}
