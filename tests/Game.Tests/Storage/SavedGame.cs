/*
 * Runs the game's storage on a computer whose clock the test moves by hand. Start resets the
 * stage, gives it a store and only then initializes fresh storages. The constructor does this with
 * a new store, Restart with the store of the run before, and Play moves clock and stage together.
 */
using Game.Tests.App;

namespace Game.Tests.Storage;

/// <summary>A computer with an installed game that can be started, played, killed and started again.</summary>
public abstract class SavedGame : IDisposable
{
    static readonly DateTime FirstDay = new(2026, 3, 1, 12, 0, 0, DateTimeKind.Utc);

    readonly Computer computer = new();
    TimeSpan clock;

    private protected readonly ProfileServer server = new();

    protected SavedGame()
    {
        IServerClient.Current = server;
        Start(new KeyValueStore());
    }

    protected static StorageManager Save => StorageManager.Instance;
    protected static StorageCook Cook => Save.GetStorage<StorageCook>();
    protected static StorageCommon Common => Save.GetStorage<StorageCommon>();

    /// <summary>Ends the program without a word to it and starts it again, perhaps days later.</summary>
    protected void Restart(TimeSpan later = default)
    {
        clock += later;
        Start(Stage.Store);
    }

    protected void SetClock(TimeSpan forward) => clock += forward;

    protected void Play(double seconds)
    {
        // The margin absorbs rounding: ten subtractions of 0.1 from 1 leave a tiny rest above
        // zero, which would cost an eleventh step.
        for (var left = seconds; left > 0.001; left -= 0.1)
        {
            clock += TimeSpan.FromSeconds(0.1);
            Stage.Step(0.1f);
            Stage.EndFrame();
        }
    }

    protected void Start(KeyValueStore store)
    {
        // The stage reads the time through this function, so a later change of the clock field
        // counts at once.
        Stage.Reset(() => FirstDay + clock, seed: 1);
        Stage.Store = store;
        Save.Init([new StorageCommon(), new StorageCook()]);
        OnStarted();
    }

    protected virtual void OnStarted() { }

    public virtual void Dispose()
    {
        computer.Dispose();
        GC.SuppressFinalize(this);
    }
}
