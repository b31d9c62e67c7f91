/*
 * Runs the boost slots of the window before a level: each slot shows the boost at the same
 * position in m_CookLevel.Boosts, and SelectBoost collects what is taken along. FindSlots stores
 * the nodes, so it must run before the boosts are shown, offered or tapped. Taps, recommendations
 * and purchases all end in Select once the boost is in stock, and another tap takes it out again.
 * The look of a slot and the list change together.
 */
using BoostModel = Dwellory.WorldMoudule.BoostModel;
using BoostState = Dwellory.WorldMoudule.BoostState;

namespace Dwellory;

/// <summary>The four boosts that may come along.</summary>
public partial class CookingLevelStartUIController
{
    const int Slots = 4;

    readonly Node[] slots = new Node[Slots];

    // While the window is filled for the first time, nothing is explained.
    bool IsInit = true;

    /// <summary>What the player takes along, in the order of choice.</summary>
    protected List<BoostModel> SelectBoost { get; } = [];

    void FindSlots()
    {
        for (var i = 0; i < Slots; i++)
        {
            // Each lambda needs its own copy: the loop variable is shared, and by the time of a
            // tap it would be 4 for all of them.
            var slot = i;
            slots[i] = this.Part($"{Panel}MiddleBG/Boost{i + 1}");
            this.Bind($"{Panel}MiddleBG/Boost{i + 1}", () => OnBtnBoost(slot), () => m_CookLevel?.Boosts[slot].NoNeed);
        }
    }

    void ShowSlots()
    {
        foreach (var (boost, slot) in m_CookLevel.Boosts.Zip(slots))
            SetBoostState(slot, boost);
        this.Part<LocalizeTextLabel>(Panel + "MiddleBG/Along").SetText(LocalizationManager.Instance.GetLocalizedString(
            Array.TrueForAll(m_CookLevel.Boosts, static boost => boost.m_TheBoostState == BoostState.Locked)
                ? "&key.UI_boosts_later"
                : "&key.UI_take_boost"));
    }

    protected void SetBoostState(Node node, BoostModel model)
    {
        // A chosen slot keeps its tick. Drawn anew from its state, an Enough boost would show its
        // number again while still in the list.
        if (SelectBoost.Contains(model))
            return;
        var state = model.m_TheBoostState;
        BoostSlot.ShowLock(node, state == BoostState.Locked ? model.m_BoostConfig : null);
        node.Part("Number").Active = IsKnown(model);
        // An unlimited boost is ticked without being in SelectBoost, since a tap on it only tells
        // that it is given.
        node.Part("checked").Active = node.Part("UnlimitedState").Active = state == BoostState.Unlimited;
        node.Part("Recommend").Active = IsRecommended(model);
        if (IsKnown(model))
            BoostSlot.ShowCount(node, model.Count);
    }

    /// <summary>Recommends a boost, or chooses one ahead, when it's time for that.</summary>
    void OfferBoosts()
    {
        foreach (var (model, node) in m_CookLevel.Boosts.Zip(slots).Where(slot => !SelectBoost.Contains(slot.First)))
        {
            TipBoostFree(node, false);
            if (IsRecommended(model) && !UserDataMoudule.Instance.IsFailedLevelNoticed(LevelId))
                UIManager.Instance.OpenWindow<UICookingBoostRecommendNoticeController>()
                    ?.InitWindow(model.m_BoostConfig.Id, LevelId, () => TakeAlong(model, node));
            // Only a boost in stock is chosen ahead; one that must be bought waits for the
            // player's tap.
            if (model.m_BoostConfig.Id == m_CookLevel.m_AutoSelectBoostId && model.m_TheBoostState == BoostState.Enough)
                Select(model, node);
        }
    }

    static bool IsKnown(BoostModel model) => model.m_TheBoostState is BoostState.Enough or BoostState.NeedBuy;

    /// <summary>
    /// The boost must be in stock or for sale, be of use in this level, be the one the store model
    /// names for it, and the level must have been failed at least the configured number of times.
    /// </summary>
    bool IsRecommended(BoostModel model) =>
        IsKnown(model) && model.NoNeed is null && model.m_BoostConfig.Id == StoreUIModel.Instance.GetRecommendedBoostId(LevelId)
        && UserDataMoudule.Instance.GetFailedLevelCount(LevelId) >= Config.Common.GlobalConfig.BoostRecommendationFailTimes;

    /// <param name="number">The slot, counted from 1.</param>
    void OnGuideBoost(int number) => OnBtnBoost(number - 1);

    void OnBtnBoost(int slot)
    {
        TipBoostFree(slots[slot], false);
        OnBtnBoost(m_CookLevel.Boosts[slot], slots[slot]);
    }

    /// <summary>A tap on a slot: takes the boost along, leaves it here, offers it for sale or says why not.</summary>
    protected void OnBtnBoost(BoostModel model, Node node)
    {
        if (IsBusy)
            return;
        // Remove is also the test: it succeeds only for a chosen boost, so a second tap puts it
        // back whatever its state is.
        if (SelectBoost.Remove(model))
        {
            OnSelectBoost(node, false);
            return;
        }
        switch (model.m_TheBoostState)
        {
            case BoostState.Locked:
                BoostSlot.TellUnlockLevel(model.m_BoostConfig.UnlockLevel, LevelName);
                break;
            case BoostState.Unlimited:
                BoostUse.Given.Tell();
                break;
            case BoostState.Enough:
                Select(model, node);
                break;
            default:
                OfferBoost(model, node);
                break;
        }
    }

    /// <summary>Chooses what the player has just said yes to, even while the window still waits for its lessons.</summary>
    void TakeAlong(BoostModel model, Node node)
    {
        // The state is checked after the refresh, and only Enough counts, so closing an offer
        // without buying chooses nothing. The Contains check keeps a boost from entering the list
        // twice when two windows report back.
        Refresh();
        if (model is { m_TheBoostState: BoostState.Enough, NoNeed: null } && !SelectBoost.Contains(model))
            Select(model, node);
    }

    void Select(BoostModel model, Node node)
    {
        // Choices made ahead while the window is first filled show no tip.
        if (!IsInit)
            ShowTip(LocalizationManager.Instance.GetLocalizedString(model.m_BoostConfig.Desc), node);
        OnSelectBoost(node, true);
        SelectBoost.Add(model);
    }

    /// <summary>
    /// Offers the starter pack first if there is one to open, and the boost itself once that is
    /// closed; without a pack the boost is offered at once.
    /// </summary>
    void OfferBoost(BoostModel model, Node node)
    {
        var extra = new StoreUIModel.BIIAPExtra
        {
            placement = MonetizationIAPEventPlacement.PlacementLevelEntry,
            data1 = LevelId.ToString(),
            data2 = GameStaticMemberManager.Instance.IsRetryUINow ? "1" : "0",
        };
        if (StarterPackModel.Instance.OpenWindowWithCheck(isAuto: false) is { } pack)
        {
            pack.SetCloseCallback(Sell);
            // One that was bought may have held the boost.
            pack.WhenClosed(Take);
        }
        else
            Sell();

        void Sell() => UIManager.Instance.OpenWindow<UICookingNoticeGetPropsController>()?.SetData(model.m_BoostConfig.Id, extra, Take);

        void Take()
        {
            // The offers may outlast this window, and then there is no slot left to mark.
            if (this.Alive())
                TakeAlong(model, node);
        }
    }

    protected static void OnSelectBoost(Node node, bool use) => BoostSlot.ShowChoice(node, use);

    /// <summary>A lesson gives the boost for nothing.</summary>
    protected static void TipBoostFree(Node node, bool show) => node.Find("Free")?.Active = show;
}
