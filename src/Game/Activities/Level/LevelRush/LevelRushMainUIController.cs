/*
 * Shows the running cycle's progress and present, and separately the reward of a cycle that was
 * reached. The main window fills itself on opening, then shows the present's contents in a tip
 * bubble, which the gift button can call up again and which closes with the window. SetData,
 * called after opening, tells where the player came from, and OpenStartUI uses that to choose the
 * start window to return to. The reward window only displays what the model has already granted,
 * and runs its callback when closed.
 */
using EntryMode = Dwellory.LevelRushActivityModel.MainUIEntryMode;

namespace Dwellory;

/// <summary>The running cycle: the cake that grows with the wins, and the present at its end.</summary>
public sealed class LevelRushMainUIController : LevelActivityWindow
{
    public const string Path = "UILevelRush/LevelRushMainUI";

    const float SecondsBeforeTip = 0.4f;

    /// <summary>
    /// Taken once, when the window object is made. UpdateActivityState raises the stored round when
    /// it begins a new cycle, and IsDue then turns false here.
    /// </summary>
    readonly int round = Model.GetStorageActivityData().Round;

    EntryMode m_EntryMode;
    int m_LevelId;

    protected override IActivity Activity => Model;
    protected override long TimeLeft => Model.TimeToWin;
    protected override string EarlyEnd => "&key.UI_levelrush_over";

    // The next cycle may begin in the frame in which this one ends.
    protected override bool IsDue => base.IsDue && round == Model.GetStorageActivityData().Round;

    static LevelRushActivityModel Model => LevelRushActivityModel.Instance;

    /// <summary>
    /// The badge calls this after opening the window. Opened from the main screen button, the
    /// window keeps Non and level 0.
    /// </summary>
    public void SetData(EntryMode entryMode, int levelId) => (m_EntryMode, m_LevelId) = (entryMode, levelId);

    protected override void PrivateAwake()
    {
        base.PrivateAwake();
        this.Bind(PlayButton, OnBtnPlay);
        this.Bind(Scene + "GiftButton", OnBtnGift);
    }

    protected override void OnOpenWindow(object[] objs)
    {
        if (Model.GetActiveLevelRushConfig() is not { } row)
            return;
        // Comes before the text below, because GetTargetProgress also writes what
        // GetTargetProgressString returns.
        this.Part<Slider>(Scene + "ProgressBar").Value = Model.GetTargetProgress();
        Write(Scene + "ProgressBar/Text", Model.GetTargetProgressString());
        Write(Main + "Words/Headline", Text("&key.UI_levelrush_goal", $"{row.LevelTarget}"));
        this.Part<Image>(Scene + "Cake").Sprite = LevelRushFloatingObjectController.CakeOf(Model.GetCompletedLevels());
        // The goal as a picture: a target of 9 wins shows cake 3, the one the player's own cake
        // reaches at the ninth win.
        this.Part<Image>(Scene + "WholeCake").Sprite = LevelRushFloatingObjectController.CakeOf(row.LevelTarget);
        Run(async () =>
        {
            await Wait.RealSeconds(SecondsBeforeTip);
            OnBtnGift();
        });
    }

    /// <summary>
    /// The tip is a window of its own and would otherwise stay open without the button it points
    /// at.
    /// </summary>
    protected override void OnCloseWindow(bool destroy) => UIManager.Instance.CloseWindow(LevelRushTipRewardController.Path, false);

    protected override void OnBtnClose()
    {
        Close();
        // Only a player who came from a level's start window is led back to one. With level 0 the
        // window just closes.
        if (m_LevelId > 0)
            OpenStartUI();
    }

    void OnBtnPlay()
    {
        Close();
        OpenStartUI();
        Report(OpsEventAction.Play);
    }

    void OnBtnGift()
    {
        // Without configured tiers there is no reward to show, and no bubble opens.
        if (Model.GetProceeds() is { } tier)
            UIManager.Instance.OpenWindow<LevelRushTipRewardController>()?.ShowRewards(tier, this.Part(Scene + "GiftButton"), 0, 0);
    }

    void OpenStartUI()
    {
        // The level is over, so there is no start window to return to. Otherwise the activity's
        // own start window goes first, then the level that was handed over, and last the next
        // level.
        if (m_EntryMode == EntryMode.GameOverUI)
            return;
        if (m_EntryMode == EntryMode.ActivityStartUI)
            ActivityRestaurantModel.Instance.OpenStartUI();
        else if (m_LevelId > 0)
            GameMain.App.WorldMgr.OpenStartUIWithLevelId(m_LevelId, -1);
        else
            GameMain.App.WorldMgr.OpenNextStartUI();
    }
}

/// <summary>What lies in the cycle's present.</summary>
public sealed class LevelRushTipRewardController : TipBubble
{
    public const string Path = "UILevelRush/LevelRushTipReward";

    List<LevelRushTipRewardCellController> m_RewardCellList = [];

    Node Content => this.Part("Root/RewardsContent");

    public void ShowRewards(IEnumerable<Proceeds> proceeds, Node node, int offsetX, int offsetY)
    {
        // The bubble can be filled again by another tap on the gift, so the old cells go back
        // before new ones are spawned.
        RewardView.Recycle(m_RewardCellList);
        m_RewardCellList = RewardView.Spawn<LevelRushTipRewardCellController>("UI/UILevelRush/LevelRushTipRewardCell",
            Content, proceeds);
        PlaceAt(node, offsetX, offsetY);
    }

    protected override void PrivateAwake() => Bind(this.Part("Root"), Content);
    protected override void OnCloseWindow(bool destroy) => RewardView.Recycle(m_RewardCellList);
}

/// <summary>The reward of a cycle, which is the player's already.</summary>
public sealed class LevelRushGetRewardController : ActivityWindow
{
    public const string Path = "UILevelRush/LevelRushGetReward";

    const string CELL_OBJ_PATH = "UI/UILevelRush/LevelRushGetRewardCell";

    List<LevelRushGetRewardCellController> m_RewardCellList = [];

    protected override IActivity Activity => LevelRushActivityModel.Instance;

    /// <summary>
    /// CheckClaimReward marks the cycle as claimed and grants the tier before it calls this, so
    /// closing the window adds nothing to the player's items. The callback may be null.
    /// </summary>
    public void ShowRewards(IEnumerable<Proceeds> proceeds, Action? callback)
    {
        RewardView.Recycle(m_RewardCellList);
        m_RewardCellList = RewardView.Spawn<LevelRushGetRewardCellController>(CELL_OBJ_PATH,
            this.Part("Root/RewardsContent"), proceeds);
        WhenClosed(callback);
        AudioManager.PlaySound("sfx_spin_activity_get_reward");
        Report(OpsEventAction.PopReward);
    }

    protected override void PrivateAwake() => BindClose("Root/ClaimButton");
    protected override void OnCloseWindow(bool destroy) => RewardView.Recycle(m_RewardCellList);

    protected override void OnBtnClose()
    {
        // Reports the claim only; the reward was granted before the window opened.
        Report(OpsEventAction.ClaimReward);
        Close();
    }
}

/// <summary>
/// Passes the names of its icon and amount nodes to RewardView, so a template for this cell needs
/// nodes with these names.
/// </summary>
public class LevelRushGetRewardCellController() : RewardView("IconImage", "QuantityText", AmountStyle.Plain)
{
    [NotUsed] public void SetData(int resourcesId, int amount) => Show(new Proceeds(resourcesId, amount));
}

/// <summary>
/// Adds nothing to its base, but gives the tip bubble a cell type of its own to spawn from its own
/// template.
/// </summary>
public sealed class LevelRushTipRewardCellController : LevelRushGetRewardCellController;
