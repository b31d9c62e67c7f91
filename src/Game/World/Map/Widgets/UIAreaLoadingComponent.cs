namespace Dwellory;

/// <summary>Hovers over an open area whose art is still to come: how far it is, and the button that fetches it.</summary>
public sealed class UIAreaLoadingComponent : FollowTargetBase
{
    public const string Template = "UI/UIWorld/UIWorldAreaLoading";

    DownloadProgress progress = null!;
    Button download = null!;

    public int areaId { get; private set; }

    protected override void OnCreated()
    {
        progress = new(this.Part<LocalizeTextLabel>("ProgressText"), this.Part<Slider>("Bar"));
        download = this.Bind("DownloadButton", OnDownload);
    }

    public void SetData(int areaId) => this.areaId = areaId;
    public void FollowTarget(Node target) => FollowTarget(Node, target);
    public void Show() => Node.Active = true;
    public void Hide() => Node.Active = false;

    protected override void OnLateUpdate(float seconds)
    {
        base.OnLateUpdate(seconds);
        // Over a locked area the button would promise something: its clouds stay when the art has come.
        var isOpen = GameMain.App.DecorationMgr.FindArea(areaId) is { IsUnlock: true };
        var waits = progress.Show(areaId) == AssetManager.GroupTaskStatus.None;
        download.Node.Active = isOpen && waits;
        progress.IsShown = isOpen && !waits;
    }

    void OnDownload()
    {
        switch (DeviceHelper.GetNetworkStatus())
        {
            case DeviceHelper.NetworkStatus.NoNetwork:
                NoticeController.TellNoNetwork();
                break;
            case DeviceHelper.NetworkStatus.Cellular:
                AskAboutCellularData();
                break;
            default:
                Download();
                break;
        }
    }

    void Download() => GameMain.App.DecorationMgr.DownloadAreaResource(areaId, endProtect: true, showFailInfo: true);

    void AskAboutCellularData() => Questions.Tell(new NoticeUIData
    {
        DescString = LocalizationManager.Instance.GetLocalizedString("&key.UI_network_cellular_noti"),
        OKCallback = Download,
        HasCancelButton = true,
        NoTweenClose = true,
        HasCloseButton = false,
    });
}

/// <summary>Shows how far the download of an area is, as a number and a bar.</summary>
sealed class DownloadProgress(LocalizeTextLabel text, Slider bar)
{
    float? shown = float.NaN;

    public bool IsShown { set => text.Node.Active = bar.Node.Active = value; }

    public AssetManager.GroupTaskStatus Show(int areaId)
    {
        var task = GameMain.App.DecorationMgr.FindAreaGroupTask(areaId);
        if (shown != task?.DownloadProgress)
        {
            shown = task?.DownloadProgress;
            text.SetText(shown is null ? "0%" : FormattableString.Invariant($"{shown * 100:#0.0}%"));
            bar.Value = shown ?? 0;
        }
        return task?.Status ?? AssetManager.GroupTaskStatus.None;
    }
}
