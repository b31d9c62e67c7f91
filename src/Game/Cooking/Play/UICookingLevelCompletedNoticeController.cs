namespace Dwellory;

/// <summary>Announces a won level and leads to its reward.</summary>
public sealed class UICookingLevelCompletedNoticeController : UIWindow
{
    public const string Path = CookGameUIPath.LevelCompletedNotice;

    LevelCollection level = null!;

    protected override void PrivateAwake() => Node.Get<Animator>()?.OnEvent(this, nameof(AnimEvent_ShowPanel), AnimEvent_ShowPanel);

    public void Init(LevelCollection levelCollection)
    {
        level = levelCollection;
        AudioManager.StopAllMusic();
        AudioManager.PlaySound("sfx_win");
    }

    /// <summary>The banner has been read.</summary>
    public void AnimEvent_ShowPanel() => GameEndHelper.ShowGameRewardUI(level);
}
