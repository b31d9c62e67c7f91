namespace Dwellory;

/// <summary>
/// The curtains between two scenes. They close, the next scene's bundles are fetched, the caller changes the scene, and
/// they open once that scene has loaded what it needs.
/// </summary>
public sealed class CurtainsLoadingController : Component
{
    const double CurtainSeconds = 1;

    Animator? curtains;
    LocalizeTextLabel? percentage;
    NextSceneResources? resources;
    CurtainsLoadingParm parm = new();
    Action? closed;
    Action? opened;
    double tipSince = double.MinValue;

    public void Init(CurtainsLoadingParm parm, Action? closed, Action? opened)
    {
        (this.parm, this.closed, this.opened) = (parm, closed, opened);
        Begin();
    }

    protected override void OnCreated()
    {
        curtains = Node.Get<Animator>();
        percentage = Node.Find("Info")?.GetOrAdd<LocalizeTextLabel>();
        Node.GetOrAdd<QuitQuestion>();
    }

    protected override void OnStarted() => this.ListenWhileShown<DownloadErrorEvent>(GiveUp);

    /// <summary>Shows another one of the loading tips, once a second at most.</summary>
    [NotUsed]
    public void LoadingText()
    {
        if (Time.RealNow - tipSince <= 1)
            return;
        tipSince = Time.RealNow;
        percentage?.SetText(GameTextUtils.GetRandomTip());
    }

    protected override void OnLateUpdate(float seconds)
    {
        if (percentage is null)
            return;
        percentage.Node.Active = resources is { IsFetching: true };
        if (percentage.Node.Active)
            percentage.SetText((resources!.Progress * 100).ToString("0.0") + "%");
    }

    void Begin()
    {
        EndFlows();
        Run(ChangeScene);
    }

    async Task ChangeScene()
    {
        curtains?.Play("Loading_cutains_appear");
        AudioManager.PlaySound("sfx_curtains_close");
        await Wait.RealSeconds(CurtainSeconds);
        resources = new NextSceneResources(parm);
        if (!await resources.Prepare())
        {
            await AskToRetry();
            return;
        }
        closed?.Invoke();
        await Wait.Until(() => parm.m_IsNextSceneResPreloaded);
        await Open();
        opened?.Invoke();
        Leave();
    }

    async Task Open()
    {
        curtains?.Play("Loading_cutains_disappear", fade: 0.2f);
        AudioManager.PlaySound("sfx_curtains_open");
        await Wait.RealSeconds(CurtainSeconds);
    }

    void Leave()
    {
        UIRoot.Instance.HideCookingLoading();
        Node.Destroy();
    }

    void GiveUp(BaseEvent _)
    {
        EndFlows();
        Run(AskToRetry);
    }

    async Task AskToRetry()
    {
        DownloadManager.Instance.AbortAllDownloadTask();
        if (await DownloadQuestion.Ask(this))
            Begin();
        else
            await StayHere();
    }

    /// <summary>Opens the curtains on the scene where the player was. From here on the game counts as offline.</summary>
    async Task StayHere()
    {
        VersionManager.Instance.StartOfflineMode();
        await Open();
        Leave();
    }
}
