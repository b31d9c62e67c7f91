/*
 * Draws the current run of bonus days from Day7BonusModel and lets the player take today's reward.
 * PrivateAwake gathers the day cells and hooks up the buttons and Refresh, which copies the saved
 * progress into the cells and remembers today's cell. A tap on the confirm button stops further
 * taps, then ClaimAndLeave plays the cell's animation, has the model grant the reward and closes
 * the window. The window changes no progress itself: Claim in the model does.
 */
using System.Numerics;

namespace Dwellory;

/// <summary>The window of the seven-day bonus: the days of the run, what waits at its end, and today's reward to take.</summary>
public sealed class DailyBonusController : UIWindow
{
    public const string Path = "UIDailyBonus/DailyBonus";

    const string Preview = "Root/Background/LeftGroup/FinalRewardPreviewState/Image";
    const string Confirm = "Root/Background/BottomGroup/ConfirmButton";

    /// <summary>
    /// The position in this list is the day's zero-based index in the run's RewardIdList.
    /// </summary>
    List<DailyBonusCell> cells = [];
    /// <summary>
    /// Null until Refresh meets the current day with both a reward and a cell for it.
    /// </summary>
    DailyBonusCell? today;

    static StorageDay7Bonus Saved => Day7BonusModel.Saved;

    protected override void PrivateAwake()
    {
        cells = [.. Node.Numbered("Root/Background/RightGroup/RewardCell").Select(static cell => cell.GetOrAdd<DailyBonusCell>())];
        this.Bind(Confirm, OnOkClicked);
        this.Bind(Preview + "/FocusButton", OnFocusClicked);
        this.Follow(Refresh);
    }

    public void Refresh()
    {
        // The day that is being taken plays its part.
        if (!TakesTaps)
            return;
        // The button gets its text before the check for a run, so it is labelled even when there
        // are no days to draw.
        RefreshClaimButton();
        if (Day7BonusModel.CurrentRun is not { } run)
            return;
        foreach (var (day, rewardId) in run.RewardIdList.Index())
        {
            // FindReward logs an unknown id itself, so the day is passed over here without a
            // second message.
            if (Day7BonusModel.FindReward(rewardId) is not { } reward)
                continue;
            if (day >= cells.Count)
            {
                Log.Error("DailyBonusController not support cell: " + day);
                continue;
            }
            // Days before the current one count as taken, because the index moves on only after a
            // claim. With index 2 and IsClaim false, days 0 and 1 are claimed, 2 waits and 3
            // onwards are still to come.
            var isToday = day == Saved.CurrentRewardIndex;
            cells[day].Refresh(day, reward, isToday, isToday ? Saved.IsClaim : day < Saved.CurrentRewardIndex);
            if (isToday)
                today = cells[day];
        }
        // Cells beyond the end of the run turn transparent: in a run of 5 days, cells 5 and 6 get
        // alpha 0.
        foreach (var (day, cell) in cells.Index())
            cell.Node.Alpha = day < run.RewardIdList.Count ? 1 : 0;
        this.Part<Image>(Preview).Sprite = SpriteOf(run.Image);
        this.Part(Preview + "/FocusButton").Active = run.PreviewBuildingActivityType > 0;
    }

    public void RefreshClaimButton() =>
        this.Part<LocalizeTextLabel>(Confirm + "/Label").SetTerm(Saved.IsClaim ? "&key.UI_button_ok" : "&key.UI_button_claim_text");

    public void OnOkClicked()
    {
        // Must come before the claim starts: Refresh returns early from here on, so the change of
        // IsClaim can't redraw the cell in the middle of its animation.
        StopTakingTaps();
        Run(ClaimAndLeave);
    }

    async Task ClaimAndLeave()
    {
        var reports = GameMain.App.WorldGuideBIMgr;
        // On a day already claimed the button only reports the closing and leaves.
        if (Saved.IsClaim)
            reports.SendGuideBI(GameEventType.GameEventDaiyBonusClose);
        else
        {
            reports.SendGuideBI(GameEventType.GameEventDaiyBonusClaim, today?.Config?.Id.ToString());
            today?.PlayClaimAnimation();
            // Gives the claim animation a second before the rewards fly from the cell.
            await Wait.RealSeconds(1);
            Day7BonusModel.Instance.Claim(today?.StartPosition ?? Node.WorldPosition);
        }
        Close();
    }

    /// <summary>Shows the run's building where it will stand.</summary>
    public void OnFocusClicked()
    {
        // Takes the first building at the point whose OpenActivityType matches the run's. If the
        // run, the point or the building is missing, the tap does nothing.
        if (Day7BonusModel.CurrentRun is { PreviewBuildingActivityType: > 0 and var type, PreviewFocusBuildingPointId: var pointId }
            && GameMain.App.DecorationMgr.FindBuildingPoint(pointId)?.BuildingDict.Values
                .FirstOrDefault(building => building.Config.OpenActivityType == type) is { } gift)
            UIManager.Instance.OpenWindow<UIExitPreviewActivityStateController>()?.SetData((EActivityType)type, pointId, gift.Id, null);
    }

    static Sprite? SpriteOf(string name) => ResourcesManager.Instance.GetSpriteVariant("UIDailyBonusAtlas", name);

    /// <summary>One day. The last has room for several rewards.</summary>
    public sealed class DailyBonusCell : Component
    {
        const string Content = "Background/RewardContent";

        public Day7BonusRewardConfig? Config { get; private set; }

        public Vector3 StartPosition => Slots[0].Icon.WorldPosition;

        /// <summary>
        /// Found on first use and then kept. A cell has either one node named Content or several
        /// numbered ones. StartPosition reads the first slot, so a cell needs at least one.
        /// </summary>
        List<Slot> Slots => field ??=
            [.. (Node.Find(Content) is { } single ? [single] : Node.Numbered(Content)).Select(static slot => slot.GetOrAdd<Slot>())];

        public void Refresh(int day, Day7BonusRewardConfig config, bool isCurrent, bool isClaim)
        {
            Config = config;
            var lines = Day7BonusModel.LinesOf(day, config).ToList();
            foreach (var (i, slot) in Slots.Index())
            {
                // Slots without a line get type -1, which matches neither kind, so they are hidden
                // and their null line is never read. With 1 line and 3 slots, slots 1 and 2 go
                // dark.
                var (type, line) = i < lines.Count ? lines[i] : (-1, null!);
                slot.Node.Active = type is Day7BonusModel.ResourceLine or Day7BonusModel.BuildingLine;
                if (type == Day7BonusModel.ResourceLine)
                    slot.Show(line);
                else if (type == Day7BonusModel.BuildingLine)
                    slot.Show(SpriteOf(config.BuildingIcon));
            }
            this.Part<Image>("Background/Days").Sprite = SpriteOf($"DailyBonus_Icon_RewardCell_{(isClaim ? "Finish" : "Normal")}Corner_1");
            // Claimed is tested before current, so today's cell looks like "Yesterday" once it is
            // taken.
            var (look, animator) = (isClaim ? "Yesterday" : isCurrent ? "Today" : "Tomorrow", this.Part<Animator>(""));
            // Refresh can run again with nothing changed; playing only a different look keeps the
            // clip from starting over.
            if (animator.Current != look)
                animator.Play(look);
        }

        public void PlayClaimAnimation()
        {
            this.Part<Animator>("").Play("Today_Get");
            AudioManager.PlaySound("sfx_spin_activity_get_reward");
        }

        sealed class Slot() : RewardView("IconImage", "QuantityText", AmountStyle.TimesAboveOne);
    }
}
