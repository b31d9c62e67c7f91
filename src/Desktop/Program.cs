using Dwellory;
using Dwellory.Desktop;
using Dwellory.Engine;
using Quenlo;
using TorvikSDK;

if (args is ["--help" or "-h"])
{
    Console.WriteLine(Options.Usage);
    return 0;
}
try
{
    var options = Options.Parse(args);
    if (!Directory.Exists(Path.Combine(Options.ContentFolder, "builtin")))
        throw new DirectoryNotFoundException($"The game's content is missing: it belongs in {Options.ContentFolder}.");
    using var log = options.OpenLog();
    using var folder = FolderLock.Take(
        options.DataFolder, "game.lock", $"The game is running already with the data in {options.DataFolder}.");
    Machine.DataFolder = options.DataFolder;
    if (options.Device is { } device)
        Machine.Id = device;

    // The server gets ready while the window opens.
    using var server = GameConnection.Open(options);
    using var window = new GameWindow("Dwellory");
    using var store = new KeyValueStore(Path.Combine(options.DataFolder, "store.json"));
    Stage.Reset(() => DateTime.UtcNow);
    Stage.Store = store;
    FilePathTools.StreamingAssetsPath = Options.ContentFolder;
    server.TellGame();
    if (options.IsDebugBuild)
        ConfigurationController.Instance = ConfigurationController.Instance with { version = VersionStatus.DEBUG };
    using var notifications = new DesktopNotifications();
    NotificationManager.Instance.Service = notifications;
    DebugUtil.Sink = log is null ? null : log.WriteLine;
    Tutorial.IsSkipped = options.SkipsTutorial;
    if (options.Link is { } link)
        LinkSource.Instance.StartWith(link);
    GameMain.Start();
    window.Bars = Color.Parse("#3B1839");
    window.SetIcon(Sprites.Find("UILaunchAtlas#WindowIcon"));
    if (options.ChecksBundles)
        AssetCheck.CheckStart();
    window.HasEvenFrames = options.Script is not null;
    options.Script?.Start();
    window.Run();
    return options.Script is not null && Log.ErrorCount > 0 ? 1 : 0;
}
catch (FormatException error)
{
    Console.Error.WriteLine($"{error.Message}\n{Options.Usage}");
    return 2;
}
catch (Exception error)
    when (error is NoDisplayException or NoServerException or FolderException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"error: {error.Message}");
    return 1;
}
