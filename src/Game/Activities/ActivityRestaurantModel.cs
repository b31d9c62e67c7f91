namespace Dwellory;

/// <summary>A kitchen that is open for some weeks. There is none yet.</summary>
public sealed class ActivityRestaurantModel : Manager<ActivityRestaurantModel>
{
    public bool IsActivityOpened() => false;

    public bool IsActivityInReward() => false;

    /// <summary>Second chances of a level for which a video may pay.</summary>
    public int GetVideoLimit() => 0;

    public void PassLevel(int levelId) { }

    /// <summary>The upgrade level of each food in a level.</summary>
    public Dictionary<int, int> GetFoodLevelDict(int levelId) => [];

    /// <summary>The upgrade level of each place of the kitchen in a level.</summary>
    public Dictionary<int, int> GetAreaLevelDict(int levelId) => [];
}

/// <summary>The way into the event's kitchen, beside the main screen's wheel.</summary>
public sealed class UIActivityRestaurantButtonController : Component;
