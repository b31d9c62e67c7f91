/*
 * Keeps sound names as constants, so that callers such as AreaCover hand one to
 * AudioManager.PlaySound instead of spelling the string themselves.
 */
namespace Dwellory;

/// <summary>The sounds of building, visits, raids and home experience.</summary>
public static class DecorationSound
{
    [NotUsed] public const string VISIT_START_DIG = "sfx_visit_dig";
    [NotUsed] public const string VISIT_GET_COIN_NORMAL = "sfx_visit_get_coin1";
    [NotUsed] public const string VISIT_GET_PERFECT = "sfx_visit_lootbox";
    [NotUsed] public const string STEAL_GET_APPLE = "sfx_steal_get_apple";
    public const string HOME_GET_EXP = "sfx_home_get_exp";
    public const string HOME_ADD_EXP = "sfx_home_add_exp";
    public const string HOME_LEVEL_UP = "sfx_home_level_up";
    public const string HOME_SWEEP = "sfx_home_sweep";
    public const string HOME_SINK = "sfx_home_sink";
    public const string HOME_LAND = "sfx_home_land";
    /// <summary>
    /// AreaCover plays it after its delay of 0.7 seconds, just as the clouds start to drift; an
    /// area uncovered at once stays silent.
    /// </summary>
    public const string HOME_CLOUDS = "sfx_home_clouds";
}
