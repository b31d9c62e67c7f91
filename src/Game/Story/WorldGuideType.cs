namespace Dwellory;

/// <summary>What can start a guide outside the levels.</summary>
public enum WorldGuideType
{
    UPGRADE_COOKER_ITEM = 6,
}
