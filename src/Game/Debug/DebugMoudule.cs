/*
 * Gathers the commands of the static command classes into three tabs. Enabling the module builds
 * the tabs through GetCfg, which calls one method for each tab, and Cfg keeps the result. The
 * command properties make new objects at each read, so each call of these methods gives a separate
 * list. The actions run only when a command is clicked, so building the lists changes nothing in
 * the game.
 */
namespace Dwellory;

/// <summary>A page of the cheat panel.</summary>
public sealed record DebugTabCfg(int Idx, string TitleStr, List<Comand> Cfg);

/// <summary>The cheat commands in the order of their tabs. Every build has them; only a debug build can open their window.</summary>
public sealed class DebugMoudule : ModuleBase
{
    /// <summary>
    /// Goes through the app's module manager at each use, so GameMain.App must exist before this is
    /// read.
    /// </summary>
    public static DebugMoudule Instance => GameMain.App.ModuleMgr.FindModule<DebugMoudule>();

    /// <summary>None until the module is first enabled.</summary>
    public List<DebugTabCfg>? Cfg { get; private set; }

    /// <summary>A click on an item of the upgrade shop sets its level for free.</summary>
    public bool IsOnUpgradeDebug { get; set; }

    /// <summary>
    /// Only the first enabling builds the tabs. Later ones keep the same list and the same command
    /// objects, so whoever holds Cfg does not see it replaced.
    /// </summary>
    public override void OnEnable() => Cfg ??= GetCfg();

    /// <summary>
    /// Each Idx equals the position in this list. Keep the two in step when a tab is added or
    /// moved.
    /// </summary>
    public static List<DebugTabCfg> GetCfg() =>
        [new(0, "Common data", GetCommonCfg()), new(1, "Ads, tasks, guides", GetTaskAdCfg()), new(2, "Other", GetOtherCfg())];

    /// <summary>
    /// A command reaches a tab only by being named in one of these three lists; declaring its
    /// property is not enough. CommandWindow.Show adds buttons in the order it is given, so the
    /// order here is the order on the screen.
    /// </summary>
    public static List<Comand> GetCommonCfg() =>
    [
        PlayerCommands.SetGems,
        PlayerCommands.SetEnergy,
        PlayerCommands.SetUnlimitedEnergy,
        PlayerCommands.SetBuildCoins,
        ServerCommands.AddFriendCoins,
        ServerCommands.ClearFriendCoins,
        ServerCommands.AddSpinEnergy,
        ServerCommands.AddTreeCoins,
        ServerCommands.AddShields,
        PlayerCommands.AddCandy,
        PlayerCommands.SetCurrency,
        MapCommands.RewardBuilding,
        SpinCommands.SetResult,
        PlayerCommands.SetItem,
        CookingCommands.PassLevel,
        CookingCommands.JumpToLevel,
        ActivityCommands.JumpToLevel,
        CookingCommands.SetItemLevels,
        CookingCommands.SetTimelineTier,
        MapCommands.FillFragments,
        MapCommands.UnlockAll,
        SpinCommands.ShowDigPoints,
        ServerCommands.SetTreeLevel,
        CollectionCommands.SetBells,
        CollectionCommands.SetLanterns,
        CollectionCommands.SetEggs,
        StoreCommands.ClearSalePurchases,
        AccountCommands.LogPersonas,
        AccountCommands.LogOut,
        ActivityCommands.ResetLevelRush,
    ];

    /// <summary>
    /// ClearTaskClaims goes to the server, while the daily task commands after it act on the local
    /// task manager. A test of claiming may need both.
    /// </summary>
    public static List<Comand> GetTaskAdCfg() =>
    [
        ServerCommands.ClearTaskClaims,
        TaskCommands.DrawTask,
        TaskCommands.NextDay,
        TaskCommands.FinishCurrent,
        TaskCommands.FinishAll,
        TaskCommands.CheckMainTasks,
        AdCommands.ClearPendingBonuses,
        AdCommands.ClaimBonus,
        AdCommands.ResetCounters,
        StoryCommands.StartStory,
        StoryCommands.PlayScene,
        StoryCommands.SetForeverScene,
        StoryCommands.SetLessons,
        StoryCommands.StartGuide,
        StoryCommands.Cheer,
    ];

    /// <summary>
    /// Previews are entered and left by separate commands. Take out an End entry only together with
    /// its partner, or the panel has no button for leaving that preview.
    /// </summary>
    public static List<Comand> GetOtherCfg() =>
    [
        ToolCommands.ShowTextKeys,
        CookingCommands.ToggleUpgradeDebug,
        SocialCommands.ShareSteal,
        SocialCommands.ShareVisit,
        AdCommands.Promote,
        AdCommands.SetGroup,
        SpinCommands.FlyEnergy,
        ToolCommands.SilenceLog,
        ToolCommands.ToggleDebug,
        SocialCommands.OpenFriends,
        ServerCommands.AddVisitor,
        PlayerCommands.ShowReward,
        PlayerCommands.FlyExperience,
        CookingCommands.AutoPlay,
        AccountCommands.ClearSave,
        StoreCommands.RedrawDailyDeals,
        StoreCommands.RedrawDailySale,
        AccountCommands.ShowDeletionNotice,
        ToolCommands.ShowLog,
        MapCommands.Build,
        ServerCommands.TestPush,
        MapCommands.PreviewActivity,
        MapCommands.EndActivityPreview,
        SocialCommands.Rename,
        MapCommands.Focus,
        StoryCommands.SkipStories,
        StoryCommands.SkipGuides,
        StoryCommands.BuildAndTrigger,
        ActivityCommands.ClearPiggyBank,
        ActivityCommands.NextPiggyBank,
        TaskCommands.OpenSevenDays,
        TaskCommands.NextOfSevenDays,
        ActivityCommands.FillPiggyBank,
        MapCommands.PreviewBuilding,
        MapCommands.EndBuildingPreview,
        TaskCommands.AnnounceTasks,
        CookingCommands.ShowNewRestaurant,
        MapCommands.ShowAreaFinished,
        MapCommands.Hide,
        ToolCommands.HideConsole,
        StoryCommands.ClearForeverScenes,
        AccountCommands.FetchPersonas,
        ActivityCommands.SetShellBuff,
        TaskCommands.CheckLevelPass,
        TaskCommands.ShowLevelPassReward,
        ToolCommands.ListDownloads,
        ToolCommands.ShowDiskFull,
        StoreCommands.OpenDoubleFlower,
        StoreCommands.ClearDoubleFlower,
    ];
}
