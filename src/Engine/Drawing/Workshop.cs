namespace Dwellory.Engine;

/// <summary>Makes pictures on other threads while the frames go on. They are handed over between two frames.</summary>
static class Workshop
{
    /// <summary>What is made by then may no longer be wanted when its turn comes.</summary>
    const int MostOrders = 64;

    readonly record struct Order(Task Work, Action HandOver);

    // Half of the processors draw on.
    static readonly TaskFactory workers = new(new ConcurrentExclusiveSchedulerPair(
        TaskScheduler.Default, Math.Max(1, Environment.ProcessorCount / 2)).ConcurrentScheduler);

    static readonly List<Order> orders = [];

    /// <summary>False when a further order would wait for long.</summary>
    public static bool HasTime => orders.Count < MostOrders;

    /// <summary>True when nothing is being made, so that there is time for what may be needed later.</summary>
    public static bool IsIdle => orders.Count < MostOrders / 8;

    /// <param name="take">Gets what was made, or null if that failed, between two frames on the main thread.</param>
    /// <param name="read">A picture that is read meanwhile.</param>
    public static void Make<T>(Func<T> make, Action<T?> take, Picture? read) where T : class
    {
        read?.Lend();
        var work = workers.StartNew(make);
        orders.Add(new Order(work, () =>
        {
            read?.TakeBack();
            take(work.IsCompletedSuccessfully ? work.Result : null);
        }));
    }

    public static void HandOver()
    {
        for (var i = orders.Count - 1; i >= 0; i--)
            if (orders[i] is { Work.IsCompleted: true } done)
            {
                orders.RemoveAt(i);
                done.HandOver();
            }
    }

    /// <summary>Waits for all that is being made.</summary>
    public static void Finish()
    {
        while (orders.Count > 0)
        {
            Task.WaitAny([.. orders.Select(static order => order.Work)]);
            HandOver();
        }
    }
}
