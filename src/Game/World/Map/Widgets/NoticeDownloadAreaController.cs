/*
 * Polls the download of one area while the window is open and turns its state into what the player
 * sees. SetData names the area and registers the callbacks; after that each update runs Refresh,
 * which sets the buttons, the text and isComplete. Confirm and close both just close the window,
 * so isComplete alone decides whether the completion callback runs.
 */
namespace Dwellory;

/// <summary>Offers to fetch the art of an area that the player wants to see.</summary>
public sealed class NoticeDownloadAreaController : UIWindow
{
    public const string Path = "UICommon/NoticeDownloadArea";

    const string Description = "NoticeDownloadArea/MiddleGroup/Text";

    DownloadProgress progress = null!;
    Button download = null!, confirm = null!, close = null!;
    int areaId;
    bool isComplete;

    protected override void PrivateAwake()
    {
        progress = new(this.Part<LocalizeTextLabel>("NoticeDownloadArea/MiddleGroup/ProgressText"),
            this.Part<Slider>("NoticeDownloadArea/MiddleGroup/Bar"));
        download = this.Bind("NoticeDownloadArea/BottomGroup/DownloadButton", OnDownload);
        confirm = this.Bind("NoticeDownloadArea/BottomGroup/ConfirmButton", Close);
        close = this.Bind("NoticeDownloadArea/TopGroup/CloseButton", Close);
    }

    /// <param name="completeCallBack">Runs after <paramref name="closeCallBack"/> if the art has come.</param>
    public void SetData(int areaId, Action? closeCallBack, Action? completeCallBack, bool hasCloseButton)
    {
        this.areaId = areaId;
        WhenClosed(closeCallBack);
        // Reads isComplete at closing time, not now: closing at 40% runs only closeCallBack,
        // closing after the end runs both.
        WhenClosed(() =>
        {
            if (isComplete)
                completeCallBack?.Invoke();
        });
        (close.Node.Active, confirm.Node.Active) = (hasCloseButton, false);
        this.Part<LocalizeTextLabel>(Description).SetTerm("&key.UI_area_download_desc");
        this.Part<LocalizeTextLabel>("NoticeDownloadArea/Title/Text")
            .SetTerm(Config.Decoration.GetMapAreaConfig(areaId)?.AreaName ?? "");
        Refresh();
    }

    protected override void OnUpdate(float seconds) => Refresh();

    void Refresh()
    {
        var status = progress.Show(areaId);
        // An area without a download task also counts as None, so the button stays until a task
        // reports another status.
        download.Node.Active = status == AssetManager.GroupTaskStatus.None;
        // A confirm button that is still hidden marks the first refresh after the end, so the text
        // changes once. The button must therefore be shown after this test.
        if (status == AssetManager.GroupTaskStatus.Finished && !confirm.Node.Active)
            this.Part<LocalizeTextLabel>(Description).SetTerm("&key.UI_area_download_done");
        confirm.Node.Active = isComplete = status == AssetManager.GroupTaskStatus.Finished;
    }

    void OnDownload()
    {
        GameMain.App.DecorationMgr.DownloadAreaResource(areaId, endProtect: true, showFailInfo: true);
        Refresh();
    }
}
