/*
 * Forwards every read to the tables of `RunningGame.Current` and stores nothing itself, so the
 * result depends on which game is current at the moment of the call.
 */
namespace Dwellory;

/// <summary>The configuration tables of the running game: <c>Config.Common.GlobalConfig.MaxUserEnergy</c>.</summary>
public static class Config
{
    /// <summary>
    /// Assigning this swaps the whole set: the properties below read through it and return the new
    /// managers from their next call on, while a manager that a caller has kept still comes from
    /// the old set.
    /// </summary>
    public static GameTables Tables
    {
        get => RunningGame.Current.Tables;
        set => RunningGame.Current.Tables = value;
    }

    public static GameConfigManager Common => Tables.Common;
    public static WorldConfigManager Worlds => Tables.Worlds;
    public static NPCConfigManager Npcs => Tables.Npcs;
    public static MapConfigManager Maps => Tables.Maps;
    public static LocaleConfigManager Locales => Tables.Locales;
    public static DecorationConfigManager Decoration => Tables.Decoration;
    public static SpinConfigManager Spin => Tables.Spin;
    public static StoryConfigManager Stories => Tables.Stories;
    public static TaskConfigManager Tasks => Tables.Tasks;
    public static ConvertProfileConfigManager ConvertProfile => Tables.ConvertProfile;
    public static AdConfigManager Ads => Tables.Ads;
}
