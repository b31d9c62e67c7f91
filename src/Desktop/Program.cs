using Dwellory.Desktop;
using Dwellory.Engine;

try
{
    var options = Options.Parse(args);
    Machine.DataFolder = options.DataFolder;
    if (options.Device is { } device)
        Machine.Id = device;
    using var window = new GameWindow("Dwellory");
    Stage.Reset(() => DateTime.UtcNow);
    using var store = new KeyValueStore(Path.Combine(options.DataFolder, "store.json"));
    Stage.Store = store;
    options.Script?.Start();
    window.Run();
    return 0;
}
catch (FormatException error)
{
    Console.Error.WriteLine($"{error.Message}\n{Options.Usage}");
    return 2;
}
catch (NoDisplayException error)
{
    Console.Error.WriteLine($"error: {error.Message}");
    return 1;
}
