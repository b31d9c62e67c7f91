/*
 * Switches debug displays and logging, shows notices, and lists the files of the download folder.
 * Display state lives in UIRoot, where the frame counter, its button and the network text read it.
 * Say shows a plain notice for commands that have something to report.
 */
using System.Text;

namespace Dwellory;

/// <summary>Switches of the debug displays and the log, and looks at the program's own files.</summary>
static class ToolCommands
{
    static UIRoot Root => UIRoot.Instance;

    public static Comand ShowTextKeys => new("Show the keys of texts", Needs.Nothing, Closes: true, _ =>
    {
        LocalizationManager.Instance.ForceShowKey();
        // A login screen that is open already would keep its texts.
        UIManager.Instance.GetOpenWindow<UILoginController>()?.Close();
        SceneFsm.mInstance.ChangeScene(SceneType.Login);
    });

    public static Comand SilenceLog => new("Switch the log off", Needs.Nothing, Closes: true, _ => DebugUtil.LogEnable = false);

    public static Comand ToggleDebug => new("Debug displays on / off", Needs.Nothing, Closes: false, _ =>
    {
        // Flips the switch; the button then gets the opposite value. If CloseDebug was true it
        // becomes false, and the button is shown. A button that has not started yet is skipped
        // here, and reads CloseDebug itself when it starts.
        Root.CloseDebug ^= true;
        Root.FpsButtonController?.Node.Active = !Root.CloseDebug;
    });

    public static Comand ShowLog => new("Show logged errors", Needs.Nothing, Closes: true, _ => Root.PopupLogMessage());

    public static Comand HideConsole => new("Hide the debug console", Needs.Nothing, Closes: true,
        _ => Root.mDebugConsole?.Active = false);

    public static Comand ShowDiskFull => new("Full disk notice", Needs.Nothing, Closes: false,
        _ => NoticeController.Tell("&key.UI_storagefull_notice_text"));

    public static Comand ListDownloads => new("List the downloads", Needs.Nothing, Closes: false, _ =>
    {
        var folder = FilePathTools.persistentDataPath_Platform;
        var listing = new StringBuilder();
        DebugUtil.Log("Listing of the download folder: start");
        // A missing folder counts as empty: the log then has only its start and end lines, and the
        // clipboard gets an empty text.
        foreach (var file in (Directory.Exists(folder) ? FilePathTools.GetFiles(folder) : []).Select(path => new FileInfo(path)))
        {
            var line = $"File: {Path.GetRelativePath(folder, file.FullName)}; last written: {file.LastWriteTime}; size: {file.Length} bytes;";
            DebugUtil.Log(line);
            listing.AppendLine(line);
        }
        // The clipboard gets the file lines only, without the start and end lines of the log.
        Machine.Clipboard = listing.ToString();
        DebugUtil.Log("Listing of the download folder: end");
        Say("The list is done, and copied to the clipboard.");
    });

    internal static void Say(string text) => Questions.Tell(new NoticeUIData { DescString = text });
}
