using System.Runtime.InteropServices;

namespace Dwellory.Desktop;

/// <summary>
/// Says something while there is no game to say it. Nobody sees what a program writes on Windows: there it opens a window, and
/// Windows itself draws that, for the game's own libraries may be what is missing.
/// </summary>
static partial class Message
{
    const uint Trouble = 0x10, Fact = 0x40;

    public static void Tell(string text, bool isTrouble = true)
    {
        (isTrouble ? Console.Error : Console.Out).WriteLine(text);
        if (OperatingSystem.IsWindows())
            Show(0, text, "Dwellory", isTrouble ? Trouble : Fact);
    }

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int Show(nint owner, string text, string title, uint look);
}
