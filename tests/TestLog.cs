using System.Reflection;
using System.Runtime.CompilerServices;
using Xunit.v3;

[assembly: Dwellory.Tests.FailsOnLoggedError]

namespace Dwellory.Tests;

/// <summary>Hears the log during all tests. A logged error fails the test that caused it, unless the test expects it.</summary>
static class TestLog
{
    static readonly List<string> lines = [], expected = [];

    /// <summary>What was logged since this test's fixture was made.</summary>
    public static IReadOnlyList<string> Lines
    {
        get
        {
            lock (lines)
                return [.. lines];
        }
    }

    /// <summary>Declares that this test causes errors that contain a text. It fails when none comes.</summary>
    public static void Expect(string text) => expected.Add(text);

    /// <summary>For a test of which some rows cause errors.</summary>
    public static void Ignore() => expected.Add("");

    [ModuleInitializer]
    internal static void Listen() => Dwellory.Engine.Log.Sink = static line =>
    {
        lock (lines)
            lines.Add(line);
    };

    internal static void Check()
    {
        List<string> errors;
        lock (lines)
        {
            errors = lines.FindAll(static line => line.StartsWith("error", StringComparison.Ordinal));
            lines.Clear();
        }
        List<string> faults =
        [
            .. errors.Where(static error => !expected.Exists(error.Contains)).Distinct().Take(10),
            .. expected.Where(text => text != "" && !errors.Exists(error => error.Contains(text))).Select(static text => $"No error with '{text}' was logged."),
        ];
        expected.Clear();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}

/// <summary>Runs before a fixture is disposed, so what its end logs is laid at the door of the next test.</summary>
sealed class FailsOnLoggedErrorAttribute : BeforeAfterTestAttribute
{
    public override void After(MethodInfo methodUnderTest, IXunitTest test) => TestLog.Check();
}
