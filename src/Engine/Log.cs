namespace Dwellory.Engine;

/// <summary>The platform log: one line for each message on the error stream.</summary>
public static class Log
{
    static readonly HashSet<string> told = [];
    static int errorCount;

    /// <summary>Where lines go. Tests may listen instead.</summary>
    public static Action<string> Sink { get; set; } = static line => Console.Error.WriteLine(line);

    /// <summary>How many errors this process has logged. A player's game goes on after one; a tool that met one has failed.</summary>
    public static int ErrorCount => errorCount;

    /// <summary>Tells of each error, on the thread that logged it.</summary>
    public static event Action<string>? Failed;

    public static void Info(string text) => Sink(text);
    public static void Warn(string text) => Sink("warning: " + text);
    public static void Error(string text, Exception error) => Error($"{text}: {error}");

    public static void Error(string text)
    {
        Interlocked.Increment(ref errorCount);
        Sink("error: " + text);
        Failed?.Invoke(text);
    }

    /// <summary>Says the same thing only once, for what would repeat each frame.</summary>
    public static void Once(string text)
    {
        lock (told)
            if (!told.Add(text))
                return;
        Warn(text);
    }
}
