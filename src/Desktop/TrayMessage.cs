using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Dwellory.Desktop;

/// <summary>A message of the Windows desktop. It comes from an icon beside the clock, which stays until the message is taken back.</summary>
static unsafe partial class TrayMessage
{
    const int Add = 0, Delete = 2;

    /// <summary>The data holds an icon, the name that it shows under the mouse, and a message.</summary>
    const int Icon = 2, Name = 4, Message = 16;

    const int WithIcon = 4;

    /// <summary>Under this number the build keeps a program's icon.</summary>
    const int ProgramIcon = 32512;

    public static void Show(string title, string message)
    {
        Clear();
        var icon = LoadIcon(GetModuleHandle(0), ProgramIcon);
        var data = Describe() with { parts = Icon | Name | Message, icon = icon, messageIcon = icon, look = WithIcon };
        Copy(title, new(data.name, TrayData.NameLength));
        Copy(title, new(data.title, TrayData.TitleLength));
        Copy(message, new(data.message, TrayData.MessageLength));
        NotifyIcon(Add, &data);
    }

    public static void Clear()
    {
        var data = Describe();
        NotifyIcon(Delete, &data);
    }

    static TrayData Describe() => new() { size = sizeof(TrayData), window = Process.GetCurrentProcess().MainWindowHandle };

    /// <summary>The last character stays 0.</summary>
    static void Copy(string text, Span<char> place) => text.AsSpan(0, Math.Min(text.Length, place.Length - 1)).CopyTo(place);

    [LibraryImport("shell32", EntryPoint = "Shell_NotifyIconW")]
    private static partial int NotifyIcon(int what, TrayData* data);

    [LibraryImport("user32", EntryPoint = "LoadIconW")]
    private static partial nint LoadIcon(nint program, nint name);

    [LibraryImport("kernel32", EntryPoint = "GetModuleHandleW")]
    private static partial nint GetModuleHandle(nint name);

    /// <summary>As Windows lays it out.</summary>
    struct TrayData
    {
        public const int NameLength = 128, MessageLength = 256, TitleLength = 64;

        public int size;
        public nint window;
        public int id, parts, callback;
        public nint icon;
        public fixed char name[NameLength];
        public int state, stateMask;
        public fixed char message[MessageLength];
        public int version;
        public fixed char title[TitleLength];
        public int look;
        public Guid guid;
        public nint messageIcon;
    }
}
