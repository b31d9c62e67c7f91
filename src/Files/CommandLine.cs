using System.Numerics;

namespace Dwellory;

/// <summary>
/// The options of a command, each with a value: "--days 3". Every program reads them here, so nonsense is refused in one way,
/// and before anything has begun.
/// </summary>
public sealed class CommandLine
{
    readonly Dictionary<string, string> values = [];

    public CommandLine(ReadOnlySpan<string> args)
    {
        for (var i = 0; i < args.Length; i += 2)
            // A script names what it has prepared; who names another comes later and is heard.
            values[args[i]] = i + 1 < args.Length ? args[i + 1] : "";
    }

    /// <summary>Runs a command. Who misuses it reads why, and how it is used; the exit code is 2 then.</summary>
    public static int Run(string usage, Func<int> command)
    {
        try
        {
            return command();
        }
        catch (UsageException error)
        {
            Console.Error.WriteLine($"error: {error.Message}\n\n{usage}");
            return 2;
        }
    }

    /// <exception cref="UsageException">The option has no value.</exception>
    public string? Text(string name) =>
        !values.Remove(name, out var value) ? null : value != "" ? value : throw new UsageException($"'{name}' needs a value.");

    /// <summary>A number in a range.</summary>
    public T Number<T>(string name, T otherwise, T least, T most) where T : INumber<T> =>
        Text(name) is not { } text ? otherwise
        : T.TryParse(text, null, out var number) && number >= least && number <= most ? number
        : throw new UsageException($"'{name}' is a number from {least} to {most}, not '{text}'.");

    /// <summary>One of a few words: the first without the option.</summary>
    public string Choice(string name, params string[] words) =>
        Text(name) is not { } text ? words[0]
        : words.Contains(text) ? text
        : throw new UsageException($"'{name}' is {string.Join(" or ", words)}, not '{text}'.");

    /// <summary>Refuses what nobody has asked for.</summary>
    public void End()
    {
        if (values.Keys.FirstOrDefault() is { } strange)
            throw new UsageException($"There is no option '{strange}'.");
    }
}

/// <summary>A program was started in a way that it doesn't understand.</summary>
public sealed class UsageException(string message) : FormatException(message);
