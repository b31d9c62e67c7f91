/*
 * Shows the state of PropsRushActivityModel in three places: the notice window, a badge inside
 * other windows, and a warning for who gives up a level. All three fill their boost and reward
 * through ShowSection and hand their drawing to Follow, so nothing is kept here but the flag
 * leadsBack. AddTo gives the badge its entry mode and level, and a click hands both on to the
 * notice, which decides by them where closing leads. Progress must be asked of the model before
 * its text.
 */
using EntryMode = Dwellory.LevelRushActivityModel.MainUIEntryMode;

namespace Dwellory;

/// <summary>Which boost counts today, and what it brings.</summary>
public sealed class UIPropsRushNoticeController : LevelActivityWindow
{
    public const string Path = "UIPropsRush/UIPropsRushNotice";

    bool leadsBack;

    protected override IActivity Activity => Model;

    static PropsRushActivityModel Model => PropsRushActivityModel.Instance;

    /// <summary>
    /// Runs after the window is opened, which is early enough because only OnBtnClose reads the
    /// flag. The daily invitation doesn't call it, so closing that one leads nowhere.
    /// </summary>
    public void SetData(EntryMode entryMode, int levelId) => leadsBack = entryMode == EntryMode.ActivityStartUI && levelId > 0;

    /// <summary>Fills the "BoostIcon", "RewardIcon" and "RewardText" of a template.</summary>
    public static void ShowSection(Node group)
    {
        // Without a target or a reward, as when the day is done, the template keeps what it showed
        // before.
        if (Model.Target is not { } target || Model.Reward is not { } reward)
            return;
        group.Part<Image>("BoostIcon").Sprite = Icons.OfResource(target.m_ResourceId);
        group.Part<Image>("RewardIcon").Sprite = Icons.OfResource(reward.m_ResourceId);
        group.Part<LocalizeTextLabel>("RewardText").SetText(RewardView.AmountText(reward, AmountStyle.Times));
    }

    protected override void PrivateAwake()
    {
        base.PrivateAwake();
        this.Bind(PlayButton, OnBtnPlay);
        this.Follow(ShowDay);
    }

    // The day may change while the window stands.
    void ShowDay()
    {
        ShowSection(this.Part(Scene + "Section"));
        // This call must precede the next one: GetTargetProgress also writes the string that
        // GetTargetProgressString merely returns.
        this.Part<Slider>(Scene + "ProgressBar").Value = Model.GetTargetProgress();
        Write(Scene + "ProgressBar/Text", Model.GetTargetProgressString());
        if (Model.GetActiveConfig()?.GetLastReward() is { } last)
        {
            this.Part<Image>(Scene + "Box/Icon").Sprite = Icons.OfResource(last.m_ResourceId);
            Write(Scene + "Box/Text", RewardView.AmountText(last, AmountStyle.Times));
        }
        // Without a target the lookup goes by id 0; if it finds no boost, the headline stays as it
        // is.
        if (StoreUIModel.Instance.GetBoostConfig(Model.Target?.m_ResourceId ?? 0) is { } boost)
            Write(Main + "Words/Headline", Text("&key.UI_activity_itemrush_shell_txt1", Text(boost.Name)));
    }

    protected override void OnBtnClose()
    {
        Close();
        if (leadsBack && IsDue)
            ActivityRestaurantModel.Instance.OpenStartUI();
    }

    void OnBtnPlay()
    {
        Close();
        ActivityRestaurantModel.Instance.OpenStartUI();
        DIZE.SendEvent(new OpsEvent
        {
            EventId = Model.ActivityId,
            EventType = OpsEventType.PropRush,
            EventAction = OpsEventAction.Play,
            Data1 = $"{Model.SectionId}",
        });
    }
}

public sealed class UIPropRushFloatingObjectController : LevelBadge
{
    static PropsRushActivityModel Model => PropsRushActivityModel.Instance;

    /// <summary>
    /// Counts to the next day of the run, or to its end if that is nearer. With day number 1 and 30
    /// hours gone since the start, the boundary lies at 48 hours, so 18 are left.
    /// </summary>
    protected override long TimeLeft => Model.GetRefreshLeftTime();

    /// <summary>Puts the badge among a window's others, if the rush is on.</summary>
    public static void AddTo(Node group, EntryMode entryMode, int levelId)
    {
        // The model also counts as closed when the day has no section left or the activity
        // restaurant is shut, so no badge appears then either.
        if (Model.IsActivityOpened())
            Create<UIPropRushFloatingObjectController>("UI/UIPropsRush/UIPropRushFloatingObject", group)?.SetData(entryMode, levelId);
    }

    protected override void OnStarted() => this.Follow(() =>
    {
        // Arguments are evaluated from left to right, so the progress is computed before its text
        // is read.
        ShowProgress(Model.GetTargetProgress(), Model.GetTargetProgressString());
        UIPropsRushNoticeController.ShowSection(this.Part("Root"));
    });

    protected override void OnClicked()
    {
        CloseHost();
        UIManager.Instance.OpenWindow<UIPropsRushNoticeController>()?.SetData(m_EntryMode, m_LevelId);
        // Needs no data: for PopMain the model itself fills in the row's id and the section.
        Model.SendBI(OpsEventAction.PopMain);
    }
}

/// <summary>Shows who gives up how far the level would bring the rush.</summary>
public sealed class UIPropsRushConfirmNoticeController : GiveUpWarning
{
    public const string Path = "UIPropsRush/UIPropsRushConfirmNotice";

    protected override void PrivateAwake()
    {
        base.PrivateAwake();
        this.Follow(ShowDay);
    }

    void ShowDay()
    {
        const string Scene = Main + "TextureGroup/";
        var model = PropsRushActivityModel.Instance;
        var progress = model.GetTargetProgress();
        this.Part<Slider>(Scene + "CurrentBar").Value = progress;
        // One more won level adds one part of the amount: with progress 0.4 and an amount of 5 the
        // bar shows 0.6. The lower bound of 1 keeps an amount of 0 from dividing by zero.
        this.Part<Slider>(Scene + "NextBar").Value = progress + 1f / Math.Max(1, model.Target?.m_Amount ?? 1);
        UIPropsRushNoticeController.ShowSection(this.Part(Scene + "Section"));
    }
}
