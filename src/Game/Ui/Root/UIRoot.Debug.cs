namespace Dwellory;

/// <summary>What the debug tools ask of the interface.</summary>
public sealed partial class UIRoot
{
    const int MostLogTexts = 15;
    const int DroppedLogTexts = 5;

    readonly List<string> logTexts = [];

    /// <summary>The debug buttons and displays are hidden.</summary>
    public bool CloseDebug { get; set; }

    /// <summary>The frame counter and the status text are hidden.</summary>
    public bool CloseFPS { get; set; }

    public bool ShowsDebugTexts => !CloseDebug && !CloseFPS;

    /// <summary>The button of the frame counter. Only debug builds have it.</summary>
    public FpsButtonController? FpsButtonController { get; set; }

    /// <summary>What developers see over the game; none for players.</summary>
    public Node? mDebugConsole { get; private set; }

    void AddDebugConsole()
    {
        if (ConfigurationController.Instance.version == VersionStatus.RELEASE)
            return;
        mDebugConsole = BuiltInResources.Load<Template>("Export/UI/UICommon/DebugConsole")?.Create(canvas);
        mDebugConsole?.Find("FpsButton")?.Add<FpsButtonController>();
        mDebugConsole?.Find("Fps")?.Add<ShowFPS>();
        mDebugConsole?.Find("Network")?.Add<ShowNetwork>();
        Log.Failed += KeepError;
    }

    protected override void OnDestroyed()
    {
        Log.Failed -= KeepError;
        base.OnDestroyed();
    }

    void KeepError(string text) => Stage.Post(() => AppendLogMessage(text, "", "Error"));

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
