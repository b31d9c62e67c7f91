using System.Net;
using Dwellory;
using Dwellory.Server;
using Dwellory.Tables;

const string Usage = """
    The game server without a game. Usage: tools/server [options]
      --port NUMBER      where it listens; any free port otherwise
      --data FOLDER      keeps the players there
      --content FOLDER   the built content; artifacts/content otherwise
      --listen ADDRESS   lets in other computers, too: 0.0.0.0 for all of them
      --build debug      grants the cheats of the game's debug panel, to every player
    """;

LogWriter.Guard();
if (args.Length % 2 != 0)
{
    Console.Error.WriteLine(Usage);
    return 2;
}

try
{
    // The script names the content that it has built; who names another comes later and is heard.
    var values = new Dictionary<string, string>();
    foreach (var pair in args.Chunk(2))
        values[pair[0]] = pair[1];
    string? Option(string name) => values.Remove(name, out var value) ? value : null;

    var folder = Option("--content") ?? Path.Combine("artifacts", "content");
    var content = new BuiltContent(folder);
    // Whoever served without a table would pay wrongly.
    TableLog.Error = line => throw new InvalidDataException($"There is no whole content in {Path.GetFullPath(folder)}: {line}");
    var options = new ServerOptions
    {
        DataFolder = Option("--data")
            ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "dwellory", "server"),
        Port = int.Parse(Option("--port") ?? "0"),
        Address = IPAddress.Parse(Option("--listen") ?? "127.0.0.1"),
        AllowsCheats = Option("--build") switch
        {
            "debug" => true,
            "release" or null => false,
            var other => throw new FormatException($"There is no build '{other}'."),
        },
        Content = content,
        Tables = GameTables.Load(content),
    };
    if (values.Count > 0)
        throw new FormatException($"There is no option '{values.Keys.First()}'.");

    await using var server = await GameServer.Start(options);
    Console.WriteLine($"The game server listens at {server.Url} and keeps its players in {options.DataFolder}.");
    await Task.Delay(Timeout.Infinite);
    return 0;
}
catch (Exception error) when (error is FormatException or ArgumentException)
{
    Console.Error.WriteLine($"{error.Message}\n{Usage}");
    return 2;
}
catch (Exception error) when (error is IOException or InvalidOperationException or InvalidDataException)
{
    Console.Error.WriteLine($"error: {error.Message}");
    return 1;
}
