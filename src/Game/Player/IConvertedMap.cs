namespace Dwellory;

/// <summary>What the conversion of an old save asks of the home map.</summary>
public interface IConvertedMap
{
    /// <summary>Shows the worlds as these records have them.</summary>
    void BindStorage(StorageDictionary<int, StorageCookWorld> worldMap);

    /// <summary>Unlocks the ordinary buildings of a point and builds one of them.</summary>
    void PureBuildAll(int buildingPointId);

    /// <summary>Unlocks a building and builds it, unless the player has it already.</summary>
    void RecoverBuilding(int buildingId);
}
