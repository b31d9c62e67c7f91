/*
 * Starts the game server from the command line and keeps it running until the process ends. The
 * options are read and checked first; only when given.End() has returned does Serve open the
 * content, call the delegate that builds the ServerOptions and start the server. Serve turns
 * failures of files, tables or the start into one line on standard error and exit code 1.
 */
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
return CommandLine.Run(Usage, () =>
{
    var given = new CommandLine(args);
    var folder = given.Text("--content") ?? Path.Combine("artifacts", "content");
    var dataFolder = given.Text("--data") ?? Path.Combine(UsualFolder.Path, "server");
    // The default 0 lets the system pick a free port, which is why the address is printed only
    // after the start.
    var port = given.Number("--port", 0, 0, IPEndPoint.MaxPort);
    if (!IPAddress.TryParse(given.Text("--listen") ?? "127.0.0.1", out var address))
        throw new UsageException("'--listen' is an address such as 0.0.0.0.");
    var allowsCheats = given.Choice("--build", "release", "debug") == "debug";
    given.End();
    return Serve(folder, content => new()
    {
        DataFolder = dataFolder,
        Port = port,
        Address = address,
        AllowsCheats = allowsCheats,
        Content = content,
        Tables = GameTables.Load(content),
    }).GetAwaiter().GetResult();
});

static async Task<int> Serve(string folder, Func<BuiltContent, ServerOptions> describe)
{
    try
    {
        // Whoever served without a table would pay wrongly.
        TableLog.Error = line => throw new InvalidDataException($"There is no whole content in {Path.GetFullPath(folder)}: {line}");
        // The delegate loads the tables, so it must run after TableLog.Error is set and inside
        // this try: a table line reported as an error then throws and ends in the catch below
        // instead of leaving a server without that table.
        var options = describe(new BuiltContent(folder));
        await using var server = await GameServer.Start(options);
        Console.WriteLine($"The game server listens at {server.Url} and keeps its players in {options.DataFolder}.");
        await Task.Delay(Timeout.Infinite);
        return 0;
    }
    catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidOperationException or InvalidDataException)
    {
        Console.Error.WriteLine($"error: {error.Message}");
        return 1;
    }
}
