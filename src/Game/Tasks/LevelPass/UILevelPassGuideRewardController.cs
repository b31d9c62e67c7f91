/*
 * SetData fills the window with the cells of one reward and registers that reward with
 * EffectManager, which hands back an action kept in arrived. StartFly can then move the content
 * from the main screen's entry to its usual place. The button sends the cells flying and closes;
 * OnCloseWindow runs arrived on any way out.
 */
using System.Numerics;

namespace Dwellory;

/// <summary>Presents a reward of the level pass. It is in the save before the window opens.</summary>
public sealed class UILevelPassGuideRewardController : UIWindow
{
    public const string Path = "UILevelPassGuide/UILevelPassGuideReward";

    List<RewardCell> cells = [];
    Action? arrived;

    protected override void PrivateAwake() => this.Bind("Root/BottomGroup/OkayButton", OnOKClicked);

    /// <param name="callback">Runs once, however the window closes.</param>
    public void SetData(int reward_config_id, int reward_config_index, Action? callback)
    {
        WhenClosed(callback);
        RewardView.Recycle(cells);
        var rewards = LevelPassGuideModel.ContentOf(reward_config_id);
        // Added rather than assigned, so a second SetData before closing doesn't lose the action
        // of the first.
        arrived += EffectManager.Instance.Expect(rewards);
        cells = RewardView.Spawn<RewardCell>(
            "UI/UILevelPassGuide/UILevelPassGuideRewardCell", this.Part("Root/RewardContentsGroup"), rewards);
        UILevelPassGuideEntry.ShowGift(Node, reward_config_index);
        this.Part<Animator>("").OnEvent(this, "Burst", static () => AudioManager.PlaySound("sfx_visit_lootbox"));
    }

    /// <summary>Lets the gift come out of the main screen's entry, if that is there.</summary>
    public void StartFly()
    {
        if (UIManager.Instance.GetUIWindow<UIWorldMainController>()?.Node.GetInTree<UILevelPassGuideEntry>() is not { } entry)
            return;
        var root = this.Part("Root");
        var home = root.WorldPosition;
        // Only x and y come from the entry; the depth stays the window's own.
        root.WorldPosition = new Vector3(entry.Node.WorldPosition.AsVector2(), home.Z);
        var flight = root.MoveWorldTo(home, 0.8f);
        WhenGone(flight.Complete);
    }

    public void OnOKClicked()
    {
        // The cells fly before Close, because closing settles the reward through arrived and their
        // recycling may follow.
        foreach (var cell in cells)
            cell.FlyReward();
        Close();
    }

    protected override void OnCloseWindow(bool destroy)
    {
        arrived?.Invoke();
        // Cleared so that a later closing of the same window can't settle this reward again.
        arrived = null;
    }

    protected override void OnRecycle() => RewardView.Recycle(cells);

    sealed class RewardCell() : RewardView("IconImage", "QuantityGroup/QuantityText", AmountStyle.Plain);
}
