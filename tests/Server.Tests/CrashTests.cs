/*
 * Checks what is left of the players' files after a kill or damage. The first test runs the real
 * program as a process of its own, which Start launches on the same data folder after each kill.
 * Two others use a Village and spoil a save or a file, and the last sees the program refuse to
 * start without tables.
 */
using System.Diagnostics;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server.Tests;

public sealed class CrashTests : IDisposable
{
    static CancellationToken Cancel => TestContext.Current.CancellationToken;

    /// <summary>
    /// New for each test, as xUnit makes an instance for every one, and kept over the restarts
    /// within it. The processes must have ended before Dispose deletes it.
    /// </summary>
    readonly string folder = Directory.CreateTempSubdirectory("crash").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public async Task A_killed_server_has_kept_all_that_it_acknowledged()
    {
        var (process, client, secret) = await Start();
        var login = await client.Ask<SLogin>(Client.Login("device", secret));
        client.Token = login.Token;
        await client.Ask<SCreateProfile>(new CCreateProfile { Profile = new Profile { Json = Save(1), Version = 1 } });

        var acknowledged = 1u;
        for (var kill = 0; kill < 3; kill++)
        {
            // The kills come after 50, 87 and 124 milliseconds, so they hit different moments of
            // the saving. The lambda reads the variable process when it fires, so killing has to
            // be awaited before Start assigns the next one.
            var killing = Task.Delay(50 + 37 * kill, Cancel).ContinueWith(_ => process.Kill(), Cancel);
            try
            {
                while (true)
                {
                    var next = acknowledged + 1;
                    await client.Ask<SUpdateProfile>(new CUpdateProfile { Profile = new Profile { Json = Save(next), Version = next }, OldVersion = acknowledged });
                    // Reached only after the server has answered with success; an exception leaves
                    // the number at the last acknowledged save.
                    acknowledged = next;
                }
            }
            catch (Exception error) when (error is HttpRequestException or IOException or System.Net.Sockets.SocketException)
            {
                await killing;
                await process.WaitForExitAsync(Cancel);
            }

            (process, client, secret) = await Start();
            client.Token = login.Token;
            var (_, held) = await client.Try<SGetProfile>(new CGetProfile());
            // The kill may fall between storing a save and answering. With 7 acknowledged, 8 may
            // be there as well, but not 6 and not 9. A lost profile would read as version 0 and
            // fail too.
            Assert.InRange(held.Profile.Version, acknowledged, acknowledged + 1);
            Assert.Equal(Save(held.Profile.Version), held.Profile.Json);
            // Goes on from what the server holds, since the next update must name that version as
            // its OldVersion.
            acknowledged = (uint)held.Profile.Version;
        }
        process.Kill();
        await process.WaitForExitAsync(Cancel);
    }

    [Fact]
    public async Task A_save_that_no_game_can_read_is_none()
    {
        await using var village = await Village.Found();
        var client = await village.Enter();
        await client.Ask<SCreateProfile>(new CCreateProfile { Profile = new Profile { Json = "{\0\0", Version = 1 } });
        // The server took the save, but reading it back is answered as if there were none, so the
        // player isn't handed something unreadable.
        Assert.Equal(ErrorCode.ProfileNotExistsError, await client.Refusal(new CGetProfile()));
    }

    [Theory]
    [InlineData("{")]
    [InlineData("null")]
    [InlineData("""{"Id":100002,"DeviceId":null}""")]
    public async Task A_damaged_file_stops_nobody_else(string text)
    {
        await using var village = await Village.Found();
        // The order of entering matters: "hurt" comes second and so gets the id 100002 that the
        // file name below relies on.
        var (other, hurt) = (await village.Enter("other"), await village.Enter("hurt"));
        await hurt.Ask<SCreateProfile>(new CCreateProfile { Profile = new Profile { Json = "0", Version = 1 } });
        await village.Server.DisposeAsync();
        await File.WriteAllTextAsync(Path.Combine(village.DataFolder, "players", "100002.json"), text, Cancel);

        await village.Open();
        await village.Server.DisposeAsync();
        await village.Open(); // by now the damaged file bears another name

        Assert.Equal(ErrorCode.TokenExpireError, await new Client(village.Server) { Token = hurt.Token }.Refusal(new CHeartBeat()));
        // "new" is made here, after the damage. The last assertion logs the same device in again
        // and finds 100003, so the id 100002 was passed over.
        Assert.Equal(ErrorCode.ProfileNotExistsError, await (await village.Enter("new")).Refusal(new CGetProfile()));
        await new Client(village.Server) { Token = other.Token }.Ask<SHeartBeat>(new CHeartBeat());
        // The damaged player's save still bears its id: nobody else gets it.
        Assert.Equal(100_003ul, (await new Client(village.Server).Ask<SLogin>(Client.Login("new", village.Server.Secret))).PlayerId);
    }

    [Fact]
    public async Task A_folder_without_tables_is_not_served()
    {
        using var process = Run(folder);
        // Read to its end before waiting for the exit, because a process that is stuck on a full
        // pipe would not end.
        Assert.Contains(folder, await process.StandardError.ReadToEndAsync(Cancel));
        await process.WaitForExitAsync(Cancel);
        Assert.Equal(1, process.ExitCode);
    }

    /// <summary>
    /// 100,000 times one digit from 1 to 9: version 1 gives '2', 8 gives '9' and 9 gives '1' again.
    /// Neighbouring versions differ, so a mixture of two saves would be noticed, and the text is a
    /// valid JSON number.
    /// </summary>
    static string Save(ulong version) => new((char)('1' + version % 9), 100_000);

    async Task<(Process, Client, string Secret)> Start()
    {
        var content = Path.Combine(AppContext.BaseDirectory, "../../../content");
        Assert.SkipUnless(Directory.Exists(content), "The tables are missing: run tools/content first.");
        var process = Run(content);
        // Waits for the greeting before server.json is read, so that the file belongs to this
        // start and the server can be reached.
        var greeting = await process.StandardOutput.ReadLineAsync(Cancel);
        Assert.StartsWith("The game server listens", greeting);
        var file = System.Text.Json.JsonDocument.Parse(await File.ReadAllTextAsync(Path.Combine(folder, "server.json"), Cancel)).RootElement;
        var secret = file.GetProperty("secret").GetString()!;
        return (process, new Client(file.GetProperty("url").GetString()!, secret), secret);
    }

    /// <summary>As the script does it: its own content first, then what the developer has asked for.</summary>
    Process Run(string content)
    {
        // The program lies beside its assembly: with .exe on Windows, and elsewhere without an
        // extension, which is what null does.
        var program = Path.ChangeExtension(typeof(GameServer).Assembly.Location, OperatingSystem.IsWindows() ? ".exe" : null);
        // The last --content has to win, or the server would look for its tables in "nowhere".
        return Process.Start(new ProcessStartInfo(program, ["--content", "nowhere", "--data", folder, "--content", content])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
    }
}
