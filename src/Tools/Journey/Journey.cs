namespace Dwellory.Tools;

enum JourneyPlayer { Steady, Light, Curious, Monkey }

/// <summary>A new player plays the real game on the real server, only by pointer and keys, and much faster than real time.</summary>
sealed class Journey : IDisposable
{
    // Seconds from one look at the screen to the next.
    public const float KitchenPace = 0.8f;
    const float ReadingPace = 3.5f, UsualPace = 2.5f, FirstLook = 5, MonkeyPace = 0.3f;

    const int FirstVisit = 7, HoursBetweenVisits = 5;

    /// <summary>So many seconds of play without any progress count as stuck.</summary>
    const int Patience = 300;

    readonly string folder = Directory.CreateTempSubdirectory("dwellory-journey").FullName;
    readonly float usualFrame = GameRun.FrameSeconds;
    readonly int errorsBefore = Log.ErrorCount;
    readonly Habits habits;
    readonly TapWatch taps = new();
    readonly HashSet<Type> seen = [];
    readonly List<double> heapsSinceEnding = [];
    readonly JourneyPlayer player;
    readonly int seed;
    readonly float pace;
    readonly string? pictures;
    readonly Action<string> tell;
    readonly Random chance;
    readonly LocalServer server;
    double playedBefore, progressAt, workAt;
    object? progress;

    /// <param name="pictures">The folder for a picture of each window's first showing.</param>
    /// <param name="tell">Hears a line for each milestone.</param>
    /// <param name="from">A day that an earlier journey has kept, to go on from.</param>
    /// <param name="pace">Seconds between two taps in a kitchen.</param>
    public Journey(JourneyPlayer player, int seed, string? pictures, Action<string> tell, int? calendarDay = null, string? from = null,
        float pace = KitchenPace)
    {
        this.pace = pace;
        (this.player, this.seed, this.pictures, this.tell, chance) = (player, seed, pictures, tell, new Random(seed));
        GameRun.FrameSeconds = 1 / 20f;
        habits = new Habits(isCurious: player is JourneyPlayer.Curious or JourneyPlayer.Monkey);
        Milestones = new Milestones(Tell);
        var store = new KeyValueStore();
        DateTime? start = from is null ? null : KeptDay.Read(from, folder, store).Date.AddDays(1).AddHours(FirstVisit);
        server = new LocalServer(folder, seed, options => options with { AllowsCheats = false, CalendarDay = calendarDay }, start);
        Start(store);
    }

    public Milestones Milestones { get; }
    public Novelties Novelties { get; } = new();
    public WeeklyDeeds Weeks { get; } = new();
    public CandyWatch Candies { get; } = new();

    /// <summary>
    /// By what share the heap has grown since the hill was finished: the last week against the first, for a single day's end
    /// differs by some twenty megabytes with the windows that were open.
    /// </summary>
    public double? HeapGrowth =>
        heapsSinceEnding.Count == 0 ? null : heapsSinceEnding.TakeLast(7).Average() / heapsSinceEnding.Take(7).Average() - 1;

    /// <summary>The longest time for which there was nothing to do, in seconds.</summary>
    public double LongestWait { get; private set; }

    public bool IsStuck { get; private set; }
    public int Errors => Log.ErrorCount - errorsBefore;
    public IReadOnlySet<Type> Seen => seen;
    public int WindowsSeen => seen.Count;
    public IEnumerable<string> WindowsUnseen => AllWindows.Except(seen).Select(NameOf).Order();

    public static IEnumerable<Type> AllWindows =>
        typeof(UIWindow).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(UIWindow)) && !type.IsAbstract);

    /// <summary>Seconds at the screen, over all starts of the game.</summary>
    double Played => playedBefore + Time.RealNow;

    int Today => (server.Now.Date - LocalServer.FirstNoon.Date).Days + 1;

    static SceneType Scene => SceneFsm.mInstance.GetCurrSceneType();

    /// <summary>Plays without a break, or until the player is stuck.</summary>
    public void PlayMinutes(double minutes)
    {
        for (var end = Played + minutes * 60; Played < end && !IsStuck;)
            Turn();
    }

    /// <summary>The first hour, and then each day's visits: three for 50 minutes in all, or a light player's one of 15.</summary>
    /// <param name="keep">The folder in which each day is kept when it ends.</param>
    public void PlayDays(int days, string? keep = null)
    {
        for (var last = Today + days - 1; !IsStuck;)
        {
            var (visits, minutes) = Today == 1 ? (1, 60) : player == JourneyPlayer.Light ? (1, 15) : (3, 50.0 / 3);
            var morning = server.Now.Date.AddHours(FirstVisit);
            for (var visit = 0; visit < visits && !IsStuck; visit++)
            {
                if (visit > 0)
                    ComeBack(morning.AddHours(HoursBetweenVisits * visit));
                PlayMinutes(minutes);
                // Nobody leaves in the middle of a level.
                while (Scene != SceneType.World && !IsStuck)
                    Turn();
                Stage.TellQuitting();
            }
            NoteHeap();
            if (keep is not null)
                KeptDay.Write(folder, server.Now, Path.Combine(keep, $"day-{Today}"));
            if (Today >= last || IsStuck)
                return;
            ComeBack(morning.AddDays(1));
        }
    }

    public void Dispose()
    {
        server.Dispose();
        GameRun.FrameSeconds = usualFrame;
        Directory.Delete(folder, recursive: true);
    }

    static string NameOf(Type window) => window.Name.Replace("Controller", "");

    void Start(KeyValueStore store)
    {
        playedBefore = Played;
        server.StartGame(store);
        taps.Start();
        Weeks.Start(() => Today);
        Candies.Start();
        Tutorial.IsSkipped = false;
    }

    void ComeBack(DateTime when)
    {
        server.Skip(when - server.Now);
        Start(Stage.Store);
    }

    void Turn()
    {
        var errors = Errors;
        var isWild = player == JourneyPlayer.Monkey && chance.Next(3) == 0;
        LookAtNewWindows();
        if (Stage.QuitAsked || isWild && chance.Next(200) == 0)
            Start(Stage.Store);
        else if (taps.IsOff = isWild)
            new Monkey(chance).Act();
        else
            _ = habits.Act() || taps.TapCovered();
        Rest(isWild ? MonkeyPace * chance.NextSingle() : Tutorial.IsBusy ? ReadingPace : Scene == SceneType.Game ? pace : UsualPace);
        if (Errors > errors && errors == 0)
            Alarm("error");
        if (Scene == SceneType.Game)
            Candies.Look();
        if (Scene > SceneType.CG)
        {
            Milestones.Note(Today, Played / 60);
            Novelties.Note(Today, Played / 60, seen.Count);
        }
        NoteProgress();
    }

    static void Rest(float seconds) => GameRun.Play((int)MathF.Ceiling(seconds / GameRun.FrameSeconds));

    void LookAtNewWindows()
    {
        // One may open while the last is being looked at.
        while (Habits.OpenWindows.FirstOrDefault(window => seen.Add(window.GetType())) is { } window)
        {
            Rest(0.7f);
            Shoot($"{seen.Count:000}-{NameOf(window.GetType())}");
            if (Scene != SceneType.Game)
                Rest(FirstLook);
        }
    }

    void Tell(string news) => tell($"day {Today,2} minute {Played / 60,6:0.0}  {news}");

    /// <summary>Measured at the end of a day, where one day can be compared with another.</summary>
    void NoteHeap()
    {
        var heap = Heap.Megabytes();
        if (Milestones.EndingDay is not null)
            heapsSinceEnding.Add(heap);
        Tell($"the day ends with {heap:0} MB, and {Purse.Describe()}");
    }

    /// <summary>
    /// Progress is whatever a player would call so: a window that opens and closes again is none. Who means to lose gets on with each
    /// candy that still keeps a guest.
    /// </summary>
    void NoteProgress()
    {
        var cook = Scene > SceneType.Login ? UserDataMoudule.Instance : null;
        var score = Scene == SceneType.Game ? GameGuideManager.Instance.LevelCollection?.LevelResult.CurrentScore : null;
        var story = cook is null ? 0 : GameMain.App.StoryMgr.GetCurStoryId();
        object now = (Milestones.Count, seen.Count, Scene, score, cook?.BuildCoin, cook?.Gem, cook?.Candy, story, habits.GuestsLeftWaiting);
        if (!now.Equals(progress) || habits.IsOutOfWork)
            (progress, progressAt) = (now, Played);
        if (!habits.IsOutOfWork)
            workAt = Played;
        LongestWait = Math.Max(LongestWait, Played - workAt);
        if (Played - progressAt < Patience)
            return;
        IsStuck = true;
        Alarm("stuck");
    }

    void Alarm(string what)
    {
        var file = Shoot($"{what}-{player}-{seed}".ToLowerInvariant(), pictures ?? Path.GetTempPath());
        var windows = string.Join(", ", Habits.OpenWindows.Select(static window => window.WindowName));
        tell($"{what} in minute {Played / 60:0.0} of seed {seed}, in {Scene} with {windows}: {file}");
    }

    string? Shoot(string name, string? into = null)
    {
        if ((into ?? pictures) is not { } place)
            return null;
        var file = Path.Combine(Directory.CreateDirectory(place).FullName, name + ".png");
        File.WriteAllBytes(file, Snapshot.OfStage().ToPng());
        return file;
    }
}
