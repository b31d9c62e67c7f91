using System.Numerics;

namespace Dwellory;

/// <summary>A blurred picture of the map, laid over it while people speak. It goes when the map's camera moves.</summary>
sealed class StoryBackdrop : Component
{
    const float Sigma = 2.5f;
    const float FadeSeconds = 0.25f;

    Matrix3x2? view;

    static Camera MapCamera => SceneRoot.Instance.mSceneCamera;

    public void Blur()
    {
        if (view == MapCamera.View)
            return;
        view = MapCamera.View;
        Node.Alpha = 0;
        Run(TakePicture);
    }

    // What has just changed on the map, such as the name on its sign, shows at the end of the frame.
    async Task TakePicture()
    {
        await Wait.EndOfFrame;
        var screen = UIRoot.Instance.mUICamera;
        screen.Enabled = false;
        this.Part<Image>("").Sprite = Snapshot.OfStage().Blurred(Sigma).ToSprite();
        screen.Enabled = true;
        if (view is not null)
            FadeTo(1);
    }

    public void Sharpen()
    {
        view = null;
        FadeTo(0);
    }

    public void Clear()
    {
        Tween.KillAll(Node);
        (view, this.Part<Image>("").Sprite) = (null, null);
    }

    void FadeTo(float alpha)
    {
        Tween.KillAll(Node);
        Node.FadeTo(alpha, FadeSeconds).InRealTime();
    }

    protected override void OnLateUpdate(float seconds)
    {
        if (view is { } taken && taken != MapCamera.View)
            Sharpen();
    }
}
