/*
 * Plays two days of a well-off player and keeps a snapshot of the data folder after each, then
 * brings the player home with one or two files harmed and compares the result with an unharmed
 * return. The fixture makes the snapshots and the unharmed results on first need and shares them
 * between the cases, separately for connected and unconnected players. A case copies the day 2
 * snapshot into a fresh folder, harms it, and starts server and game there. Restore has to come
 * before Do, because harm of the day-old kind reads the day 1 snapshot that Restore has made sure
 * of.
 */
using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Storage;

/// <summary>
/// A file of the game or its server is missing, damaged or from the day before. The player comes home to all that the others hold.
/// </summary>
public sealed class LostFilesTests(LostFilesTests.Life life) : IClassFixture<LostFilesTests.Life>
{
    const string Record = "server/players/100001.json", Copy = "server/players/100001.save";

    /// <summary>
    /// Paths relative to the computer's folder. A space inside an entry separates two files that
    /// are harmed together, so no path may contain one. The entry "server" is a whole folder and
    /// needs its own branches in Do.
    /// </summary>
    static readonly string[] files =
    [
        "store.json", "save.key", "device", "server/server.json", Record, Copy, "server", $"store.json {Record}", $"save.key {Record}", $"{Record} {Copy}",
    ];

    const int TokenLife = 30; // days

    public enum Harm { Missing, Empty, Damaged, DayOld }

    /// <summary>
    /// The ten entries give 10 cases of Missing, 1 of Empty, 9 of Damaged and 7 of DayOld, and each
    /// is played connected and not: 54 in all. Damaged leaves out the folder because bytes can't be
    /// cut from it. A connected player comes back after 0 days, the other after 30 + 10 = 40.
    /// </summary>
    public static TheoryData<string, Harm, bool, int> Cases => new(
        from file in files
        from harm in Enum.GetValues<Harm>()
        from isConnected in new[] { false, true }
        where harm != Harm.Empty || file == Copy
        where harm != Harm.Damaged || file != "server"
        where harm != Harm.DayOld || file is not ("save.key" or "device" or "server/server.json") // they never change
        select (file, harm, isConnected, isConnected ? 0 : TokenLife + 10));

    [Theory]
    [MemberData(nameof(Cases))]
    public void Whichever_file_is_lost_the_player_keeps_what_the_others_hold(string files, Harm harm, bool isConnected, int daysAway)
    {
        // On the first request for this pair this plays a whole game on a computer of its own,
        // which is disposed again before the one below is made.
        var owned = life.Owned(isConnected, daysAway);
        using var computer = new Computer();
        life.Restore(computer.Folder, isConnected);
        foreach (var file in files.Split(' '))
            life.Do(harm, Path.Combine(computer.Folder, file), file, isConnected);
        TestLog.Ignore();
        var now = Life.ComeHome(computer.Folder, daysAway);
        // Compares from the side of what was owned: a field that is gone or different fails, one
        // that is new doesn't. Collecting the differences into a list makes a failure name all of
        // them and not just the first.
        Assert.Equal([], owned.Where(field => now.GetValueOrDefault(field.Key) != field.Value)
            .Select(field => $"{field.Key} is {now.GetValueOrDefault(field.Key, "missing")} and not {field.Value}"));
    }

    /// <summary>Two days of a player who owns something of everything.</summary>
    public sealed class Life : IDisposable
    {
        /// <summary>
        /// Left out of both sides after an absence, since the expected values come out of ComeHome
        /// with the same daysAway.
        /// </summary>
        static readonly string[] raided = ["/friendTreeCoins", "/shieldNum", "/userResourceDic/601"];

        readonly string folder = Directory.CreateTempSubdirectory("dwellory-life").FullName;
        readonly Dictionary<(bool, int), Dictionary<string, string>> owned = [];

        /// <summary>What the player has when nothing is lost.</summary>
        public Dictionary<string, string> Owned(bool isConnected, int daysAway)
        {
            if (owned.TryGetValue((isConnected, daysAway), out var known))
                return known;
            using var computer = new Computer();
            Restore(computer.Folder, isConnected);
            return owned[(isConnected, daysAway)] = ComeHome(computer.Folder, daysAway);
        }

        /// <summary>
        /// The day 2 folder is written last in Live, so its existence tells that both days are
        /// there. The target should be fresh, because copying overwrites and adds but removes
        /// nothing.
        /// </summary>
        public void Restore(string target, bool isConnected)
        {
            if (!Directory.Exists(Day(isConnected, 2)))
                Live(isConnected);
            CopyFolder(Day(isConnected, 2), target);
        }

        /// <summary>
        /// Takes the file twice: path is the place to harm, and file is the same place relative to
        /// a snapshot, from which the day-old version comes. Folders are tested before files
        /// because they need other calls. Damage cuts the last 20 bytes, so 500 become 480, and a
        /// file shorter than that would throw.
        /// </summary>
        public void Do(Harm harm, string path, string file, bool isConnected)
        {
            if (harm == Harm.Missing && Directory.Exists(path))
                Directory.Delete(path, recursive: true);
            else if (harm == Harm.Missing)
                File.Delete(path);
            else if (harm == Harm.DayOld && Directory.Exists(path))
                CopyFolder(Path.Combine(Day(isConnected, 1), file), path);
            else if (harm == Harm.DayOld)
                File.Copy(Path.Combine(Day(isConnected, 1), file), path, overwrite: true);
            else
                File.WriteAllBytes(path, harm == Harm.Empty ? [] : File.ReadAllBytes(path)[..^20]);
        }

        /// <summary>Starts the game, agrees to what it says, and tells what the player has then.</summary>
        public static Dictionary<string, string> ComeHome(string home, int daysAway)
        {
            // With 0 days away the clock starts one day after FirstNoon, with 40 days away 41 days
            // after it.
            using var server = new LocalServer(home, start: LocalServer.FirstNoon.AddDays(1 + daysAway));
            using var store = new KeyValueStore(Path.Combine(home, "store.json"));
            server.StartGame(store);
            GameRun.Play(180); // people read before they tap
            Settle();
            // In 40 days neighbours take and bring apples, and chance has a say in it.
            return Standing.Now.Where(field => daysAway == 0 || !raided.Contains(field.Key)).ToDictionary();
        }

        static void Settle()
        {
            var habits = new Habits(isCurious: false);
            // Ends once the home has been quiet without a break until Time.RealNow has moved on by
            // 3. Whatever disturbs it sets quietSince anew, so a window that opens shortly before
            // the end starts the count from zero.
            for (var quietSince = Time.RealNow; Time.RealNow - quietSince < 3; GameRun.Play(20))
            {
                // Takes the copy with the higher home level, and the local one if they are equal.
                // With a local save from day 1 the levels are 10 on the server and 5 here, so
                // Progress1 is tapped.
                if (UIManager.Instance.GetOpenWindow<ChooseProgressController>() is { } choice)
                    GameRun.Tap(choice.ServerData.HomeLevel > choice.LocalData.HomeLevel ? "Progress1/Button" : "Progress2/Button");
                if (!SceneFsm.IsAtHome || !UIRoot.Instance.IsHomeQuiet)
                {
                    quietSince = Time.RealNow;
                    // Who has closed all windows waits for what still flies, and doesn't go on playing.
                    if (Habits.TopWindow is not UIWorldMainController)
                        habits.Act();
                }
                // The limit is a reading of the clock, not the time since this method began.
                if (Time.RealNow > 300)
                    throw new TimeoutException($"The player never comes home; {Habits.TopWindow?.WindowName} is open.");
            }
        }

        /// <summary>
        /// One server lives through both days, while the store is opened anew each day as if the
        /// game had been restarted. The inner block closes the store before the folder is copied,
        /// and the clock skips ahead after that, so a snapshot shows the end of its day.
        /// </summary>
        void Live(bool isConnected)
        {
            using var computer = new Computer();
            using var server = new LocalServer(computer.Folder);
            for (var day = 1; day <= 2; day++)
            {
                using (var store = new KeyValueStore(Path.Combine(computer.Folder, "store.json")))
                {
                    server.StartGame(store);
                    GameRun.PlayUntilHome();
                    GameRun.Play(60);
                    if (day == 1 && isConnected)
                    {
                        AccountManager.Instance.BindFacebook(null, null);
                        GameRun.Tap("Buttons/ConnectButton");
                    }
                    Prosper(day);
                    // Asks for the upload at once, and the play after it leaves time for the
                    // answer before the game quits.
                    StorageManager.Instance.SyncForceRemote = true;
                    GameRun.Play(120);
                    Stage.TellQuitting();
                }
                CopyFolder(computer.Folder, Day(isConnected, day));
                server.Skip(TimeSpan.FromDays(1));
            }
        }

        /// <summary>
        /// Nearly all amounts depend on the day, so that a value from day 1 can't pass for one from
        /// day 2: home level 5 and then 10, experience 435 and then 870, tree level 2 and then 3.
        /// </summary>
        static void Prosper(int day)
        {
            var player = UserDataMoudule.Instance;
            HomeMap.BuildUpTo(day == 1 ? 3100560 : 3101670);
            HomeMap.TakeRewards();
            player.PassLevel(1, LevelIds.Of(1, 10 * day));
            (player.HomeLevel, player.StorageCook.HomeExp) = (5 * day, 435 * day);
            player.AddResource(ConstDefine.RESOURCE_GEM_ID, 100 * day, new(ItemChangeReason.Debug), disEvent: true);
            foreach (var boost in Config.Common.BoostConfigs)
                player.AddResource(boost.Id, day, new(ItemChangeReason.Debug), disEvent: true);
            GameNetConnection.Instance.RequestSyncBagData(isForce: true);
            GameRun.Play(30);
            foreach (var (wish, amount) in new[]
            {
                (DebugType.AddFriendToken, 386), (DebugType.AddSpinEnergy, 150), (DebugType.AddDefenseTimes, 1), (DebugType.ChangeTreeLevel, day + 1),
                (DebugType.AddFriendTreeCount, 5),
            })
            {
                GameNetConnection.Instance.RequestDebug(wish, amount);
                GameRun.Play(10);
            }
        }

        string Day(bool isConnected, int day) => Path.Combine(folder, $"{(isConnected ? "connected" : "alone")}-{day}");

        /// <summary>
        /// Copies files with their relative paths, so empty folders are left behind. Lock files are
        /// skipped, and a symbolic link is handed to GameRun.Link with its final target instead of
        /// having its content copied.
        /// </summary>
        static void CopyFolder(string from, string to)
        {
            foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories).Where(static file =>
                !file.EndsWith(".lock", StringComparison.Ordinal)))
            {
                var copy = Path.Combine(to, Path.GetRelativePath(from, file));
                Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                if (File.ResolveLinkTarget(file, returnFinalTarget: true) is { } bundle)
                    GameRun.Link(bundle.FullName, copy);
                else
                    File.Copy(file, copy, overwrite: true);
            }
        }

        public void Dispose() => Directory.Delete(folder, recursive: true);
    }
}
