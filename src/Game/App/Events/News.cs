namespace Dwellory;

/// <summary>
/// Counts whatever may change what the player sees: each change of the save, each event, each reward that lands. Displays
/// look again when the count has grown (<see cref="Displays.Follow"/>).
/// </summary>
public static class News
{
    static long count;

    public static long Count => Interlocked.Read(ref count);

    /// <summary>For data that neither the save nor an event speaks for. Any thread may call this.</summary>
    public static void Tell() => Interlocked.Increment(ref count);
}
