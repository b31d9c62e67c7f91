/*
 * Asks for confirmation before a level is abandoned, with a note that depends on whether the score
 * has reached the goal. Init has to run first, because OnClickExit reads LevelCollection. Closing
 * leaves the level as it is, while exiting reports the result and goes to the world.
 */
namespace Dwellory;

/// <summary>Asks once more before a level is given up.</summary>
public sealed class UICookingExitController : UIWindow
{
    public const string Path = CookGameUIPath.Exit;

    LocalizeTextLabel TitleText = null!;

    public LevelCollection LevelCollection { get; private set; } = null!;

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.ReverseChange;
        isPlayDefaultCloseAudio = false;
        TitleText = this.Part<LocalizeTextLabel>("Exit/TitleText");
        this.Bind("Exit/close", OnClickClose);
        this.Bind("Exit/Button", OnClickExit);
    }

    public void Init(LevelCollection levelCollection)
    {
        LevelCollection = levelCollection;
        TitleText.SetText(UICookingLevelPauseController.TitleOf(levelCollection));
        // Reaching the goal exactly counts as won: 500 of 500 shows Win, 499 shows Cost.
        var hasWon = levelCollection.LevelResult is var result && result.CurrentScore >= result.NeedScore;
        this.Part("Exit/Win").Active = hasWon;
        this.Part("Exit/Cost").Active = !hasWon;
    }

    void OnClickClose()
    {
        AudioManager.PlaySound("sfx_panel_out");
        CloseWindowWithinUIMgr(false);
    }

    /// <summary>
    /// Public, as the pause window calls it directly once its own warning has been confirmed.
    /// </summary>
    public void OnClickExit()
    {
        LevelCollection.LevelResult.SendEvent(isFromQuit: true);
        UIManager.Instance.ClearAllWindows();
        LevelExit.ToWorld();
    }
}
