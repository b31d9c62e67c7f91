namespace Dwellory.Tools;

/// <summary>
/// Plays a deed once and keeps the disk at each frame that changes it. Then it starts the game from each copy, comes home and
/// accepts what is offered. Whoever is cut off must end with all that the deed brings or, before it is decided, with nothing.
/// </summary>
sealed class Interruption : IDisposable
{
    const string SaveKey = "save.key", Told = "told";
    const float QuietSeconds = 4, LongestHomecoming = 240;

    readonly string folder = Directory.CreateTempSubdirectory("dwellory-interruption").FullName;
    readonly List<Moment> moments = [];
    readonly Deed deed;
    readonly bool isCrash;
    DateTime serverWritten;
    string serverCopy = "";
    ulong savedVersion;
    bool isDecided, isWordOpen, isTold;

    /// <param name="isCrash">Only what has reached the disk by itself is kept; otherwise the program ends in good order.</param>
    public Interruption(Deed deed, bool isCrash)
    {
        (this.deed, this.isCrash) = (deed, isCrash);
        using var server = new LocalServer(Path.Combine(folder, "played"), change: deed.Configure);
        server.StartGame(new KeyValueStore());
        GameRun.PlayUntilHome();
        server.Skip(deed.Stay);
        deed.Prepare();
        GameRun.Play(120);
        // The first look at the tasks draws one.
        GameMain.App.DailyTaskManager.CheckData();
        deed.BeginTutorial();
        StorageManager.Instance.SaveToLocal();
        Keep();
        GameRun.FrameEnded += Keep;
        try
        {
            deed.Play();
            GameRun.Play(120);
        }
        finally
        {
            GameRun.FrameEnded -= Keep;
        }

        void Keep()
        {
            Listen();
            isDecided |= deed.IsDecided();
            KeepDisk(server);
        }
    }

    public int Count => moments.Count;

    /// <summary>
    /// The first moment at which the player has seen the outcome, one while it is still being told, and the last one before its
    /// word was heard.
    /// </summary>
    public int[] Telling
    {
        get
        {
            var seen = moments.FindIndex(static moment => moment.IsDecided);
            var unheard = deed.Words.Length == 0 ? seen : moments.FindLastIndex(static moment => !moment.IsTold);
            return seen < 0 ? [] : [.. new[] { seen, (seen + Count - 1) / 2, unheard }.Distinct()];
        }
    }

    /// <summary>Starts from some of the moments, and from the first and the last one to compare with.</summary>
    /// <returns>A line for each moment that has ended badly.</returns>
    public List<string> Try(IEnumerable<int> chosen)
    {
        var between = chosen.Where(index => index > 0 && index < Count - 1).Select(index => moments[index]).ToList();
        var after = StandingAfter(moments[^1]);
        // Once the player has seen the outcome, nothing else is right.
        var needsBefore = deed.Chance.Length > 0 || between.Exists(static moment => !moment.IsDecided);
        var before = needsBefore ? StandingAfter(moments[0]) : after;
        List<string> faults = [];
        if (deed.Words is [var word, ..] && !after.ContainsKey(Told))
            faults.Add($"{deed.Name}: {word.Name} never tells of it.");
        foreach (var moment in between)
            if (Standing.Compare(before, Blur(StandingAfter(moment)), Blur(after), moment.IsDecided) is { Length: > 0 } fault)
                faults.Add($"{deed.Name}, {(isCrash ? "crashed" : "quit")} after {moment.Seconds:0.00} s ({moment.Shown}): {fault}");
        return faults;

        // Of what the player had before, more has come; what is new may be something else the next time.
        Dictionary<string, string> Blur(Dictionary<string, string> standing) => standing
            .Where(field => !IsChance(field.Key) || before.ContainsKey(field.Key))
            .ToDictionary(
                static field => field.Key,
                field => IsChance(field.Key) && field.Value != before[field.Key] ? "more" : field.Value);

        bool IsChance(string field) => Array.Exists(deed.Chance, field.Contains);
    }

    public void Dispose()
    {
        Stage.Reset();
        Directory.Delete(folder, recursive: true);
    }

    void Listen()
    {
        if (deed.Words.Length == 0)
            return;
        var isOpen = Habits.OpenWindows.Any(window => deed.Words.Contains(window.GetType()));
        isTold |= isWordOpen && !isOpen && SceneFsm.IsAtHome;
        isWordOpen = isOpen;
    }

    void KeepDisk(LocalServer server)
    {
        var manager = StorageManager.Instance;
        if (!isCrash && manager.LocalVersion != savedVersion)
            manager.SaveToLocal();
        savedVersion = manager.LocalVersion;
        var played = Path.Combine(folder, "played", "server");
        var written = new DirectoryInfo(played).EnumerateFiles("*", SearchOption.AllDirectories).Max(static file => file.LastWriteTimeUtc);
        var save = Stage.Store.GetString("StorageData");
        if (moments is [.., var last] && last.Save == save && written == serverWritten)
            return;
        if (written != serverWritten)
        {
            serverWritten = written;
            KeptDay.Copy(played, serverCopy = Path.Combine(folder, $"server-{moments.Count}"));
        }
        var store = new KeyValueStore();
        Stage.Store.CopyTo(store);
        moments.Add(new(save, store, serverCopy, server.Now, isDecided, isTold, string.Join(' ', Habits.OpenWindows.Select(static window => window.Node.Name))));
    }

    Dictionary<string, string> StandingAfter(Moment moment)
    {
        var home = Path.Combine(folder, "tried");
        if (Directory.Exists(home))
            Directory.Delete(home, recursive: true);
        KeptDay.Copy(moment.ServerFolder, Path.Combine(home, "server"));
        File.Copy(Path.Combine(folder, "played", SaveKey), Path.Combine(home, SaveKey));
        var store = new KeyValueStore();
        moment.Store.CopyTo(store);
        using var server = new LocalServer(home, change: deed.Configure, start: moment.Time + deed.Absence);
        (isWordOpen, isTold) = (false, moment.IsTold);
        GameRun.FrameEnded += Listen;
        // Twice, for what greets the player once a day gives way to a story.
        for (var starts = 0; starts < 2; starts++)
        {
            server.StartGame(starts == 0 ? store : Stage.Store);
            Tutorial.IsSkipped = deed.News.Length == 0;
            GameRun.PlayUntilHome();
            Accept();
            deed.GoesOn();
            // Long enough for the save to be written.
            GameRun.Play(120);
        }
        GameRun.FrameEnded -= Listen;
        return isTold ? new(Standing.Now) { [Told] = "yes" } : Standing.Now;
    }

    /// <summary>Takes whatever the home offers by itself, until it offers nothing more.</summary>
    public static void Accept()
    {
        var habits = new Habits(isCurious: false);
        var quietSince = Time.RealNow;
        for (var start = Time.RealNow; Time.RealNow - quietSince < QuietSeconds && SceneFsm.mInstance.GetCurrSceneType() == SceneType.World; GameRun.Play(20))
        {
            if (Time.RealNow - start > LongestHomecoming)
                throw new TimeoutException($"The home never comes to rest; {Habits.TopWindow?.WindowName} is open.");
            if (UIRoot.Instance.IsHomeQuiet)
                continue;
            quietSince = Time.RealNow;
            if (Tutorial.IsBusy || Habits.TopWindow is not UIWorldMainController)
                habits.Act();
            else
                Finger.Tap("CancelButton", "ReturnlButton");
        }
    }

    /// <summary>The disk as it was in one frame.</summary>
    sealed record Moment(string Save, KeyValueStore Store, string ServerFolder, DateTime Time, bool IsDecided, bool IsTold, string Shown)
    {
        public double Seconds { get; } = Dwellory.Engine.Time.RealNow;
    }
}
