namespace Dwellory;

/// <summary>The boosts that can join a level while it waits.</summary>
public sealed partial class UICookingLevelPauseController
{
    readonly BoostChoice[] choices =
    [
        new("Boost1", BoostTypeEnum.E_SupperCook, level =>
        {
            level.LevelResult.UseSuperCookBoost = true;
            level.DeskCtr.SwitchToSuperCookHalfway();
        }),
        new("Boost2", BoostTypeEnum.E_DoubleProfit, level => level.LevelResult.UseDoubleCoinBoost = true),
        new("Boost3", BoostTypeEnum.E_InstantCook, level =>
        {
            level.LevelResult.UseInstantBoost = true;
            level.DeskCtr.SwitchToInstantCookHalfway();
        }),
        new("Boost4", BoostTypeEnum.E_AutoServe, level => level.LevelResult.UseAutoServeBoost = true),
    ];

    /// <param name="Start">Sets it to work for the rest of the level.</param>
    sealed record BoostChoice(string Name, BoostTypeEnum Type, Action<LevelCollection> Start)
    {
        public Node Slot { get; set; } = null!;

        /// <summary>It works already, or will when the level goes on.</summary>
        public bool IsChosen { get; set; }
    }

    /// <summary>Draws the boosts from what works in the level: choices that haven't begun to are forgotten.</summary>
    public void OnRefreshBoostStoreEvent(BaseEvent? _ = null)
    {
        foreach (var choice in choices)
            choice.IsChosen = IsWorking(choice);
        ShowBoosts();
    }

    void ShowBoosts()
    {
        foreach (var choice in choices)
            Draw(choice);
        this.Part<LocalizeTextLabel>(Window + "Join").SetText(
            LocalizationManager.Instance.GetLocalizedString(choices.All(IsLocked) ? "&key.UI_boosts_later" : "&key.UI_pause_boost"));
    }

    void Draw(BoostChoice choice)
    {
        var isLocked = IsLocked(choice);
        BoostSlot.ShowChoice(choice.Slot, choice.IsChosen);
        BoostSlot.ShowLock(choice.Slot, isLocked ? StoreUIModel.Instance.GetBoostConfig((int)choice.Type) : null);
        BoostSlot.ShowCount(choice.Slot, GameHelper.Instance.GetBoostCount((int)choice.Type));
        if (isLocked)
            choice.Slot.Part("Number").Active = choice.Slot.Part("checked").Active = false;
        choice.Slot.Part("UnlimitedState").Active = IsGiven(choice);
    }

    void OnClickBoost(BoostChoice choice)
    {
        if (IsLocked(choice))
        {
            if (StoreUIModel.Instance.GetBoostConfig((int)choice.Type) is { } boost)
                BoostSlot.TellUnlockLevel(boost.UnlockLevel, TitleOf(LevelCollection));
        }
        else if (IsWorking(choice))
        {
            if (IsGiven(choice))
                BoostUse.Given.Tell();
        }
        else if (GameHelper.Instance.GetBoostCount((int)choice.Type) < 1)
            Offer(choice);
        else
        {
            choice.IsChosen = !choice.IsChosen;
            BoostSlot.ShowChoice(choice.Slot, choice.IsChosen);
        }
    }

    void Offer(BoostChoice choice)
    {
        var extra = new StoreUIModel.BIIAPExtra
        {
            placement = MonetizationIAPEventPlacement.PlacementLevelPause,
            data1 = LevelCollection.LevelId.ToString(),
            data2 = LevelCollection.ActivityLevelId.ToString(),
        };
        UIManager.Instance.OpenWindow<UICookingNoticeGetPropsController>()?.SetData((int)choice.Type, extra, () =>
        {
            Init(LevelCollection, true);
            OnClickBoost(choice);
        });
    }

    /// <summary>Why it would change nothing if it joined now. A locked boost says first when it opens.</summary>
    NoNeed? NoNeedOf(BoostChoice choice) =>
        LevelCollection is null || IsWorking(choice) || IsLocked(choice)
            ? null : BoostUse.NoNeedOf(choice.Type, LevelCollection.ActivityType);

    /// <summary>What an event gives works before its level.</summary>
    bool IsLocked(BoostChoice choice) =>
        !IsWorking(choice) && !GameHelper.Instance.CheckIsBoostUnlock(LevelCollection, (int)choice.Type);

    bool IsWorking(BoostChoice choice) => LevelCollection.LevelResult.Uses(choice.Type);

    /// <summary>An event gives the boost for nothing.</summary>
    bool IsGiven(BoostChoice choice) =>
        WinStreakActivityModel.Instance.IsHaveBuff((int)choice.Type) && !LevelCollection.IsUseActivityTimeline();
}
