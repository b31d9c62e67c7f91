/*
 * Stores the home map as a tree of dictionaries with int keys: areas, their build points, and the
 * builds of each point. They start empty, so an entry must exist on one level before anything can
 * be stored below it.
 */
namespace TorvikSDK;

public sealed class StorageCookWorld : StorageBase
{
    public StorageDictionary<int, StorageCookWorldArea> WorldAreaData { get; } = new();
    public StorageDictionary<string, string> WorldNpcStoryDict { get; } = new();
    public StorageList<string> WorldNpcStoryList { get; } = new();
}

public sealed class StorageCookWorldArea : StorageBase
{
    public StorageDictionary<int, StorageCookBuildPoint> BuildPointData { get; } = new();
    public int State { get; set => Set(ref field, value); }
}

public sealed class StorageCookBuildPoint : StorageBase
{
    public StorageDictionary<int, StorageCookBuild> BuildData { get; } = new();
    public int BuildingId { get; set => Set(ref field, value); }
}

public sealed class StorageCookBuild : StorageBase
{
    public int Tag { get; set => Set(ref field, value); }
}
