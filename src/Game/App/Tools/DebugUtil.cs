namespace TorvikSDK;

/// <summary>What the developers want to know while they work. It says nothing unless the program was started with "--log".</summary>
public static class DebugUtil
{
    /// <summary>Where the lines go; nowhere in an ordinary run.</summary>
    public static Action<string>? Sink
    {
        get => Surroundings.Current.DebugSink;
        set => Surroundings.Current.DebugSink = value;
    }

    /// <summary>Lets the debug panel silence the log for a while.</summary>
    public static bool LogEnable
    {
        get => Surroundings.Current.IsLogEnabled;
        set => Surroundings.Current.IsLogEnabled = value;
    }

    public static void Log(object? message, params ReadOnlySpan<object?> args) => Write("", message, args);
    public static void LogWarning(object? message, params ReadOnlySpan<object?> args) => Write("warning: ", message, args);
    public static void LogError(object? message, params ReadOnlySpan<object?> args) => Write("error: ", message, args);

    [NotUsed] public static void LogG(string format, params ReadOnlySpan<object?> args) => Write("", format, args);
    [NotUsed] public static void LogP(string format, params ReadOnlySpan<object?> args) => Write("", format, args);
    [NotUsed] public static void LogY(string format, params ReadOnlySpan<object?> args) => Write("", format, args);
    [NotUsed] public static void LogPjTransTip(string format, params ReadOnlySpan<object?> args) => Write("", format, args);

    [NotUsed]
    public static void Assert(bool condition, string message)
    {
        if (!condition)
            Write("assertion failed: ", message, []);
    }

    /// <summary>A log line with the time in front.</summary>
    [NotUsed]
    public static string GetLogString(string format, params ReadOnlySpan<object?> args) =>
        $"{Time.UtcNow.ToLocalTime().ToString("HH:mm:ss.fff")} {Fill(format, args)}";

    static void Write(string kind, object? message, ReadOnlySpan<object?> args)
    {
        if (Sink is { } sink && LogEnable)
            sink(kind + Fill(message?.ToString() ?? "null", args));
    }

    // Texts from outside may hold braces that are no places for values.
    static string Fill(string format, ReadOnlySpan<object?> args)
    {
        if (args.Length == 0)
            return format;
        try
        {
            return string.Format(format, args);
        }
        catch (FormatException)
        {
            return $"{format} ({string.Join(", ", args.ToArray())})";
        }
    }
}
