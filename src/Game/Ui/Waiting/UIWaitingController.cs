/*
 * Lies over the game during a wait and closes itself when the time is up. SetData restarts the
 * clock and hides the circle, ShowCircle brings circle and background in after the delay, and
 * OnUpdate turns the circle and counts towards the timeout.
 */
namespace Dwellory;

/// <summary>The cover of <see cref="WaitingManager"/>.</summary>
public sealed class UIWaitingController : UIWindow
{
    public const string Path = "UICommon/UIWaiting";

    const int Order = 9000;
    /// <summary>
    /// A full turn takes 360 / 200 = 1.8 seconds.
    /// </summary>
    const float DegreesPerSecond = -200;

    Node circle = null!;
    Panel background = null!;
    float originAlpha;
    float tick;
    float timeOut;

    protected override void PrivateAwake()
    {
        CurrentUIType.IsLockMapMove = false;
        mClearExcept = true;
        isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
        circle = this.Part("Image");
        background = this.Part<Panel>("");
        // Read before SetData can set the alpha to 0, as ShowCircle restores this value.
        originAlpha = background.Color.A;
        foreach (var canvas in Node.GetAllInTree<Canvas>())
            canvas.Order = Order;
    }

    /// <summary>Starts a new wait.</summary>
    public void SetData(float timeOut, float delayTime)
    {
        (tick, this.timeOut) = (0, timeOut);
        circle.Active = false;
        if (delayTime > 0)
            SetBackground(0);
        // Ends the delay of an earlier wait, which would otherwise show the circle too early for
        // this one.
        EndFlows();
        Run(() => ShowCircle(delayTime));
    }

    async Task ShowCircle(float delay)
    {
        await Wait.Frame;
        await Wait.RealSeconds(delay);
        circle.Active = true;
        SetBackground(originAlpha);
    }

    void SetBackground(float alpha) => background.Color = background.Color with { A = alpha };

    protected override void OnUpdate(float seconds)
    {
        circle.Rotation += DegreesPerSecond * seconds;
        // The delay counts too: a timeOut of 10 with a delay of 2 leaves the circle about 8
        // seconds.
        tick += seconds;
        if (timeOut <= tick)
            CloseWindowWithinUIMgr(false);
    }
}
