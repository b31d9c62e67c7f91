using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

namespace Dwellory;

/// <summary>The boosts that can join a level while it waits.</summary>
public sealed partial class UICookingLevelPauseController
{
    readonly Helper[] helpers =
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
    sealed record Helper(string Name, BoostTypeEnum Type, Action<LevelCollection> Start)
    {
        public Node Slot { get; set; } = null!;

        /// <summary>It works already, or will when the level goes on.</summary>
        public bool IsChosen { get; set; }
    }

    /// <summary>Draws all boosts anew and forgets what was chosen.</summary>
    void OnRefreshBoostStoreEvent(BaseEvent? _)
    {
        foreach (var helper in helpers)
        {
            helper.IsChosen = IsWorking(helper);
            Draw(helper);
        }
        var isAnyOpen = helpers.Any(helper => GameHelper.Instance.CheckIsBoostUnlock(LevelCollection, (int)helper.Type));
        this.Part<LocalizeTextLabel>(Window + "Join").SetText(
            LocalizationManager.Instance.GetLocalizedString(isAnyOpen ? "&key.UI_pause_boost" : "&key.UI_boosts_later"));
    }

    void Draw(Helper helper)
    {
        var isUnlocked = GameHelper.Instance.CheckIsBoostUnlock(LevelCollection, (int)helper.Type);
        BoostSlot.ShowChoice(helper.Slot, helper.IsChosen);
        BoostSlot.ShowLock(helper.Slot, isUnlocked ? null : StoreUIModel.Instance.GetBoostConfig((int)helper.Type));
        BoostSlot.ShowCount(helper.Slot, GameHelper.Instance.GetBoostCount((int)helper.Type));
        if (!isUnlocked)
            helper.Slot.Part("Number").Active = helper.Slot.Part("checked").Active = false;
        helper.Slot.Part("UnlimitedState").Active = IsGiven(helper);
    }

    void OnClickBoost(Helper helper)
    {
        if (!GameHelper.Instance.CheckIsBoostUnlock(LevelCollection, (int)helper.Type))
        {
            if (StoreUIModel.Instance.GetBoostConfig((int)helper.Type) is { } boost)
                BoostSlot.TellUnlockLevel(boost.UnlockLevel, TitleOf(LevelCollection));
        }
        else if (IsWorking(helper))
        {
            if (IsGiven(helper))
                BoostSlot.TellNoNeed();
        }
        else if (GameHelper.Instance.GetBoostCount((int)helper.Type) < 1)
            Offer(helper);
        else
        {
            helper.IsChosen = !helper.IsChosen;
            BoostSlot.ShowChoice(helper.Slot, helper.IsChosen);
        }
    }

    void Offer(Helper helper)
    {
        var extra = new StoreUIModel.BIIAPExtra
        {
            placement = MonetizationIAPEventPlacement.PlacementLevelPause,
            data1 = LevelCollection.LevelId.ToString(),
            data2 = LevelCollection.ActivityLevelId.ToString(),
        };
        UIManager.Instance.OpenWindow<UICookingNoticeGetPropsController>()?.SetData((int)helper.Type, extra, () =>
        {
            LevelCollection.GameUICtr.RefreshFoodBoostUI();
            Init(LevelCollection, false);
            OnClickBoost(helper);
        });
    }

    bool IsWorking(Helper helper) => LevelCollection.LevelResult.Uses(helper.Type);

    /// <summary>An event gives the boost for nothing.</summary>
    bool IsGiven(Helper helper) => WinStreakActivityModel.Instance.IsHaveBuff((int)helper.Type) && !LevelCollection.IsUseActivityTimeline();
}
