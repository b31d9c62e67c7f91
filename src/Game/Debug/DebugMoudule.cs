namespace Dwellory;

public sealed class DebugMoudule : ModuleBase
{
    /// <summary>Whether the makers try out kitchen upgrades.</summary>
    public bool IsOnUpgradeDebug { get; set; }
}
