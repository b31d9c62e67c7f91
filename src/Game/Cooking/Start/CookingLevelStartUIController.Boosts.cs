using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;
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
            var slot = i;
            slots[i] = this.Part($"{Panel}MiddleBG/Boost{i + 1}");
            this.Bind($"{Panel}MiddleBG/Boost{i + 1}", () => OnBtnBoost(slot));
        }
    }

    void ResetSlots()
    {
        foreach (var slot in slots)
            BoostSlot.ShowPlate(slot, false);
    }

    protected void ShowSlots()
    {
        for (var i = 0; i < Slots; i++)
            SetBoostState(slots[i], m_CookLevel.Boosts[i]);
    }

    /// <summary>Draws a slot, and recommends or chooses its boost when it's time for that.</summary>
    protected void SetBoostState(Node node, BoostModel model)
    {
        if (SelectBoost.Contains(model))
            return;
        var (id, state) = (model.m_BoostConfig.Id, model.m_TheBoostState);
        var isKnown = state is BoostState.Enough or BoostState.NeedBuy;
        var isRecommended = isKnown && id == StoreUIModel.Instance.GetRecommendedBoostId(LevelId)
            && UserDataMoudule.Instance.GetFailedLevelCount(LevelId) >= Config.Common.GlobalConfig.BoostRecommendationFailTimes;

        TipBoostFree(node, false);
        BoostSlot.ShowLock(node, state == BoostState.Locked ? model.m_BoostConfig : null);
        node.Part("Number").Active = isKnown;
        node.Part("checked").Active = node.Part("UnlimitedState").Active = state == BoostState.Unlimited;
        node.Part("Recommend").Active = isRecommended;
        if (isKnown)
            BoostSlot.ShowCount(node, model.Count);

        if (isRecommended && !UserDataMoudule.Instance.IsFailedLevelNoticed(LevelId))
            UIManager.Instance.OpenWindow<UICookingBoostRecommendNoticeController>()?.InitWindow(id, LevelId, () => TakeAlong(model, node));
        if (id == m_CookLevel.m_AutoSelectBoostId && state == BoostState.Enough)
            Select(model, node);
    }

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
                BoostSlot.TellNoNeed();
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
        Refresh();
        if (model.m_TheBoostState == BoostState.Enough && !SelectBoost.Contains(model))
            Select(model, node);
    }

    void Select(BoostModel model, Node node)
    {
        if (!IsInit)
            ShowTip(LocalizationManager.Instance.GetLocalizedString(model.m_BoostConfig.Desc), node);
        OnSelectBoost(node, true);
        SelectBoost.Add(model);
    }

    void OfferBoost(BoostModel model, Node node)
    {
        var extra = new StoreUIModel.BIIAPExtra
        {
            placement = MonetizationIAPEventPlacement.PlacementLevelEntry,
            data1 = LevelId.ToString(),
            data2 = GameStaticMemberManager.Instance.IsRetryUINow ? "1" : "0",
        };
        if (StarterPackModel.Instance.OpenWindowWithCheck(isAuto: false) is { } pack)
            pack.SetCloseCallback(Sell);
        else
            Sell();

        void Sell() => UIManager.Instance.OpenWindow<UICookingNoticeGetPropsController>()?.SetData(
            model.m_BoostConfig.Id, extra, () => TakeAlong(model, node));
    }

    protected static void OnSelectBoost(Node node, bool use) => BoostSlot.ShowChoice(node, use);

    /// <summary>A lesson gives the boost for nothing.</summary>
    protected static void TipBoostFree(Node node, bool show) => CommonUtils.SetVisible(node.Find("Free"), show);
}
