/*
 * Init reads the reward of the won level into two totals and starts the appear animation, whose
 * events count the energy up: first the restaurant's part, then the combo's. A video that was
 * watched to its reward pays the same total again and counts on to the double. The confirm button
 * sends the level's result, closes the window and leads to the world; in automatic play it is
 * pressed after two seconds.
 */
namespace Dwellory;

/// <summary>Shows what a won level has earned: it has been the player's since the win.</summary>
public partial class UICookingCompleteRewardController : UIWindow
{
    public const string Path = CookGameUIPath.CompleteReward;

    const string Window = "UICookingCompleteReward/";
    const string Appear = "UICookingLevelCompleteReward_appear";
    const float CountSeconds = 0.5f, AutoPlaySeconds = 2;

    static readonly RewardedVideo video = new(RewardedVideoPositionEnum.E_GameWin);

    LocalizeTextLabel energy = null!;
    Animator? animator;
    Node watchButton = null!;

    public LevelCollection LevelCollection { get; private set; } = null!;
    /// <summary>
    /// Includes the combo's part: with 12 here and 5 for the combo, the restaurant has paid 12 - 5
    /// = 7.
    /// </summary>
    public int TotalSpinEnergyReward { get; protected set; }

    /// <summary>How much of it the longest combo has brought.</summary>
    public int ComboSpinEnergyReward { get; protected set; }

    protected Node ActivityGroupTransform => this.Part("ActivityGroup");

    protected override void PrivateAwake()
    {
        AudioManager.StopAllSound();
        energy = this.Part<LocalizeTextLabel>(Window + "ShowEnergyGroup/NumberText");
        this.Bind(Window + "ButtonGroup/ConfirmButton", OnConfirmClick);
        var watch = this.Bind(Window + "ButtonGroup/WatchButton", OnVideoClick);
        watchButton = watch.Node;
        animator = Node.Get<Animator>();
        // The animation finds these methods by name. Renaming one changes the name bound here, but
        // not the event stored in the animation.
        animator?.OnEvent(this, nameof(AnimEvent_Increase1), AnimEvent_Increase1);
        animator?.OnEvent(this, nameof(AnimEvent_Increase2), AnimEvent_Increase2);

        watchButton.Active = video.IsOffered();
        if (watchButton.Active)
            video.TellShown();
    }

    protected override void OnOpenWindow(object[] objs)
    {
        if (GameMain.App.WorldMgr.AutoLevel)
            Run(async () =>
            {
                // OnConfirmClick reads LevelCollection, so Init has to be called before this wait
                // is over.
                await Wait.Seconds(AutoPlaySeconds);
                OnConfirmClick();
            });
        // Has to come before CheckStart fills the group, or the new entries would be removed
        // again.
        ActivityGroupTransform.DestroyChildren();
    }

    public void Init(LevelCollection levelCollection)
    {
        LevelCollection = levelCollection;
        // Must come before AppearState, which picks the animation by the combo's part.
        InitSpinEnergyReward();
        energy.SetText("");
        ShowResult();
        // Not awaited: the sound and CheckStart begin together with the motion.
        _ = animator?.Play(AppearState());
        AudioManager.PlaySound("sfx_win_energy_show");
        Run(CheckStart);
    }

    /// <summary>The win has paid this already.</summary>
    protected virtual void InitSpinEnergyReward() =>
        (TotalSpinEnergyReward, ComboSpinEnergyReward) = LevelCollection.SpinReward;

    /// <summary>Pays the reward once more.</summary>
    /// <param name="isAd">A video has doubled it.</param>
    protected virtual void AddSpinEnergy(bool isAd)
    {
        // Grant adds the amount to the level's result, but the totals here stay single. That is
        // why the report below and the counter in DoubleReward multiply by 2.
        new LevelSpinReward(TotalSpinEnergyReward, ComboSpinEnergyReward).Grant(LevelCollection, isAd);
        if (isAd)
            video.TellEarned(Item.Spin, 2 * TotalSpinEnergyReward);
    }

    void ShowResult()
    {
        var result = LevelCollection.LevelResult;
        this.Part<LocalizeTextLabel>(Window + "Title/Text").SetText(
            LocalizationManager.Instance.GetLocalizedStringWithFormat("&key.UI_level_won", LevelCollection.LevelName));
        this.Part<LocalizeTextLabel>(Window + "DescriptionText").SetText(
            LocalizationManager.Instance.GetLocalizedStringWithFormat("&key.UI_level_won_guests", result.ServeCustomerCount.ToString()));
        this.Part<Image>(Window + "RewardItem1/Image").Sprite = LevelSigns.GoalOf(LevelCollection);
        this.Part<LocalizeTextLabel>(Window + "RewardItem1/NumberText").SetText(result.CurrentScore);
        this.Part<LocalizeTextLabel>(Window + "RewardItem1/Label").SetText(LevelSigns.GoalWordOf(LevelCollection));
        this.Part<LocalizeTextLabel>(Window + "RewardItem2/NumberText").SetText((int)GameBIManager.Instance.LevelInfo.ComboMax);
    }

    string AppearState()
    {
        // The name is built from two choices: doubled coins with a combo give the ending
        // "_appear_X2", doubled coins without one "_appear_X2_1", and a plain win without a combo
        // "_appear_1".
        var isDoubled = LevelCollection.LevelResult is { G_PassType: GamePassTypeEnum.E_Coin, UseDoubleCoinBoost: true };
        return Appear + (isDoubled ? "_X2" : "") + (ComboSpinEnergyReward >= 1 ? "" : "_1");
    }

    /// <summary>The counter shows what the restaurant pays.</summary>
    public void AnimEvent_Increase1()
    {
        AudioManager.PlaySound("sfx_win_detail");
        // With a total of 12 and 5 for the combo this shows "+7"; the second event then counts
        // from 7 to 12.
        energy.SetText("+" + (TotalSpinEnergyReward - ComboSpinEnergyReward));
    }

    /// <summary>The combo's part comes on top.</summary>
    public void AnimEvent_Increase2() => CountEnergy(TotalSpinEnergyReward - ComboSpinEnergyReward, TotalSpinEnergyReward);

    void CountEnergy(int from, int to) => Run(() => energy.Count(from, to, CountSeconds, "+"));

    void OnVideoClick()
    {
        AudioManager.PlaySound("sfx_button_s");
        // Hidden before the video starts, so it can't be asked for twice. It stays hidden even if
        // the video earns nothing.
        watchButton.Active = false;
        video.Play(isEarned =>
        {
            if (isEarned)
                DoubleReward();
        });
    }

    // The reward comes first: who leaves during the motion has it all the same.
    void DoubleReward()
    {
        LevelCollection.LevelResult.OnWatchVideo();
        AddSpinEnergy(isAd: true);
        // The video's answer may arrive after the window has gone. Only the motion and the counter
        // depend on the window; the payment above is done by then.
        if (this.Alive() && animator is not null)
            Run(async () =>
            {
                await animator.Play(Appear + "_videoX2");
                CountEnergy(TotalSpinEnergyReward, 2 * TotalSpinEnergyReward);
            });
    }

    void OnConfirmClick()
    {
        AudioManager.PlaySound("sfx_button_s");
        var result = LevelCollection.LevelResult;
        result.SendEvent(false);
        Close();
        LevelExit.ToWorld(new SceneWorldPara { LastLevelId = LevelCollection.LevelId, LastLevelSuccess = result.IsSuccess });
    }
}
