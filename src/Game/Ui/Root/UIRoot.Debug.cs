namespace Dwellory;

/// <summary>What the makers' tools ask of the interface.</summary>
public sealed partial class UIRoot
{
    const int MostLogTexts = 15;
    const int DroppedLogTexts = 5;

    readonly List<string> logTexts = [];

    /// <summary>The makers' entry button is hidden.</summary>
    public bool CloseDebug { get; set; }

    /// <summary>The frame counter is hidden.</summary>
    public bool CloseFPS { get; set; }

    /// <summary>The button of the frame counter. Only builds for makers have it.</summary>
    public FpsButtonController? FpsButtonController { get; set; }

    /// <summary>What the makers see over the game; none for players.</summary>
    public Node? mDebugConsole { get; private set; }

    void AddDebugConsole()
    {
        if (ConfigurationController.Instance.version == VersionStatus.RELEASE)
            return;
        mDebugConsole = BuiltInResources.Load<Template>("Export/UI/UICommon/DebugConsole")?.Create(canvas);
        mDebugConsole?.Find("FpsButton")?.Add<FpsButtonController>();
        mDebugConsole?.Find("FpsText")?.Add<ShowFPS>();
    }

    public void AppendLogMessage(string logString, string stackTrace, string type)
    {
        if (logTexts.Count > MostLogTexts)
            logTexts.RemoveRange(0, DroppedLogTexts);
        var now = Time.UtcNow.ToLocalTime().ToString("yyyy-MM-dd HH:mm:ss");
        logTexts.Add($"[time: {now}]\n[type: {type}]\n[msg: {logString}]\n[stack: {stackTrace}]\n\n");
    }

    /// <summary>Shows the log texts gathered so far, once.</summary>
    public void PopupLogMessage()
    {
        if (UIManager.Instance.GetUIWindow<LogMessageWindowController>() is not null)
            return;
        UIManager.Instance.OpenWindow<LogMessageWindowController>()?.SetMessage(string.Concat(logTexts));
        logTexts.Clear();
    }
}
