namespace Dwellory;

/// <summary>Asks once more before a level is given up.</summary>
public sealed class UICookingExitController : UIWindow
{
    LocalizeTextLabel TitleText = null!;
    Node mAniNode = null!;
    bool isLeaving;

    public LevelCollection LevelCollection { get; private set; } = null!;

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.ReverseChange;
        isPlayDefaultCloseAudio = false;
        mAniNode = this.Part("Exit");
        TitleText = this.Part<LocalizeTextLabel>("Exit/TitleText");
        this.Part<Button>("Exit/close").OnClick(this, OnClickClose);
        this.Part<Button>("Exit/Button").OnClick(this, OnClickExit);
    }

    protected override void OnOpenWindow(object[] objs)
    {
        isLeaving = false;
        CommonUtils.TweenOpen(mAniNode);
    }

    public void Init(LevelCollection levelCollection)
    {
        LevelCollection = levelCollection;
        TitleText.SetText(UICookingLevelPauseController.TitleOf(levelCollection));
    }

    void OnClickClose()
    {
        if (isLeaving)
            return;
        isLeaving = true;
        AudioManager.PlaySound("sfx_panel_out");
        CommonUtils.TweenClose(mAniNode, () => CloseWindowWithinUIMgr(false));
    }

    void OnClickExit()
    {
        if (isLeaving)
            return;
        isLeaving = true;
        LevelCollection.LevelResult.SendEvent(isFromQuit: true);
        UIManager.Instance.ClearAllWindows();
        LevelExit.ToWorld();
    }
}
