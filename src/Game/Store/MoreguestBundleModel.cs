namespace Dwellory;

/// <summary>A bundle that can save a level which is nearly won.</summary>
public sealed class MoreguestBundleModel : Manager<MoreguestBundleModel>
{
    public MoreguestBundleConfig? GetConfig(BoostTypeEnum boostType) => Config.Tables.FailBundles.GetConfig((int)boostType);
}
