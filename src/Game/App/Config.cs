namespace Dwellory;

/// <summary>The configuration tables of the running game: <c>Config.Common.GlobalConfig.MaxUserEnergy</c>.</summary>
public static class Config
{
    public static GameTables Tables { get; set; } = FromAssets();

    /// <summary>Tables that will be read out of the game's assets.</summary>
    public static GameTables FromAssets() => new(new AssetTexts());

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

    sealed class AssetTexts : ITableTexts
    {
        public string? Read(string path) => GameAssets.Find<string>(path);

        public string? Replacement(string key, string shipped) => ChangeableConfig.Instance.AddChangeableConfig(key, shipped);
    }
}
