namespace Dwellory;

/// <summary>A bundle that can save a level which is nearly won.</summary>
public sealed class MoreguestBundleModel : Manager<MoreguestBundleModel>
{
    public MoreguestBundleConfig? GetConfig(BoostTypeEnum boostType) => Config.Tables.FailBundles.GetConfig((int)boostType);

    /// <summary>Whether the bundle that holds a helper may be offered now.</summary>
    public bool GetOpenState(BoostTypeEnum boostType, LevelResult levelResult) => false;

    public string GetPrice(BoostTypeEnum boostType) => "$";
}
