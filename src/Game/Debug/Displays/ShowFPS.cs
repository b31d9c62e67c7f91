namespace Dwellory;

/// <summary>Counts the frames of a second.</summary>
public sealed class ShowFPS : Component
{
    // The first frame shows a value at once.
    int frames = 30;
    float time = 1; // seconds
    Label mFpsText = null!;

    protected override void OnCreated() => mFpsText = this.Part<Label>("Text");

    protected override void OnUpdate(float seconds)
    {
        mFpsText.Node.Active = UIRoot.Instance.ShowsDebugTexts;
        frames++;
        time += Time.RealDelta;
        if (time <= 1)
            return;
        mFpsText.Text = $"FPS:{frames / time:f1}";
        (frames, time) = (0, 0);
    }
}

/// <summary>The button that shows and hides the frame counter and the status text.</summary>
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
