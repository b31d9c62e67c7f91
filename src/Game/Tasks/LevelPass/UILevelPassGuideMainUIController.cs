/*
 * Each opening runs Refresh, which matches gift cells to the track's rewards by position, marks
 * the claimed ones, sets the bar and previews the next reward. A click on an unclaimed gift moves
 * the preview and the target mark through RefreshPreview and leaves the bar alone. The close
 * button and Dismiss share OnClose, which opens the start window first if SetCloseOpenStartUI was
 * called.
 */
using static Dwellory.LevelPassGuideModel;

namespace Dwellory;

/// <summary>The window of the level pass: its gifts along the levels, what the chosen one holds, and the way to the next level.</summary>
public sealed class UILevelPassGuideMainUIController : UIWindow
{
    public const string Path = "UILevelPassGuide/UILevelPassGuideMainUI";

    const string Progress = "Root/MainGroup/ProgressGroup/";

    List<Node> gifts = [];
    List<PreviewCell> preview = [];
    bool reopensStartWindow;
    int nextRewardId;

    protected override bool IsDue => LevelPassGuideModel.Instance.IsRunning;

    protected override void PrivateAwake()
    {
        gifts = Node.Numbered(Progress + "GiftsGroup/GiftCell");
        foreach (var (i, gift) in gifts.Index())
            this.Bind(gift.Part<Button>(""), () => OnGiftClicked(i));
        this.Bind("Root/TopGroup/CloseButton", OnClose);
        this.Bind("Root/BottomGroup/PlayButton", OnPlayNow);
        this.Follow(RefreshTimer);
    }

    protected override void OnOpenWindow(object[] objs) => Refresh();

    public void Refresh()
    {
        var rewards = Track.RewardIdList;
        foreach (var (i, gift) in gifts.Index())
        {
            // Cells beyond the reward list are hidden, so a click can't hand OnGiftClicked an
            // index past its end.
            gift.Active = i < rewards.Count;
            if (!gift.Active)
                continue;
            var isClaimed = StateOf(rewards[i]) == RewardState_Claimed;
            gift.Part("StateGroup/NormalState").Active = !isClaimed;
            gift.Part("StateGroup/FinishedState").Active = isClaimed;
            gift.Part<LocalizeTextLabel>("LevelText").SetText(LevelIds.NameOf(Track.RewardUnlockLevelIdList[i]));
        }
        var share = LevelPassGuideModel.Instance.CalculateSingleProgress(out _, out _, out var next);
        // Gifts take equal parts of the bar, however many levels lie between them: with 5 rewards,
        // next at 2 and a share of 0.5, the value is 2.5 / 5 = 0.5.
        this.Part<Slider>(Progress + "ProgressBar").Value = (next + share) / rewards.Count;
        // The id is kept for SendBI, which reports the next reward even while another gift is
        // previewed.
        RefreshPreview(nextRewardId = rewards[next], next);
    }

    void OnGiftClicked(int index)
    {
        // The pattern only names the id and matches any value, so the claim state alone decides.
        if (Track.RewardIdList[index] is var id && StateOf(id) != RewardState_Claimed)
            RefreshPreview(id, index);
    }

    public void RefreshPreview(int reward_config_id, int reward_index)
    {
        // The old cells go back first, because the field that holds them is overwritten next.
        CleanupPreview();
        preview = RewardView.Spawn<PreviewCell>(
            "UI/UILevelPassGuide/UILevelPassGuidePreviewCell", this.Part(Progress + "PreviewGroup/ContentsGroup"),
            ContentOf(reward_config_id));
        foreach (var (i, gift) in gifts.Index())
            gift.Part("StateGroup/CurrentTargetMark").Active = i == reward_index;
        LevelPassGuideModel.Instance.CalculateTargetReward(reward_index, out var won, out var needed);
        // With 7 won of 10 needed, 3 is left and goes into the general text; at 9 won the text for
        // one more is used, and from 10 on the one for a gift that is won.
        var key = (needed - won) switch
        {
            <= 0 => "&key.UI_levelpass_won",
            1 => "&key.UI_levelpass_one_more",
            _ => "&key.UI_newby_21levels_txt1"
        };
        this.Part<LocalizeTextLabel>(Progress + "PreviewGroup/DescriptionText")
            .SetText(LocalizationManager.Instance.GetLocalizedStringWithFormat(key, (needed - won).ToString()));
    }

    public void RefreshTimer() =>
        this.Part<LocalizeTextLabel>("Root/TimerGroup/Background/TimerText")
            .SetText(CountdownText.Of(RemainingMilliseconds));

    public void CleanupPreview() => RewardView.Recycle(preview);

    protected override void OnRecycle() => CleanupPreview();

    /// <summary>The window has taken the start window's place: closing it brings that back.</summary>
    public void SetCloseOpenStartUI() => reopensStartWindow = true;

    public void OnClose()
    {
        if (reopensStartWindow)
            OnPlayNow();
        else
            Close();
    }

    protected override void Dismiss()
    {
        // OnClose rather than Close, so that a start window this one replaced comes back here too.
        OnClose();
        ActivityWindow.Tell("&key.UI_levelpass_over");
    }

    public void OnPlayNow()
    {
        GameMain.App.WorldMgr.OpenStartUIWithMapId(Track.OpenMapId, -1);
        Close();
    }

    public void SendBI(bool isAuto) =>
        DIZE.SendGameEvent(GameEventType.GameEventLevelpassGuideReward, nextRewardId.ToString(), isAuto: isAuto);

    sealed class PreviewCell() : RewardView("IconImage", "QuantityText", AmountStyle.Plain);
}
