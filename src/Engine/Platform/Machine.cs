using System.Runtime.InteropServices;
using System.Text;
using static SDL.SDL3;

namespace Dwellory.Engine;

/// <summary>What the game may know of the computer it runs on, and what it may ask of it.</summary>
public static class Machine
{
    /// <summary>What a run can set. Another run gets another object.</summary>
    public static MachineSettings Settings { get; set; } = new();

    /// <summary>Where the player's data lies; nothing is written elsewhere.</summary>
    public static string DataFolder
    {
        get => Settings.DataFolder;
        set => (Settings.DataFolder, Settings.Id) = (value, null);
    }

    /// <summary>
    /// Tells this installation from all others, and logs it in. It is kept in the data folder and outlives a wiped store.
    /// </summary>
    public static string Id
    {
        get => Settings.Id ??= ReadOrMakeId();
        set => Settings.Id = value;
    }

    /// <summary>Whether the game's server can be reached; the one on this computer always can.</summary>
    public static bool IsOnline
    {
        get => Settings.IsOnline;
        set => Settings.IsOnline = value;
    }

    /// <summary>Name and version, such as "Debian GNU/Linux 12 (bookworm)".</summary>
    public static string SystemName => RuntimeInformation.OSDescription;

    public static string Model => ReadFact("/sys/devices/virtual/dmi/id/product_name", "") ?? "Desktop";

    public static string Processor => ReadFact("/proc/cpuinfo", "model name") ?? RuntimeInformation.ProcessArchitecture.ToString();

    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    public static string TimeZone => TimeZoneInfo.Local.StandardName;

    /// <summary>Pixels of the screen, such as "1920 x 1080"; of the game's picture while there is no window.</summary>
    public static string Resolution { get; internal set; } = $"{Screen.Width} x {Screen.Height}";

    /// <summary>The user's language as its short code, such as "en".</summary>
    public static unsafe string Language
    {
        get
        {
            using var locales = SDL_GetPreferredLocales();
            return locales is { Count: > 0 } ? Marshal.PtrToStringUTF8((nint)locales[0].language)! : "en";
        }
    }

    public static string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    /// <summary>Opens a web page in the user's browser; anything but a web address is refused.</summary>
    public static bool OpenPage(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps))
            return Settings.Browser(uri.AbsoluteUri);
        Log.Warn($"'{address}' is no web address and was not opened.");
        return false;
    }

    /// <summary>
    /// Tells the milliseconds since the computer was started, its sleep included, by a clock that nobody can set; null where there is none.
    /// </summary>
    public static Func<long>? Uptime => clockGettime != 0 ? TellBootTime
        : OperatingSystem.IsWindows() ? static () => Environment.TickCount64
        : null;

    static unsafe long TellBootTime()
    {
        const int bootTime = 7;
        var time = stackalloc long[2]; // seconds and nanoseconds
        ((delegate* unmanaged<int, long*, int>)clockGettime)(bootTime, time);
        return time[0] * 1000 + time[1] / 1_000_000;
    }

    /// <summary>Asks Linux for pages of two megabytes, each of which comes as quickly as one of four kilobytes.</summary>
    internal static void UseHugePages(nint address, nint size) => Advise(address, size, 14);

    /// <summary>Lets Linux take back what stands in these pages; new ones come when they are written to.</summary>
    internal static void ReturnPages(nint address, nint size) => Advise(address, size, 4);

    // Linux's functions; 0 elsewhere. They are called too often to look for them each time.
    static readonly nint madvise = FindInLinux("madvise"), clockGettime = FindInLinux("clock_gettime");

    static nint FindInLinux(string function) =>
        NativeLibrary.TryLoad("libc.so.6", out var library) && NativeLibrary.TryGetExport(library, function, out var found) ? found : 0;

    static unsafe void Advise(nint address, nint size, int advice)
    {
        if (madvise != 0)
            ((delegate* unmanaged<nint, nint, int, int>)madvise)(address, size, advice);
    }

    static string ReadOrMakeId()
    {
        var file = Path.Combine(DataFolder, "device");
        if (File.Exists(file) && Encoding.ASCII.GetString(WholeFile.Read(file)).Trim() is { Length: > 0 } known)
            return known;
        var made = Guid.NewGuid().ToString("N");
        WholeFile.Write(file, Encoding.ASCII.GetBytes(made));
        return made;
    }

    /// <summary>The value of the first line that begins with the name, or null where the system tells no such thing.</summary>
    static string? ReadFact(string file, string name)
    {
        try
        {
            var line = File.ReadLines(file).FirstOrDefault(line => line.StartsWith(name, StringComparison.Ordinal));
            return line?[(line.IndexOf(':') + 1)..].Trim() is { Length: > 0 } fact ? fact : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}

public sealed class MachineSettings
{
    internal SystemFonts Fonts { get; set; } = SystemFonts.Usual;

    public string DataFolder { get; set; } = UsualFolder.Path;

    public string? Id { get; set; }
    public bool IsOnline { get; set; } = true;

    /// <summary>Shows a web page. Runs without a person put something else in its place.</summary>
    public Func<string, bool> Browser { get; set; } = static address => SDL_OpenURL(address);
}
