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

    public void Progress(string what, int done, int all)
    {
        if (progressLine is { } start)
            text.Length = start;
        progressLine = text.Length;
        Append($"{what} progress: {(all == 0 ? 100 : 100f * done / all):F1}%");
    }

    public void Fail(string line)
    {
        HasFailed = true;
        Write($"<color=#880000>{line}</color>");
    }

    public void Result() => Write(HasFailed ? "<color=#880000>fail!!!</color>" : "<color=#00FF00>success!!!</color>");

    void Append(string line)
    {
        text.Append(line).Append('\n');
        show(text.ToString());
    }
}
