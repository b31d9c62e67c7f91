/*
 * Halts a running level while the player picks boosts, sets the candy switch, continues or leaves.
 * Init dispatches C_GamePause and OnClickClose dispatches C_GameResume, so the way back into the
 * level has to pass through OnClickClose. A tap on a boost only marks it; OnClickContinue pays for
 * the marked ones and starts them.
 */
namespace Dwellory;

/// <summary>The level waits. Boosts can join it, candies can be left to themselves, and there is a way out.</summary>
public sealed partial class UICookingLevelPauseController : UIWindow
{
    public const string Path = CookGameUIPath.Pause;

    const string Window = "UICookingLevelPause/";

    LocalizeTextLabel TitleText = null!;

    public LevelCollection LevelCollection { get; private set; } = null!;

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.ReverseChange;
        TitleText = this.Part<LocalizeTextLabel>(Window + "Title/Title");
        this.Bind(Window + "Button/ContinueButton", OnClickContinue);
        this.Bind(Window + "Button/ExitButton", OnClickExit);
        this.Bind(Window + "Title/Button", OnClickClose);
        foreach (var choice in choices)
        {
            // Slot has to be filled here, before ShowBoosts draws the choices.
            choice.Slot = this.Part(Window + "Boost/" + choice.Name);
            this.Bind(Window + "Boost/" + choice.Name, () => OnClickBoost(choice), () => NoNeedOf(choice));
        }
        FindCandySwitch();
        Node.GetOrAdd<StillBehind>();
        this.Follow(ShowBoosts);
    }

    /// <summary>A window that lay above this one has gone.</summary>
    protected override void OnReloadWindow()
    {
        // Coming back from the exit window means the player stayed, so the candy switch may react
        // again.
        lockForExit = false;
        RefreshToggle();
    }

    /// <summary>
    /// Runs again after a boost was bought in the notice window. OnRefreshBoostStoreEvent then
    /// drops marks that aren't paid for yet, and the caller marks the bought boost afresh.
    /// </summary>
    public void Init(LevelCollection levelCollection, bool isRefresh)
    {
        LevelCollection = levelCollection;
        TitleText.SetText(TitleOf(levelCollection));
        RefreshToggle();
        GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GamePause);
        OnRefreshBoostStoreEvent();
        foreach (var choice in choices)
            choice.Slot.Part("Recommend").Active = choice.Slot.Part("Free").Active = false;
    }

    /// <summary>"Level 1-5"; an event's kitchen has numbers only.</summary>
    internal static string TitleOf(LevelCollection level) =>
        LevelSigns.TitleOf(level.LevelName);

    /// <summary>Pays the chosen boosts and sets them to work.</summary>
    void OnClickContinue()
    {
        var hasJoined = false;
        foreach (var choice in choices)
        {
            var reason = new DIZE.ItemChangeReasonArgs(ItemChangeReason.PauseLevel) { data1 = LevelCollection.LevelId.ToString() };
            // UseBoost stands last because it takes the boost from the stock: one that works
            // already or isn't marked never gets that far. When it returns false, only this boost
            // is left out.
            if (IsWorking(choice) || !choice.IsChosen || !StoreUIModel.Instance.UseBoost((int)choice.Type, 1, reason, disEvent: true))
                continue;
            choice.Start(LevelCollection);
            hasJoined = true;
        }
        if (hasJoined)
            LevelCollection.GameUICtr.RefreshBoostIconVisible();
        OnClickClose();
    }

    void OnClickClose()
    {
        // RefreshToggle attached OnSwitch; once it is off, later changes of the toggle don't reach
        // the candy setting.
        AutoSmallFoodToggleOn.ClearChanged();
        GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GameResume);
        CloseWindowWithinUIMgr(false);
    }

    void OnClickExit()
    {
        lockForExit = true;
        AudioManager.PlaySound("sfx_button_s");
        // Who has said "Give up" to a warning isn't asked once more.
        if (!LevelCollection.GameUICtr.TryWaringBeforeFailing(null, () => OpenExit()?.OnClickExit()))
            OpenExit();
    }

    /// <summary>
    /// Init runs before the window is returned, so OnClickExit can be called on it at once. Null
    /// means that it didn't open.
    /// </summary>
    UICookingExitController? OpenExit()
    {
        var exit = UIManager.Instance.OpenWindow<UICookingExitController>();
        exit?.Init(LevelCollection);
        return exit;
    }
}
