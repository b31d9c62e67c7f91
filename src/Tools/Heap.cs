namespace Dwellory.Tools;

static class Heap
{
    /// <summary>
    /// What outlives a full collection. <see cref="GC.GetTotalMemory"/> only estimates it, and is off by tens of megabytes.
    /// </summary>
    public static double Megabytes()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        return GC.GetGCMemoryInfo(GCKind.FullBlocking).PromotedBytes / 1e6;
    }
}
