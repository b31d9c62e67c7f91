/*
 * Shows the win streak in a notice and in the warning for who gives up a level. Both call
 * ShowStreak, which reads everything from WinStreakActivityModel and only needs a node with the
 * expected parts.
 */
namespace Dwellory;

/// <summary>Explains the streak: a torch for each win, and the boosts at the end of the row.</summary>
public sealed class WinStreakNoticeController : LevelActivityWindow
{
    protected override IActivity Activity => Model;

    static WinStreakActivityModel Model => WinStreakActivityModel.Instance;

    /// <summary>Fills the part "StreakRow".</summary>
    public static void ShowStreak(Node row)
    {
        // The index starts at 0: with a mark of 5 and a streak of 3, five torches stand and the
        // first three burn. During a level the model answers with the streak it has put aside, not
        // with the 0 in the save.
        foreach (var (i, torch) in row.Numbered("Torches/Torch").Index())
        {
            torch.Active = i < Model.MAX_LEVEL_MARK;
            torch.Part("Flame").Active = i < Model.GetWinLevelContinuousAmount();
        }
        foreach (var (i, icon) in row.Numbered("Prize/Boosts/Boost").Index())
            if (icon.Active = i < Model.Buffs.Count)
                icon.Part<Image>("").Sprite = Icons.OfResource(Model.Buffs[i]);
        row.Part("Prize/Light").Active = Model.GetActivedPercent() >= 1;
        // OfType drops the boosts without a config, so they leave no empty line among the names.
        var names = Model.Buffs.Select(StoreUIModel.Instance.GetBoostConfig).OfType<BoostConfig>()
            .Select(static boost => Text(boost.Name));
        row.Part<LocalizeTextLabel>("Prize/BoostNameText").SetText(string.Join('\n', names));
    }

    protected override void PrivateAwake()
    {
        base.PrivateAwake();
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.ReverseChange;
        this.Bind(PlayButton, OnBtnPlay);
        Write(Main + "Words/Headline", Text("&key.UI_winstreak_announce_content1", $"{Model.MAX_LEVEL_MARK}"));
    }

    protected override void OnOpenWindow(object[] objs) => ShowStreak(this.Part(Scene + "Streak"));

    void OnBtnPlay()
    {
        var player = UserDataMoudule.Instance;
        Report(OpsEventAction.Play, $"{player.GetNextLevelId(player.GetMaxUnlockMapId())}");
        Close();
        // A start window below keeps its level and the boosts chosen for it: it may be a retry.
        if (!GameMain.App.WorldMgr.IsLevelStartUIOpened())
            GameMain.App.WorldMgr.OpenNextStartUI();
    }
}

/// <summary>Reminds who gives up of the streak that ends with it.</summary>
public sealed class WinStreakWarningController : GiveUpWarning
{
    static WinStreakActivityModel Model => WinStreakActivityModel.Instance;

    protected override void OnOpenWindow(object[] objs)
    {
        var texts = LocalizationManager.Instance;
        // One lasting boost that the streak gives is enough. Otherwise the text names the missing
        // wins: a mark of 5 less a streak of 3 gives 2.
        var hasBuff = GameStartHelper.LastingBoosts.Any(static boost => Model.IsHaveBuff((int)boost));
        this.Part<LocalizeTextLabel>(Main + "Text").SetText(hasBuff
            ? texts.GetLocalizedString("&key.UI_winstreak_fail_tip_withbuff")
            : texts.GetLocalizedStringWithFormat("&key.UI_winstreak_fail_tip_withoutbuff", $"{Model.GetLevelCountRequire()}"));
        WinStreakNoticeController.ShowStreak(this.Part(Main + "TextureGroup/Streak"));
    }

    protected override void OnAnswer(OpsEventAction answer) => Model.SendBI(answer, $"{Level?.LevelId}", "lose_buff");
}
