using System.Text;

namespace Dwellory;

/// <summary>
/// Writes lines for developers. One that can't be written, on a full disk or to a reader who is gone, is lost and nothing
/// else: logging never ends a program.
/// </summary>
public sealed class LogWriter(TextWriter target) : TextWriter
{
    public override Encoding Encoding => target.Encoding;

    /// <summary>From now on nothing that the program says can end it, on whatever thread it speaks.</summary>
    public static void Guard() => Console.SetError(new LogWriter(Console.Error));

    public override void Write(char value) => Try(() => target.Write(value));
    public override void Write(string? value) => Try(() => target.Write(value));
    public override void WriteLine(string? value) => Try(() => target.WriteLine(value));
    public override void Flush() => Try(target.Flush);

    protected override void Dispose(bool disposing)
    {
        if (disposing)
            Try(target.Dispose);
        base.Dispose(disposing);
    }

    static void Try(Action write)
    {
        try
        {
            write();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ObjectDisposedException)
        {
            // There is nobody left to tell.
        }
    }
}
