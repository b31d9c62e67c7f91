namespace Dwellory.Tools;

/// <summary>Brings a player into the collection activities.</summary>
static class CollectionRun
{
    /// <summary>The days of the calendar on which they begin.</summary>
    public const int PetalWeek = 0, LanternWeek = 14, CloverChests = 21, EggHunt = 28;

    /// <summary>Meets their open rules.</summary>
    public static void Qualify()
    {
        HomeMap.BuildUpTo(3101670);
        HomeMap.TakeRewards();
        UserDataMoudule.Instance.PassLevel(1, LevelIds.Of(1, 13));
        GameRun.Play(10);
    }

    public static void Give(int resourceId, int amount) =>
        UserDataMoudule.Instance.AddResource(resourceId, amount, default, disEvent: true);
}
