/*
 * Turns the command line into one record of settings that the rest of the start-up reads. Parse is
 * the way in: it takes each option from a CommandLine, falls back to a default where one is
 * missing, and then checks the link and the server's secret. The setters are private, so no other
 * type changes the settings afterwards. The secret comes from the environment instead, and OpenLog
 * opens the log file only when it is called.
 */
namespace Dwellory.Desktop;

/// <summary>What the command line may change.</summary>
sealed record Options
{
    /// <summary>
    /// Play shows this text for --help and again below the message of a FormatException. It is
    /// written by hand, so an option that changes in Parse has to change here too.
    /// </summary>
    public const string Usage = """
        Usage: dwellory [options]
          --data FOLDER      keeps the player's data there
          --server ADDRESS   plays on that server instead of one of its own. The variable DWELLORY_SERVER_SECRET
                             must hold its secret, which stands with its address in the server's server.json
          --device ID        signs in as that device
          --link LINK        follows a link such as dwellory://open?route=coupon&couponId=FIREFLY
          --log FILE         writes down what developers want to know while they work
          --calendar-day N   lets today be that day of the calendar of live events, 0 to 41
          --build debug      shows the debug tools, and lets the game's own server grant cheats
          --check bundles    fetches and tries all bundles instead of playing
          --tutorial skip    leaves out film, stories, guides and lessons
          --script "STEPS"   plays by itself, then ends; the steps are:
                             2s (wait), 10f (wait frames), 640,360 (tap, as seen in a picture),
                             100,360>900,360 (drag),
                             @PlayButton (wait for that button and tap it), escape (press a key),
                             "Ada" (type), 1366x768 (give the window that size), home.png (take a picture)
        """;

    /// <summary>Holds the secret of a server that was named on the command line, which others can read.</summary>
    public const string SecretVariable = "DWELLORY_SERVER_SECRET";

    /// <summary>The built content; it lies beside the program.</summary>
    public static readonly string ContentFolder = Path.Combine(AppContext.BaseDirectory, "content");

    public string DataFolder { get; private init; } = Machine.DataFolder;
    public Uri? Server { get; private init; }
    public string ServerSecret { get; } = Environment.GetEnvironmentVariable(SecretVariable) ?? "";
    public string? Device { get; private init; }
    public string? Link { get; private init; }
    public string? LogFile { get; private init; }
    public int? CalendarDay { get; private init; }
    public bool IsDebugBuild { get; private init; }
    public bool ChecksBundles { get; private init; }
    public bool SkipsTutorial { get; private init; }
    public Script? Script { get; private init; }

    /// <exception cref="IOException">The file can't be written.</exception>
    public TextWriter? OpenLog() =>
        LogFile is null ? null : TextWriter.Synchronized(new LogWriter(new StreamWriter(LogFile) { AutoFlush = true }));

    /// <exception cref="FormatException">The command line can't be understood; the message tells where.</exception>
    public static Options Parse(string[] args)
    {
        var given = new CommandLine(args);
        // A relative --data folder is made absolute against the current folder at once. A calendar
        // day below 0, such as the -1 passed to Number, becomes null, so that day 0 stays apart
        // from no day at all.
        var options = new Options
        {
            DataFolder = given.Text("--data") is { } folder ? Path.GetFullPath(folder) : Machine.DataFolder,
            Server = given.Text("--server") is { } address ? ParseAddress(address) : null,
            Device = given.Text("--device"),
            Link = given.Text("--link"),
            LogFile = given.Text("--log"),
            CalendarDay = given.Number("--calendar-day", -1, 0, CalendarConfigManager.LastDay) is >= 0 and var day ? day : null,
            IsDebugBuild = given.Choice("--build", "release", "debug") == "debug",
            ChecksBundles = given.Choice("--check", "nothing", "bundles") == "bundles",
            SkipsTutorial = given.Choice("--tutorial", "play", "skip") == "skip",
            Script = given.Text("--script") is { } steps ? Script.Parse(steps) : null,
        };
        given.End();
        // A missing link passes, since null does not equal false. The comparison is ordinal, so a
        // scheme in another letter case is refused.
        if (options.Link?.StartsWith(LinkSource.Scheme, StringComparison.Ordinal) == false)
            throw new UsageException($"'--link' begins with {LinkSource.Scheme}.");
        // The secret matters only beside --server: a game on its own server starts without the
        // variable.
        return options is { Server: not null, ServerSecret: "" }
            ? throw new UsageException($"'--server' needs the server's secret in the variable {SecretVariable}.")
            : options;
    }

    static Uri ParseAddress(string text) =>
        Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "http" or "https"
            ? address
            : throw new UsageException($"'{text}' is no server address; one looks like http://127.0.0.1:4567.");
}
