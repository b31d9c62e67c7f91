namespace Dwellory.Tables;

/// <summary>A cooking level's id is its map × 1,000,000 + its number: 1000012 is 1-12. Number 0 stands for "none passed yet".</summary>
public static class LevelIds
{
    public const int PerMap = 1_000_000;

    /// <summary>The level with which everybody begins.</summary>
    public const int First = PerMap + 1;

    /// <summary>The highest number that a level can have, written or made by the game.</summary>
    public const int Most = 999;

    public static int MapOf(int level) => level / PerMap;
    public static int NumberOf(int level) => level % PerMap;
    public static int Of(int map, int number) => map * PerMap + number;
    public static string NameOf(int level) => $"{MapOf(level)}-{NumberOf(level)}";
}
