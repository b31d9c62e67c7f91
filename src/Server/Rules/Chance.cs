namespace Dwellory.Server;

static class Chance
{
    /// <summary>Picks one of several things, each as often as its odds say.</summary>
    public static T Draw<T>(this Random random, IReadOnlyList<T> things, Func<T, int> odds)
    {
        var draw = random.Next(things.Sum(odds));
        return things.First(thing => (draw -= odds(thing)) < 0);
    }
}
