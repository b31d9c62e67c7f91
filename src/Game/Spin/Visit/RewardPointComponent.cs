namespace Dwellory;

/// <summary>Marks a dig point on the visited map, and owns the widget that hovers over it.</summary>
public sealed class RewardPointComponent : Component
{
    UIVisitRewardPointController? widget;

    public bool IsDiged => widget?.IsDiged ?? true;

    /// <summary>
    /// Marks a place with a hidden widget. The mark hangs beside the area's art, which a download may replace meanwhile.
    /// </summary>
    public static RewardPointComponent At(Node place, Node parent)
    {
        var point = parent.AddChild("Dig" + place.Name).Add<RewardPointComponent>();
        point.Node.WorldPosition = place.WorldPosition;
        point.widget = GameMain.App.ObjectPoolMgr.SpawnSceneObject("UI/UIVisit/UIVisitRewardPoint", UIRoot.Instance.mWorldUIRoot)
            ?.GetOrAdd<UIVisitRewardPointController>();
        point.widget?.SetData(point);
        return point;
    }

    public void ShowOrHide(bool show, float delay)
    {
        EndFlows();
        if (!show || delay <= 0)
            widget?.ShowContent(show);
        else
            Run(async () =>
            {
                await Wait.RealSeconds(delay);
                widget?.ShowContent(true);
            });
    }

    public void OnRecycle()
    {
        widget?.OnRecycle();
        Node.Destroy();
    }
}

/// <summary>The pin over a dig point, and the digging once it is tapped.</summary>
public sealed class UIVisitRewardPointController : FollowTargetBase
{
    const float DigSeconds = 1.5f;

    Node? digging;

    public bool IsDiged { get; private set; }

    protected override void OnCreated() => this.Bind("RewaedPointButton", OnBtnDig);

    public void SetData(RewardPointComponent point)
    {
        FollowTarget(Node, point.Node);
        IsDiged = false;
        ShowContent(false);
    }

    public void ShowContent(bool show) => this.Part("AreaCircleImage").Active = this.Part("RewaedPointButton").Active = show;

    public void OnRecycle()
    {
        SceneObjectPoolManager.Return(digging);
        digging = null;
        SceneObjectPoolManager.Return(Node);
    }

    // A pin is a button: it keeps its size at any zoom.
    protected override void OnLateUpdate(float seconds)
    {
        base.OnLateUpdate(seconds);
        Node.SetScale(1);
    }

    void OnBtnDig()
    {
        if (IsDiged || GameMain.App.VisitMgr.DigOnce() is not { } found)
            return;
        IsDiged = true;
        Node.MoveToFront();
        digging = GameMain.App.ObjectPoolMgr.SpawnSceneObject("UI/UIVisit/Visit_Digging", Node);
        AudioManager.PlaySound("sfx_visit_dig");
        Run(() => ShowDigAni(found));
    }

    async Task ShowDigAni(DigResult found)
    {
        if (digging is null)
            DebugUtil.LogError("ShowDigAni::m_DigObj==null");
        digging?.Part<Label>("CoinNumber").Text = "+" + Utils.FormatNumber(found.m_ItemCount);
        if (digging?.Part<Label>("CoinImage/Triple") is { } multiple)
            (multiple.Text, multiple.Enabled) = ($"x{SpinModule.Instance.TripBet}", SpinModule.Instance.TripBet > 1);
        await Wait.RealSeconds(DigSeconds);
        _ = digging?.Get<Animator>()?.Play(found.m_RewardType switch
        {
            DigRewardType.BuildCoin => "Visit_Digging_Coin",
            DigRewardType.Chest => "Visit_Digging_Box",
            _ => "Visit_Digging_Nothing",
        });
        GameMain.App.VisitMgr.DigOnceEnd();
    }
}
