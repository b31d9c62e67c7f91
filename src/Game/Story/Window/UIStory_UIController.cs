/*
 * Shows one picture and reports back when the window closes. SetData supplies the picture and the
 * callback, a tap runs Disappear, and one second later Close leads to OnCloseWindow, which invokes
 * the callback.
 */
namespace Dwellory;

/// <summary>The story's picture panel as a window of its own: one picture, until it is tapped.</summary>
[NotUsed]
public sealed class UIStory_UIController : UIWindow
{
    public const string Path = "UIStory/UIStory_UI";

    const float SecondsToDisappear = 1;

    Animator animator = null!;
    Image picture = null!;
    Action? nextCallback;

    protected override void PrivateAwake()
    {
        (animator, picture) = (this.Part<Animator>("Panel"), this.Part<Image>("Panel/CG"));
        this.Part<TouchArea>("Panel/CG/Tap").OnClick(this, Disappear);
    }

    protected override void OnOpenWindow(object[] objs) => animator.Play(StoryPictures.ANIM_APPEAR);

    public void SetData(StoryConfig config, Action? nextCallback) =>
        (picture.Sprite, this.nextCallback) = (StoryPictures.GetStorySprite(config.LetterImage), nextCallback);

    public void Disappear()
    {
        // A second tap during the closing clip would otherwise schedule another Close.
        if (!TakesTaps)
            return;
        StopTakingTaps();
        animator.Play(StoryPictures.ANIM_DISAPPEAR);
        Tween.Later(SecondsToDisappear, Close, ignoreTimeScale: true);
    }

    protected override void OnCloseWindow(bool destroy)
    {
        // Taken out before the call, so that it runs once even if it leads back here.
        var callback = nextCallback;
        nextCallback = null;
        callback?.Invoke();
    }
}
