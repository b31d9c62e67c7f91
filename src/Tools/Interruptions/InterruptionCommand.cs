/*
 * Tries each matching deed twice, first quit and then crashed, at the moments its Interruption
 * counts, and prints the faults. The result is 1 if any run found a fault, else 0.
 */
using System.Diagnostics;

namespace Dwellory.Tools;

static class InterruptionCommand
{
    /// <param name="name">A part of the deeds' names; "all" for all.</param>
    public static int Run(string name)
    {
        // Case matters here, and one part of a name can pick several deeds.
        var deeds = Deed.All.Where(deed => name == "all" || deed.Name.Contains(name)).ToList();
        if (deeds.Count == 0)
            throw new UsageException($"There is no deed '{name}'. There are: {string.Join(", ", Deed.All.Select(static deed => deed.Name))}.");
        var faults = 0;
        foreach (var deed in deeds)
            foreach (var isCrash in (bool[])[false, true])
            {
                // Taken before the constructor, so the printed seconds include its work.
                var start = Stopwatch.GetTimestamp();
                // Disposed at the end of each pass, so the quit run's ends before the crashed
                // run's begins.
                using var interruption = new Interruption(deed, isCrash);
                // Moments count from 0: a Count of 3 gives 0, 1 and 2.
                var found = interruption.Try(Enumerable.Range(0, interruption.Count));
                faults += found.Count;
                Console.WriteLine($"{deed.Name}, {(isCrash ? "crashed" : "quit")}: {interruption.Count} moments, {found.Count} faults, "
                    + $"{Stopwatch.GetElapsedTime(start).TotalSeconds:0} s");
                found.ForEach(Console.WriteLine);
            }
        return faults == 0 ? 0 : 1;
    }
}
