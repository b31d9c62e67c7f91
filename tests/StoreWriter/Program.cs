using Dwellory.Engine;

// Counts up in a store as fast as it can, and tells of each finished save, until it is killed.
// One whose test was broken off ends by itself.
for (var count = 1; count <= 20_000; count++)
{
    using (var store = new KeyValueStore(args[0]))
    {
        store.Set("count", count);
        store.Set("ballast", new string('x', count * 7919 % 100_000));
        store.Flush();
    }
    Console.WriteLine(count);
}
