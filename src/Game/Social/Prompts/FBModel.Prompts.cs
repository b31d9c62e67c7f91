/*
 * Holds the conditions under which the like and connect windows may open, and the saved days and
 * flags those conditions read. The two prompts exclude each other: liking needs a bound Facebook
 * account, connecting needs that there is none.
 */
namespace Dwellory;

/// <summary>When the game asks to be liked, or to connect.</summary>
public sealed partial class FBModel
{
    /// <summary>The offer to connect has become due for the first time ever, and is not answered yet.</summary>
    public bool IsFirstBindPop { get; set; }

    /// <summary>
    /// The first obstacle found is the one logged, and the checks after ?? run only when
    /// ObstacleAfterWin gives null. A connected player who last answered yesterday without liking
    /// passes them all.
    /// </summary>
    public bool ShouldPopUpFBLikeUs() => PromptRule.Allows("Like us",
        PromptRule.ObstacleAfterWin(Config.Common.GlobalConfig.LikeUsUnlockLevel)
        ?? (ShouldShowFBBindingIcon() ? "not connected"
            : Save.LikeUsData.IsLiked ? "liked already"
            : Save.LikeUsData.Dt.IsToday(Time.UtcMilliseconds) ? "answered today"
            : null));

    public void RecordLikeUsPopToday() => Save.LikeUsData.Dt = Countdown.OfDay(Time.UtcMilliseconds);

    public void LikeUs() => Save.LikeUsData.IsLiked = true;

    [NotUsed]
    public bool IsShouldPopFBLoginFirst()
    {
        if (!ShouldShowFBBindingIcon() || !UserDataMoudule.Instance.IsLevelUnlocked(Config.Common.GlobalConfig.FacebookLoginUnlockLevel)
            || Save.FacebookLoginLastPopTime.IsToday(Time.UtcMilliseconds))
            return false;
        // A default time means the offer was never made. This check has effects: until
        // PopFBLoginFirst stores a time, each call that gets here sets the flag and reports again.
        if (Save.FacebookLoginLastPopTime == default)
        {
            IsFirstBindPop = true;
            DIZE.SendGameEvent(GameEventType.GameEventBindFacebookPop);
        }
        return true;
    }

    [NotUsed]
    public void PopFBLoginFirst()
    {
        Save.FacebookLoginLastPopTime = Countdown.OfDay(Time.UtcMilliseconds);
        UIManager.Instance.OpenWindow<FBLoginFirstController>();
    }

    public bool ShouldShowFBBindingIcon() => !AccountManager.Instance.HasBindFacebook();
}
