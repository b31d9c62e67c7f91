/*
 * Runs the program from its arguments to its exit code: 0 for a good end, 1 for trouble, 2 for a
 * command line that can't be understood. Run first puts the options into shared state such as
 * Machine, then creates the foundation and the window, and loops until no obstacle is left. Only
 * then does it start the game and hand control to the window. The same window also asks whether to
 * try again, so the stage may run more than once.
 */
using System.Net;

namespace Dwellory.Desktop;

static class Play
{
    /// <summary>Plays the game, and returns the program's exit code.</summary>
    public static int Run(string[] args)
    {
        LogWriter.Guard();
        // Help counts only as the sole argument; beside others it goes to Options.Parse.
        if (args is ["--help" or "-h"])
        {
            Message.Tell(Options.Usage, isTrouble: false);
            return 0;
        }
        try
        {
            var options = Options.Parse(args);
            using var log = options.OpenLog();
            DebugUtil.Sink = log is null ? null : log.WriteLine;
            Machine.DataFolder = options.DataFolder;
            if (options.Device is { } device)
                Machine.Id = device;
            FilePathTools.StreamingAssetsPath = Options.ContentFolder;
            // The system's proxy can't reach a server on this computer.
            if (options.Server is not { IsLoopback: false })
                HttpClient.DefaultProxy = new WebProxy();

            using var foundation = new Foundation(options);
            if (options.Link is { } clicked && foundation.FindObstacle() is not null && foundation.IsGameRunning)
            {
                // The running game gets the link, and this process ends before it opens a window
                // of its own.
                LinkSource.HandOver(clicked);
                return 0;
            }
            using var window = new GameWindow("Dwellory") { HasEvenFrames = options.Script is not null };
            for (; foundation.FindObstacle() is { } obstacle; foundation.TryAgain())
                if (options.Script is not null || !AsksToTryAgain(obstacle))
                {
                    // A script has nobody to answer a question, so its first obstacle ends it;
                    // otherwise the player has declined.
                    Console.Error.WriteLine($"error: {obstacle.Message}");
                    return 1;
                }

            // AsksToTryAgain may have run and quit the stage before, so the game needs a fresh
            // one.
            Stage.Reset(static () => DateTime.UtcNow, uptime: Machine.Uptime);
            foundation.TellGame();
            if (options.IsDebugBuild)
                ConfigurationController.Instance = ConfigurationController.Instance with { version = VersionStatus.DEBUG };
            using var notifications = new DesktopNotifications();
            NotificationManager.Instance.Service = notifications;
            Tutorial.IsSkipped = options.SkipsTutorial;
            if (options.Link is { } link)
                LinkSource.Instance.StartWith(link);
            Show(null);
            if (options.ChecksBundles)
                AssetCheck.CheckStart();
            options.Script?.Start(window);
            window.Run();
            // Logged errors fail only a scripted run, as when Script logs that a button did not
            // come in time.
            return options.Script is not null && Log.ErrorCount > 0 ? 1 : 0;

            void Show(Func<Task>? launch)
            {
                GameMain.Start(launch);
                window.Bars = Color.Parse("#3B1839");
                window.SetIcon(Sprites.Find("UILaunchAtlas#WindowIcon"));
            }

            // Whoever starts the game from the desktop never sees what it writes to a terminal.
            bool AsksToTryAgain(Exception obstacle)
            {
                // Stays false when the window closes before an answer, which then counts as a no.
                // It is read only after window.Run has returned.
                var triesAgain = false;
                Stage.Reset(() => DateTime.UtcNow);
                Show(async () =>
                {
                    triesAgain = await StartTrouble.Ask(obstacle);
                    Stage.Quit();
                });
                window.Run();
                return triesAgain;
            }
        }
        catch (FormatException error)
        {
            Message.Tell($"error: {error.Message}\n\n{Options.Usage}");
            return 2;
        }
        // A program that breaks off tells why on a terminal, but on Windows it just vanishes.
        catch (Exception error)
            when (error is NoDisplayException or IOException or InvalidDataException or UnauthorizedAccessException || OperatingSystem.IsWindows())
        {
            // Outside Windows only the listed kinds get here. The innermost cause is shown, as a
            // wrapper such as AggregateException says little.
            Message.Tell($"error: {error.GetBaseException().Message}");
            return 1;
        }
    }
}
