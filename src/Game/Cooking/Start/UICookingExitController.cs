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
        var result = levelCollection.LevelResult;
        this.Part<LocalizeTextLabel>("Exit/Cost").SetTerm(result.CurrentScore >= result.NeedScore ? "&key.UI_exit_win" : "&key.UI_exit_cost");
    }

    void OnClickClose()
    {
        AudioManager.PlaySound("sfx_panel_out");
        CloseWindowWithinUIMgr(false);
    }

    public void OnClickExit()
    {
        LevelCollection.LevelResult.SendEvent(isFromQuit: true);
        UIManager.Instance.ClearAllWindows();
        LevelExit.ToWorld();
    }
}
