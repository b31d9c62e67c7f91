using System.Globalization;

namespace Dwellory;

public sealed class GameHelper : Manager<GameHelper>
{
    /// <summary>Counts that the player has entered a level once more.</summary>
    public void AddLevelEnterTime(int levelId)
    {
        var entries = StorageManager.Instance.GetStorage<StorageCook>().EnterLevelCount;
        var key = levelId.ToString(CultureInfo.InvariantCulture);
        entries[key] = entries.GetValueOrDefault(key) + 1;
    }
}
