/*
 * Plays the opening of a drawn box over the main window. ShowChest fills the cells while the
 * result is still unclaimed, and the first tap runs Open, which claims it and reveals the cells
 * one after another. The second tap runs HideChest, which announces the change and takes the
 * overlay away. The field onTap holds the step that comes next, and is null while a step is
 * running.
 */
using static Dwellory.GreenbackTreasureModel;

namespace Dwellory;

/// <summary>The box that covers the main window after a draw. One tap pays for it and opens it, the next puts it away.</summary>
public sealed class UIOpenTreasureBoxAnimationController : Component
{
    /// <summary>
    /// The second tap is offered after about 0.1 + 10 × 0.2 + 1.1 = 3.2 seconds for ten cells, and
    /// after 1.4 for one.
    /// </summary>
    const float FirstCell = 0.1f, BetweenCells = 0.2f, AfterCells = 1.1f, Leaving = 0.5f; // seconds

    PooledCells<UITreasureBoxCellController> cells = null!;
    Action? onTap;

    Animator Chest => this.Part<Animator>("");

    public void ShowChest(List<LotteryItem> items, bool isOpenOnce)
    {
        Node.Active = true;
        cells.Show(items, static (cell, item) => cell.SetData(item));
        onTap = () => Run(() => Open(isOpenOnce));
        this.OfferTap("&key.UI_button_open");
        Chest.Play("UIVisitGetBox_appear");
    }

    protected override void OnCreated()
    {
        cells = new("UI/UIOpenTreasureBoxActivity/UIOpenTreasureBoxActivityRewardCell", this.Part("RewardGroup"));
        this.BindAnywhere(() =>
        {
            // The step is taken out before it runs, so taps during its animation find null and
            // can't claim or hide twice.
            var action = onTap;
            onTap = null;
            this.OfferTap(null);
            action?.Invoke();
        });
    }

    async Task Open(bool isOpenOnce)
    {
        // If the claim is refused, the box leaves unopened and no cell appears.
        if (!GreenbackTreasureModel.Instance.ClaimLotteryResult(isOpenOnce))
        {
            await HideChest();
            return;
        }
        AudioManager.PlaySound("sfx_visit_lootbox");
        _ = Chest.Play("UIVisitGetBox_open");
        await Wait.RealSeconds(FirstCell);
        // Appear returns at once and plays on by itself, so the next cell starts 0.2 seconds later
        // while earlier ones are still filling.
        foreach (var cell in cells.Shown)
        {
            cell.Appear();
            await Wait.RealSeconds(BetweenCells);
        }
        await Wait.RealSeconds(AfterCells);
        onTap = () => Run(HideChest);
        this.OfferTap("&key.UI_button_claim_text");
    }

    async Task HideChest()
    {
        // Listeners hear of the change as the box starts to leave. The node goes inactive last,
        // since the main window counts as due while it is active.
        EventDispatcher.Instance.DispatchEvent(new TreasureFragmentChangedEvent());
        _ = Chest.Play("UIVisitGetBox_disappear");
        await Wait.RealSeconds(Leaving);
        cells.Clear();
        Node.Active = false;
    }
}

/// <summary>One thing out of a box. A fragment fills its bar, or turns into greenbacks.</summary>
public sealed class UITreasureBoxCellController : Component
{
    const float BeforeFilling = 0.6f, FillSeconds = 1;

    LotteryItem m_RewardItemData = null!;

    Slider Bar => this.Part<Slider>("BG/GetChipSlider");
    LocalizeTextLabel BarText => this.Part<LocalizeTextLabel>("BG/GetChipSlider/RewardNumberText");

    /// <summary>Before the claim: the bar shows what the player has had. The cell keeps its place and stays unseen.</summary>
    public void SetData(LotteryItem reward)
    {
        m_RewardItemData = reward;
        this.Part<Animator>("").Release();
        this.Part("BG").Active = false;
        this.Part<Panel>("BG").Style = UIOpenTreasureBoxActivityItemController.StyleOf(reward);
        this.Part<Image>("BG/PropImage").Sprite =
            Icons.OfResource(reward.m_Id) ?? Icons.OfBuilding("icon_101_06_2");
        this.Part<LocalizeTextLabel>("BG/Amount").SetText(RewardView.AmountText(reward.m_Amount));
        this.Part<LocalizeTextLabel>("BG/DiamondImage/RewardNumberText").SetText(RewardView.AmountText(reward.m_GreenbackAmount));
        Bar.Node.Active = !reward.IsBoost;
        SpringChallengeModel.GetFragmentAmount(reward.m_Id, out var held, out var need);
        // With 3 of 5 held the bar starts at 3 of 5. A fragment that turned into greenbacks shows
        // 5 of 5, and its text is then replaced, which has to come after this call.
        FragmentCard.SetBarPercent(BarText, Bar, reward.m_GreenbackAmount > 0 ? need : held, need);
        if (reward.m_GreenbackAmount > 0)
            BarText.SetText(LocalizationManager.Instance.GetLocalizedString("&key.UI_store_energy_full_text"));
    }

    public void Appear() => Run(async () =>
    {
        // Item and animator are kept in locals, so the steps after the waits still belong to this
        // reward if the cell is given another.
        var (item, card) = (m_RewardItemData, this.Part<Animator>(""));
        this.Part("BG").Active = true;
        _ = card.Play("appear");
        await Wait.RealSeconds(BeforeFilling);
        if (item.m_GreenbackAmount > 0)
            _ = card.Play("diamond");
        else if (!item.IsBoost)
        {
            await FragmentCard.FillBar(BarText, Bar, item.m_Id, 0, FillSeconds);
            // Asked after the claim and the filling, so the fragment just won is counted.
            if (SpringChallengeModel.IsFragmentFullInBag(item.m_Id))
                _ = card.Play("full");
        }
    });
}
