using System.IO.Compression;
using System.Text;
using System.Text.Json;
using Game.Tests.App;

namespace Game.Tests.Assets;

/// <summary>A bundle of one asset, "text".</summary>
sealed record TestBundle(string Group, string Name, string Text, bool IsWhole = true)
{
    public string[] Needs { get; init; } = [];

    public byte[] Data => Pack(Text);

    static byte[] Pack(string text)
    {
        using var bytes = new MemoryStream();
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true))
        {
            var entry = archive.CreateEntry("text.txt", CompressionLevel.NoCompression);
            entry.LastWriteTime = new DateTimeOffset(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);
            using var stream = entry.Open();
            stream.Write(Encoding.UTF8.GetBytes(text));
        }
        return bytes.ToArray();
    }
}

/// <summary>A computer with an installed game of a few small bundles, and a resource server.</summary>
public abstract class InstalledGame : IDisposable
{
    readonly Computer computer = new();

    private protected readonly ResourceHost host = new();

    private protected InstalledGame()
    {
        Machine.DataFolder = Path.Combine(computer.Folder, "data");
        FilePathTools.StreamingAssetsPath = Path.Combine(computer.Folder, "content");
        ResourceServer.Client = new HttpClient(host);
        ConfigurationController.Instance = new() { Res_Server_URL_Beta = "http://localhost/" };
        Restart();
    }

    protected static VersionManager Versions => VersionManager.Instance;

    /// <summary>Ends the program without a word to it and starts it again. The clock goes on.</summary>
    /// <param name="waitsForAnswers">Each frame waits for the other threads. Not for a test in which an answer never comes.</param>
    protected static void Restart(bool waitsForAnswers = true)
    {
        var (store, now) = (Stage.Store, Time.UtcNow);
        Stage.Reset(() => now.AddSeconds(Time.RealNow), waitsForAnswers ? 1 : null);
        Stage.Store = store;
    }

    /// <summary>Puts a build of the game on the computer; what was downloaded stays.</summary>
    private protected static void Install(string build, params TestBundle[] bundles)
    {
        Write("builtin/versionfile/Version.txt", JsonSerializer.SerializeToUtf8Bytes(Describe(build, bundles)));
        foreach (var bundle in bundles)
            Write("android/" + bundle.Name, bundle.Data);
        AssetConfigController.Instance = new()
        {
            VersionCode = "4",
            Groups = [new() { Paths = [.. bundles.Select(bundle => new BundleState { Path = bundle.Name[..^3], InInitialPacket = true })] }],
        };
    }

    /// <summary>Puts a release on the resource server.</summary>
    private protected void Publish(string build, params TestBundle[] bundles)
    {
        host.Files["/android/Version.4.txt"] = JsonSerializer.SerializeToUtf8Bytes(Describe(build, bundles));
        foreach (var bundle in bundles)
            host.Files[$"/android/v1/{bundle.Name}"] = bundle.Data;
    }

    protected static void PlayUntil(Func<bool> isSo) => RealTime.PlayUntil(isSo);

    /// <summary>Lets the game go on until a flow is through.</summary>
    protected static void Play(Func<Task> steps)
    {
        var flow = Flow.Run(steps);
        PlayUntil(() => flow.IsDone);
    }

    protected static string? TextOf(string path) => ResourcesManager.Instance.LoadResource<string>(path);

    static VersionInfo Describe(string build, TestBundle[] bundles)
    {
        var version = new VersionInfo { Version = "v1", UniqueID = build };
        foreach (var bundle in bundles)
        {
            if (!version.ResGroups.TryGetValue(bundle.Group, out var group))
                version.ResGroups[bundle.Group] = group = new() { Version = "v1", UpdateWholeGroup = bundle.IsWhole };
            group.AssetBundles[bundle.Name] = new()
            {
                AssetBundleName = bundle.Name,
                DependenciesBundleNames = bundle.Needs,
                HashString = bundle.Text,
                Md5 = Md5(bundle.Data),
            };
        }
        return version;
    }

    protected static string Md5(byte[] data) => Convert.ToHexStringLower(System.Security.Cryptography.MD5.HashData(data));

    static void Write(string path, byte[] data)
    {
        var file = Path.Combine(FilePathTools.StreamingAssetsPath, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, data);
    }

    public void Dispose()
    {
        computer.Dispose();
        GC.SuppressFinalize(this);
    }
}
