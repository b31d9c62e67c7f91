/*
 * Runs the commands of the debug panels, both through their buttons and by calling them directly,
 * and checks what they do to the player, the home and a running level. StartDebugBuild prepares
 * the home and starts the game again as a debug build, which the panels need. Click then works the
 * home's panel as a finger would, while the local Command does the same inside a level. Uses pairs
 * titles with good input and an expected result, and Rough names the commands after which the game
 * has to be started again.
 */
using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Debug;

public sealed class CheatTests : HomeGame
{
    const int Diner = 3101620;
    const string ClearSave = "Clear the save";

    static UserDataMoudule Player => UserDataMoudule.Instance;
    /// <summary>
    /// Read from the configuration at each use, with the commands of all tabs in one sequence.
    /// </summary>
    static IEnumerable<Comand> Commands => DebugMoudule.GetCfg().SelectMany(tab => tab.Cfg);

    /// <summary>Good input for the commands that read some, by the beginning of their titles, and what must follow.</summary>
    static readonly (string Title, string First, string Second, Func<bool>? IsDone)[] Uses =
    [
        ("Set diamonds", "777", "", () => Player.Gem == 777),
        ("Set energy", "2", "", () => EnergyModel.Instance.EnergyNumber() == 2),
        ("Set unlimited energy", "60", "", () => EnergyModel.Instance.IsEnergyUnlimited()),
        ("Set building coins", "4321", "", () => Player.BuildCoin == 4321),
        ("Add friend coins", "500", "", () => Player.FriendCoin >= 500),
        ("Clear friend coins", "", "", () => Player.FriendCoin == 0),
        ("Add spin energy", "500", "", () => Player.SpinEnergy >= 500),
        ("Add tree coins", "5", "", null),
        ("Add shields", "2", "", null),
        ("Set a currency", "101", "5", () => Player.Gem == 5),
        ("Put a building", "31003102", "", () => Player.BuildingInBagList.Contains(31003102)),
        ("Fix the spin", "1", "", () => SpinModule.Instance.m_DebugSpinType == 1),
        ("Set an item", "101", "6", () => Player.Gem == 6),
        ("Pass a level", "1", "12", () => Player.GetNextLevelId(1) == 1000013),
        ("Play a level", "1@3", "32", () => Scene == SceneType.Game),
        ("Set kitchen items", "1@1@1", "9", () => Config.Maps.MapConfigDict[1].UpgradeConfigs.CountBy(row => row.Id)
            .All(item => Player.GetUpgradeItemLevel(1, item.Key) == item.Value - 1)),
        ("Set the timeline", "1", "12", null),
        ("Unlock all", "", "", () => HomeMap.Point(3103010).HasBuilding),
        ("Set the friend tree", "2", "", null),
        ("Daily task: draw", "3", "", null),
        ("Start a story", "10110301", "", null),
        ("Play a little scene", "100/Pim", "", null),
        ("Set a forever scene", "Pim", "100/Pim", () => HomeMap.World.Storage.WorldNpcStoryDict.Count == 1),
        ("Lessons", "2", "", null),
        ("Start a world guide", "1000201", "", null),
        ("Let npcs cheer", "Tansy,0#Pim,1", "", null),
        ("Upgrade shop debug", "", "", () => Windows.GetOpenWindow<NoticeController>() is not null),
        ("Build\n", "3100310", "31003102", () => HomeMap.Point(3100310).Storage.BuildingId == 31003102),
        ("Preview activity", "19", "", () => HomeMap.Map.IsPauseTouch),
        ("End the activity", "", "", () => !HomeMap.Map.IsPauseTouch),
        ("Focus a point", "3100530", "", null),
        ("Skip all", "1", "", null),
        ("Build with its story", "3100310", "31003103", () => HomeMap.Point(3100310).Storage.BuildingId == 31003103),
        ("Preview a building", "3100310", "31003101", () => HomeMap.Map.IsPauseTouch),
        ("Announce new tasks", "word", "3", null),
        ("New restaurant", "2", "", () => Windows.GetOpenWindow<NewRestaurantController>() is not null),
        ("Activity kitchen", "5@2", "", () => GameMain.App.WorldMgr.IsLevelStartUIOpened()),
        ("Piggy bank: fill", "30", "", null),
        ("Set spring items", "12", "1",
            () => Player.StorageCook.SpringChallengeActivity is { CurrItemCount: 12, OpenedChestCount: 1 }),
        ("Set lanterns", "12", "1", () => Player.StorageCook.LanternFestivalActivity.Values.Single().CurrItemCount == 12),
        ("Set eggs", "12", "", null),
        ("Shell buff", "2", "", null),
        ("Drop pending", "9", "", null),
        ("Claim an ad bonus", "0", "", () => Windows.GetOpenWindow<Notice4Controller>() is not null),
        ("Set the ad group", "1", "", null),
        ("Show all dig", "", "", () => VisitFriendMoudule.Instance.IsShowAllDigPoint),
        ("Log out", "", "", () => !AccountManager.Instance.HasLogin),
        ("Open the friends", "", "", IsOpen<InviteBackgroundController>),
        ("Open the rename", "", "", IsOpen<UiRenameController>),
        ("Show a reward", "", "", IsOpen<CommonGetRewardController>),
        ("Deleted save", "", "", IsOpen<DeleteStoryController>),
        ("Show logged", "", "", IsOpen<LogMessageWindowController>),
        ("Full disk", "", "", IsOpen<NoticeController>),
        ("List the downloads", "", "", IsOpen<NoticeController>),
        ("Switch the log", "", "", () => !DebugUtil.LogEnable),
        ("Debug displays", "", "", () => UIRoot.Instance.CloseDebug),
        ("Hide the debug", "", "", () => UIRoot.Instance.mDebugConsole is { Active: false }),
        (ClearSave, "", "", () => StorageManager.Instance.GetStorage<StorageCook>().MaxPassedLevelId.Count == 0),
        ("Area finished", "101", "", () => Windows.GetOpenWindow<NoticeOldAreaFinishedController>() is not null),
    ];

    static bool IsOpen<T>() where T : UIWindow => Windows.GetOpenWindow<T>() is not null;

    /// <summary>After these the game is started again.</summary>
    static readonly string[] Rough = ["Play a level", "Log out", "Show the keys", "Play level after", ClearSave, "Unlock all"];

    /// <summary>
    /// Each command with input of its own first gets bad input directly, then good input through
    /// the panel. Titles that fail a check or log an error are collected, so that one run can name
    /// several of them.
    /// </summary>
    [Fact]
    public void Every_command_is_clicked_with_good_input_and_survives_empty_and_wrong_input()
    {
        StartDebugBuild();
        List<string> faults = [];
        // False sorts before true, so the command that clears the save comes last and the others
        // keep their order.
        foreach (var command in Commands.OrderBy(command => command.TitleStr == ClearSave))
        {
            // The first row whose title begins the command's title wins. That is why one row says
            // "Build\n": plain "Build" would also match "Build with its story". Without a match
            // the row is all nulls, and the command is just clicked with empty fields.
            var use = Array.Find(Uses, row => command.TitleStr.StartsWith(row.Title, StringComparison.Ordinal));
            var isRough = Rough.Any(command.TitleStr.StartsWith);
            (string, string)[] bad = [("", ""), ("word", "@"), ("987654", "987654"), ("-5", "-5"), ("99@1", "99999999999")];
            // Counted before the bad input, so an error logged for bad or good input is held
            // against this command.
            var errors = Log.ErrorCount;
            // Commands with no first input in their row, or with no row, skip the bad input.
            foreach (var (first, second) in use.First is null or "" ? [] : bad)
            {
                CloseAllButTheMainScreen();
                command.ClickCallBack(first, second);
                Play(10);
            }
            Click(command.TitleStr, use.First ?? "", use.Second ?? "");
            // A share command puts up a sheet, which has to be closed before the next command can
            // be tapped.
            if (command.TitleStr.StartsWith("Share", StringComparison.Ordinal))
            {
                RealTime.PlayUntil(static () => Sheet.Shown is not null);
                Tap("CloseButton");
            }
            // Rough commands may change the scene, so they get more time before the result is
            // checked.
            PlaySeconds(isRough ? 8 : 1);
            // Only a check that returns false is a fault. A row without a check gives null here
            // and can fail only by a logged error.
            if (use.IsDone?.Invoke() == false || Log.ErrorCount > errors)
                faults.Add(command.TitleStr);
            // Other commands leave a game that can be used further, and after the save is cleared
            // no command follows.
            if (!isRough || command.TitleStr == ClearSave)
                continue;
            // The display of keys is switched off before the next start, so that it doesn't carry
            // over to the following commands.
            LocalizationManager.Instance.ForceShowKey(false);
            StartDebugBuild();
        }
        Assert.Empty(faults);
    }

    /// <summary>
    /// Changes speed and robot in a running level, then loses it, tries again and wins it, all
    /// through the level's debug panel.
    /// </summary>
    [Fact]
    public void Every_command_of_a_level_acts_on_it()
    {
        StartDebugBuild();
        var level = GameRun.Enter(LevelIds.Of(1, 2));
        var game = level.SceneFsmGame;
        (string Command, string Input, float Speed)[] steps =
        [
            ("Speed -1", "", 1), ("Speed +1", "", 2), ("Speed 3", "", 3), ("Speed -1", "", 2), ("Speed 5", "", 5), ("Usual speed", "", 1),
            ("Set speed", "0.5", 0.5f), ("Set speed", "-2", 0.5f), ("Robot on | off", "", 0.5f), ("Speed 10", "", 10),
        ];
        // The steps build on each other. From speed 1 a step down changes nothing, a step up gives
        // 2, and a step down from 3 gives 2 again. An input of -2 is refused and leaves 0.5, and
        // the robot's switch doesn't touch the speed.
        foreach (var (command, input, speed) in steps)
        {
            Command(command, input);
            // The command is part of both tuples only so that a failure names it.
            Assert.Equal((command, speed), (command, game.GameSpeedRatio));
        }
        // The robot was switched on among the steps above, and a score shows that it really
        // serves.
        PlayUntil(() => level.LevelResult.CurrentScore > 0);

        Command("Lose now");
        Assert.Equal(1, Player.GetFailedLevelCount(level.LevelId));
        Tap("Button/RetryButton");
        PlaySeconds(1);
        Tap("ButtonGroup/PlayButton");
        // The new try starts at the usual speed, although the lost one ran at 10.
        Assert.Equal(1, game.GameSpeedRatio);
        // The robot begins the new try with new books.
        PlayUntil(() => level.LevelResult.CurrentScore > 0);
        Command("Robot on | off");
        Assert.False(game.Robot!.Running);
        Command("Win now");
        Assert.Equal(level.LevelId, Player.GetMaxPassedLevelId(1));

        // Opens the panel, fills the first field and taps the command, which must close the panel
        // again. The next call relies on this, since it starts from the DebugButton.
        static void Command(string name, string input = "")
        {
            Tap("DebugButton");
            Type("InputField1", input);
            Tap(name);
            Assert.Null(Windows.GetOpenWindow<GameDebugUIController>());
        }
    }

    /// <summary>
    /// One click must be enough to win three levels in a row, as nothing is tapped afterwards.
    /// </summary>
    [Fact]
    public void The_robot_plays_level_after_level()
    {
        StartDebugBuild();
        Click("Play level after level", "", "");
        PlayUntil(static () => Player.GetMaxPassedLevelId(1) == LevelIds.Of(1, 3));
    }

    /// <param name="day">A day of the calendar on which the command's activity runs.</param>
    [Theory]
    [InlineData(0, "Double flower: open", "")]
    [InlineData(7, "Piggy bank: fill", "30")]
    [InlineData(28, "Set eggs", "12")]
    [InlineData(35, "Shell buff", "2")]
    public void A_command_acts_on_its_activity_while_that_runs(int day, string title, string input)
    {
        HomeMap.BuildAll();
        Player.PassLevel(1, 1000040);
        PlaySeconds(1.2f); // the save
        // Starts the game again the given number of days on, when the activity of this row is
        // running. The progress made above has to be saved by then.
        ComeBack(TimeSpan.FromDays(day));
        PlaySeconds(2);
        CloseAllButTheMainScreen();
        // Single makes the test fail if the beginning of the title fits no command or several.
        Commands.Single(command => command.TitleStr.StartsWith(title, StringComparison.Ordinal)).ClickCallBack(input, "");
        PlaySeconds(1);
        // One check for each row of data; day 35 falls to the last arm.
        Assert.True(day switch
        {
            0 => Windows.GetOpenWindow<UIDoubleFlowerActivityController>() is not null,
            7 => PiggyBankActivityModel.Instance.Held == 30,
            28 => Player.StorageCook.ActivityEasterChallenge.Values.Single().EggCount == 12,
            _ => BuffModel.Instance.IsBuffActive(BuffModel.BuffType.Buff_BeachParty_Triple),
        });
        // Done on each of the days, so these commands also meet empty input while another activity
        // is running.
        foreach (var command in Commands.Where(command => command.TitleStr.StartsWith("Piggy", StringComparison.Ordinal)))
        {
            command.ClickCallBack("", "");
            PlaySeconds(1.1f);
        }
    }

    /// <summary>
    /// No panel is used here, so the callbacks are called directly. Rough commands are left out.
    /// Reaching home at the end shows that the login still works after all the others.
    /// </summary>
    [Fact]
    public void Before_the_login_commands_do_no_harm()
    {
        Restart();
        PlayUntil(() => Scene == SceneType.Login);
        Play(5);
        foreach (var command in Commands.Where(command => !Rough.Any(command.TitleStr.StartsWith)))
        {
            command.ClickCallBack("1", "1");
            Play(3);
        }
        PlayUntilHome();
    }

    /// <summary>
    /// The first half shows that a usual build has neither the button nor the console, even though
    /// the debug configuration is loaded. The second half walks through the panels of a debug
    /// build.
    /// </summary>
    [Fact]
    public void Only_a_debug_build_leads_to_the_panels()
    {
        HomeMap.BuildUpTo(Diner);
        PlaySeconds(2);
        Assert.Null(Aim.At("GMButton/ButtonBg"));
        Assert.Null(UIRoot.Instance.mDebugConsole);
        Assert.NotNull(DebugConfigController.Instance);

        StartDebugBuild();
        CloseAllButTheMainScreen();
        Shoot("DebugDisplays");
        Tap("FpsButton");
        Tap("GMButton/ButtonBg");
        Type("InputField1", "1@2");
        Tap("Set diamonds"); // no number: the panel stays
        Tap("Tabs/Other");
        Shoot("DebugOther");
        Tap("Upgrade shop debug mode");
        Tap("RetryButton");
        Tap("Tabs/Common data");
        Type("InputField2", "42");
        Shoot("DebugCommon");
        Tap("Play a level");
        PlayUntil(() => Scene == SceneType.Game);
        PlaySeconds(6);

        Tap("DebugButton");
        Shoot("DebugLevel");
        Tap("Title/close");

        // Has to come before the error is logged, so that the error is expected when it arrives.
        TestLog.Expect("to be shown");
        Log.Error("An error to be shown.");
        Play(2);
        UIRoot.Instance.PopupLogMessage();
        Shoot("DebugLog");
        Assert.Contains(Windows.GetOpenWindow<LogMessageWindowController>()!.Node.GetAllInTree<Label>(),
            l => l.Text.Contains("to be shown"));
    }

    /// <summary>
    /// Used at the start of tests and again after each rough command, to bring back a built home
    /// with no rewards waiting.
    /// </summary>
    void StartDebugBuild()
    {
        HomeMap.BuildUpTo(Diner);
        HomeMap.TakeRewards();
        Player.StorageCook.Dues.Clear(); // what the last command has earned would be told in the middle of the next one
        PlaySeconds(1.2f); // the save
        // Set before ComeBack, because the game must already be a debug build when it starts
        // again. The configuration is replaced by a copy that differs only in its version.
        ConfigurationController.Instance = ConfigurationController.Instance with { version = VersionStatus.DEBUG };
        ComeBack();
        PlaySeconds(2);
    }

    /// <summary>Opens the cheat panel, fills its fields, scrolls to a command and taps it.</summary>
    static void Click(string title, string first, string second)
    {
        CloseAllButTheMainScreen();
        // An earlier command may have hidden the main screen, as a preview does.
        if (!Finger.Tap("GMButton/ButtonBg"))
            Windows.OpenWindow<DebugUiController>();
        // The title must match in full here, and in one tab only, or Single throws.
        var tab = DebugMoudule.GetCfg().Single(page => page.Cfg.Exists(command => command.TitleStr == title));
        Tap("Tabs/" + tab.TitleStr);
        Type("InputField1", first);
        Type("InputField2", second);
        // A button bears the first line of its title, with each slash turned into a bar because a
        // slash separates the names in a path. "A/B\nC" would be looked for as "Content/A|B".
        var button = "Content/" + title.Split('\n')[0].Replace('/', '|');
        // Turns the wheel until the button can be aimed at, and plays on after each turn so that
        // the list has moved before the next look. After 20 turns it gives up, and the tap below
        // is tried regardless.
        for (var turns = 0; Aim.At(button) is null && turns < 20; turns++, Play(10))
            Finger.Send(new InputEvent(InputKind.Wheel, Position: Screen.Center, Wheel: -2));
        Tap(button);
    }

    /// <summary>
    /// Waits for the field first, as its window may still be opening. The text then goes to the
    /// field of the command window that is open, at home or in a level.
    /// </summary>
    static void Type(string field, string text)
    {
        PlayUntil(() => Aim.At(field) is not null);
        Finger.Type(Windows.GetOpenWindow<CommandWindow>()!.Node.FindDeep(field)!.Get<InputField>(), text);
    }

    static void CloseAllButTheMainScreen()
    {
        // Copied to a list first, because closing a window may change the tree that is being
        // walked.
        foreach (var window in UIRoot.Instance.mRoot.GetAllInTree<UIWindow>().ToList())
            if (window is not UIWorldMainController)
                window.Close();
    }

    /// <summary>
    /// Runs after each test, even a failed one, so a test that stops while the keys are shown
    /// doesn't leave them on. It is done before the base class takes the game down.
    /// </summary>
    public override void Dispose()
    {
        LocalizationManager.Instance.ForceShowKey(false);
        base.Dispose();
    }
}
