using System.Text;

namespace TorvikSDK;

/// <summary>The lines that the bundle check shows. A progress line is written over the one before it.</summary>
sealed class CheckLog(Action<string> show)
{
    readonly StringBuilder text = new();
    int? progressLine;

    public bool HasFailed { get; private set; }

    public void Write(string line)
    {
        progressLine = null;
        Append(line);
    }

    /// <param name="format">The line, with a place for the percentage.</param>
    public void Progress(string format, int done, int all)
    {
        if (progressLine is { } start)
            text.Length = start;
        progressLine = text.Length;
        Append(string.Format(format, all == 0 ? 100 : 100f * done / all));
    }

    public void Fail(string line)
    {
        HasFailed = true;
        Write($"<color=#880000FF>{line}</color>");
    }

    [NotUsed] public void Warning(string line) => Write($"<color=#CCCC00FF>{line}</color>");

    public void Result() => Write(HasFailed ? "<color=#880000FF>fail!!!</color>" : "<color=#00FF00FF>success!!!</color>");

    void Append(string line)
    {
        text.Append(line).Append('\n');
        show(text.ToString().Replace('：', ':')); // the typeface has no wide colon
    }
}
