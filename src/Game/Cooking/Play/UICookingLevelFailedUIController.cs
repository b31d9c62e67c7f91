/*
 * Init books the loss: it shows the result, clears the combo display, raises the level's count of
 * failures, offers a video and resets the win streak. From there the retry button opens the start
 * window, the video button restarts the level with a boost, and the others lead to the kitchen
 * shop or the world. Retry, upgrade and close send the level's result first. Subclasses can
 * replace the retry steps and what a loss means for events.
 */
namespace Dwellory;

/// <summary>The end of a lost level: what was missing, and the ways on.</summary>
public class UICookingLevelFailedUIController : UIWindow
{
    public const string Path = CookGameUIPath.Failed;

    const string Window = "UICookingLevelFailedUI/";
    const string Board = Window + "UI/";
    const string Buttons = Window + "Button/";

    const float AutoPlaySeconds = 2;
    /// <summary>
    /// Two separate adjustments: without the video the retry button grows from 280 to 478, and
    /// without the upgrade button the whole row shifts by -99.
    /// </summary>
    const float RetryWidth = 280, LoneRetryWidth = 478, LoneShift = -99;

    /// <summary>
    /// Pairs each goal with the node under Target1 that holds its sign. A goal that is missing here
    /// would show no sign.
    /// </summary>
    static readonly (GamePassTypeEnum, string)[] goals =
    [
        (GamePassTypeEnum.E_Coin, "Coin"),
        (GamePassTypeEnum.E_Dish, "Dish"),
        (GamePassTypeEnum.E_Happy, "Praise"),
        (GamePassTypeEnum.E_ComboCoin, "Combocoins"),
    ];

    Node retryButton = null!, videoButton = null!;
    /// <summary>
    /// True from the start of a video until it ends unearned or the boost's motion is over; further
    /// presses are ignored meanwhile.
    /// </summary>
    bool isPlayingAd;

    public LevelCollection LevelCollection { get; private set; } = null!;

    protected override void PrivateAwake()
    {
        this.Bind(Board + "CloseButton", OnClickClose);
        retryButton = this.Bind(Buttons + "RetryButton", OnClickRetry).Node;
        // The layout may lack this button, so it is looked up without being required; ShowUpgrade
        // allows for that too.
        if (Node.Get<Button>(Window + "UpgradeButton") is { } upgrade)
            this.Bind(upgrade, OnClickUpgrade);
        this.Follow(ShowUpgrade);
        videoButton = this.Bind(Buttons + "PlayAdButton", OnClickAdRetry).Node;
        videoButton.Part<LocalizeTextLabel>("Label").SetText(LocalizationManager.Instance.GetLocalizedString("&key.UI_button_retry_text"));
    }

    protected override void OnOpenWindow(object[] objs)
    {
        if (GameMain.App.WorldMgr.AutoLevel)
            Run(async () =>
            {
                // OnClickRetry reads LevelCollection, so Init has to be called before this wait is
                // over.
                await Wait.Seconds(AutoPlaySeconds);
                OnClickRetry();
            });
    }

    /// <summary>
    /// The setter of LevelCollection is private, so a subclass that overrides this must call it to
    /// have a level at all. The level is set first because the steps after it read it.
    /// </summary>
    public virtual void Init(LevelCollection levelCollection)
    {
        LevelCollection = levelCollection;
        ShowResult();

        levelCollection.GameUICtr.SetComboCount(0);
        levelCollection.GameUICtr.SetComboProgressValue(0);
        AudioManager.StopAllMusic();
        AudioManager.PlaySound("sfx_lose");

        var player = UserDataMoudule.Instance;
        // Every call adds one, 2 becoming 3, so Init must run just once for each loss.
        player.SetFailedLevelCount(levelCollection.LevelId, player.GetFailedLevelCount(levelCollection.LevelId) + 1);

        ShowVideo(IsAdUnlock());
        if (videoButton.Active)
            videoButton.Get<Animator>()?.Play("PlayButtonItem_Loop");
        ExecuteFailLogic();
    }

    // The start window of a retry stands exactly over this one, which would show around its edges.
    protected override void OnUpdate(float seconds) =>
        this.Part("UICookingLevelFailedUI").Active = !GameStaticMemberManager.Instance.IsRetryUINow;

    void ShowResult()
    {
        var level = LevelCollection.CopyConfig;
        this.Part<LocalizeTextLabel>(Window + "Title").SetText(LevelSigns.TitleOf(LevelCollection.LevelName));
        this.Part<Image>(Board + "Levelfloor/Wall/Image").Sprite = LevelSigns.StripOf(LevelCollection.MapId);
        this.Part(Board + "Levelfloor/lose").Active = true;
        this.Part(Board + "Levelfloor/Text").Active = true;
        this.Part(Board + "Levelfloor/infinite").Active = false;

        var result = LevelCollection.LevelResult;
        var limit = this.Part(Board + "MiddleBG/Target/Target2");
        LevelSigns.ShowLimit(limit, level);
        // E_None means that the limit itself was kept: it gets the check mark, and the cause of
        // the loss stays hidden.
        limit.Part("Lose").Active = result.TriggeredFailedType != GameFailedTypeEnum.E_None;
        limit.Part<LocalizeTextLabel>("Lose").SetText(LevelSigns.CauseOf(LevelCollection));
        limit.Part("Checked").Active = result.TriggeredFailedType == GameFailedTypeEnum.E_None;

        // Who has served everybody may not know what else fills the till.
        var lacksCoins = level.LevelPassType == (int)GamePassTypeEnum.E_Coin && result.TriggeredFailedType == GameFailedTypeEnum.E_None;
        this.Part<LocalizeTextLabel>(Board + "Levelfloor/Text").SetTerm(lacksCoins ? "&key.UI_failed_coins" : "&key.UI_failed_floor");

        var goal = this.Part(Board + "MiddleBG/Target/Target1");
        foreach (var (type, name) in goals)
        {
            var sign = goal.Part<Image>(name);
            sign.Node.Active = level.LevelPassType == (int)type;
            if (sign.Node.Active)
                sign.Sprite = LevelSigns.GoalOf(LevelCollection);
        }
        var (reached, needed) = (Utils.FormatNumber(result.CurrentScore), Utils.FormatNumber(result.NeedScore));
        // The raw numbers are compared, as the formatted ones are text. With 80 of 100 the 80
        // turns red; from 100 on the line stays plain.
        goal.Part<LocalizeTextLabel>("Text")
            .SetText(result.CurrentScore < result.NeedScore ? $"<color=#D52122>{reached}</color>/{needed}" : $"{reached}/{needed}");
    }

    void ShowUpgrade()
    {
        // PrivateAwake hands this method to Follow before Init has set the level, hence the test
        // for null.
        if (LevelCollection is null || Node.Find(Window + "UpgradeButton") is not { } button)
            return;
        var map = LevelCollection.MapId;
        button.Active = !LevelCollection.IsActivityRestaurant && UserDataMoudule.Instance.HasUpgrade(map)
            && !UserDataMoudule.Instance.IsUpgradeMax(map);
        // Alone in its line, the way on stands in the middle of the panel.
        var row = this.Part(Window + "Button");
        // Only the shift is replaced, the rest of the pose is kept. Both cases set a value, so the
        // row returns to 0 when the button shows again.
        row.Pose = row.Pose with { Shift = new(button.Active ? 0 : LoneShift, 0) };
        button.Part("UpgradeUnLockTag/CurrentUnLockState").Active = UpgradeShopModel.Instance.IsCanLevelUpOfAnyItem(map);
    }

    /// <summary>What a lost level means for events.</summary>
    protected virtual void ExecuteFailLogic() => WinStreakActivityModel.Instance.ResetSaveWinCount();

    /// <summary>Without the video beside it, the way on takes its room.</summary>
    void ShowVideo(bool isOffered)
    {
        videoButton.Active = isOffered;
        retryButton.WithRect().Width = isOffered ? RetryWidth : LoneRetryWidth;
    }

    bool IsAdUnlock() => BoostVideo.IsOffered(LevelCollection.CopyConfig.LevelId);

    /// <summary>Opens the start window over this one; its button begins the level anew.</summary>
    protected virtual void OnClickRetry()
    {
        LevelCollection.LevelResult.SendEvent(false);
        // Set before the start window opens. OnUpdate keeps this window's content hidden for as
        // long as the flag stands.
        GameStaticMemberManager.Instance.IsRetryUINow = true;
        OpenStartUI();
    }

    protected virtual void OpenStartUI() => GameMain.App.WorldMgr.OpenStartUIWithMapId(LevelCollection.MapId, -1);

    /// <summary>A video brings a boost along, and the level begins anew at once.</summary>
    protected virtual void OnClickAdRetry()
    {
        if (isPlayingAd)
            return;
        // Asked before the video, so that nobody watches one for a try they have no energy to
        // begin. isPlayingAd is still false here, which leaves the button usable after a purchase.
        if (EnergyModel.Instance.IsEnergyEmpty())
        {
            UIManager.Instance.OpenWindow<BuyEnergyController>();
            return;
        }
        // Must stand before Play: if the answer came within that call, it would clear the flag
        // first, and setting it afterwards would lock the button.
        isPlayingAd = true;
        BoostVideo.Play(OnVideoEnd);
    }

    void OnVideoEnd(bool isEarned)
    {
        // Without a reward the offer goes away and the retry button takes its room.
        if (!isEarned)
        {
            ShowVideo(false);
            isPlayingAd = false;
            return;
        }
        // Drawn once and kept, because another call could draw a different boost from the one that
        // is reported and shown.
        var boost = RandomBoost();
        BoostVideo.Earn(boost);
        videoButton.Part<Image>("BoostsEffect/ItemIcon1").Sprite = Icons.OfBoost(boost);
        // Keeps the player from leaving by another button while the boost appears.
        UIRoot.Instance.AddTouchBlock(this);
        videoButton.Get<Animator>().PlayThen("PlayButtonItem_Appear", () =>
        {
            // Comes before the test of the window, so that touches are freed even if the window
            // has gone.
            UIRoot.Instance.RemoveTouchBlock();
            isPlayingAd = false;
            // Somebody may have left all the same: the level that would begin is gone then.
            if (this.Alive() && IsWindowOpened)
                ReEnterGame([boost]);
        });
    }

    /// <summary>The help against what has lost the level.</summary>
    public BoostTypeEnum RandomBoost() => LevelCollection.LevelResult.TriggeredFailedType == GameFailedTypeEnum.E_Burnt
        ? BoostTypeEnum.E_SupperCook
        : BoostUse.Draw(BoostUse.Helping(LevelCollection.ActivityType));

    /// <param name="boosts">All boosts of the new try are the video's: the player's own stay in stock.</param>
    void ReEnterGame(List<BoostTypeEnum> boosts)
    {
        Close();
        GameBIManager.Instance.EnterLevel(LevelCollection.CopyConfig.LevelId, isRetry: true);
        var parm = new CurtainsLoadingParm
        {
            m_NextSceneType = SceneType.Game,
            m_ActivityType = LevelCollection.ActivityType,
            m_Parm1 = LevelCollection.MapId,
            m_IsNextSceneResPreloaded = true,
        };
        // The reset goes out from a callback of the loading screen, not at once. Both arguments
        // are the same list, so a listener that changes one changes the other.
        UIRoot.Instance.ShowCookingLoading(
            parm, () => GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GameReset, boosts, boosts), null);
    }

    void OnClickClose()
    {
        LevelCollection.LevelResult.SendEvent(false);
        // No ad plays here. The flag is raised before ToWorld, so it already stands when the world
        // is entered.
        if (AdLogicManager.Instance.ShouldShowInterstitial(InterstitialEnumeration.E_ReturnChooseScene, withBI: true))
            AdLogicManager.Instance.IsDueInWorld = true;
        Close();
        LevelExit.ToWorld();
    }

    void OnClickUpgrade()
    {
        LevelCollection.LevelResult.SendEvent(false);
        CloseWindowWithinUIMgr(false);
        LevelExit.ToKitchenShop(LevelCollection.MapId);
    }
}
