namespace Game.Tests.App;

/// <summary>
/// A file on a disk without room. The system locks what is being written, so only one test of all processes has it at a time.
/// </summary>
sealed class AlwaysFull : IDisposable
{
    public const string File = "/dev/full";

    readonly Mutex turn = new(false, @"Global\dwellory-full-disk");

    public AlwaysFull()
    {
        Assert.SkipUnless(System.IO.File.Exists(File), "This system has no disk that is always full.");
        Assert.True(turn.WaitOne(RealTime.Patience));
    }

    public void Dispose()
    {
        turn.ReleaseMutex();
        turn.Dispose();
    }
}
