/*
 * Ties the managers of the tables together around one source of texts. The constructor only
 * creates them, and their tables fill when InitConfigs runs, either through Load or in steps by
 * the caller. Each manager gets this object, through which it reads Texts and reaches the others,
 * as Maps does with Worlds. ReadReplaceable serves managers whose file may have a newer text.
 */
namespace Dwellory.Tables;

/// <summary>All shipped tables, from one source.</summary>
public sealed class GameTables
{
    /// <summary>
    /// The managers receive this object while it is still being built. Their constructors may keep
    /// it but must not use the other managers yet, since those created later are still null.
    /// </summary>
    public GameTables(ITableTexts texts)
    {
        Texts = texts;
        GameGuides = new(this);
        WorldGuides = new(this);
        SpinGuides = new(this);
        Common = new(this);
        Worlds = new(this);
        Npcs = new(this);
        Maps = new(this);
        Locales = new(this);
        Decoration = new(this);
        Spin = new(this);
        Wheel = new(this);
        Stories = new(this);
        Tasks = new(this);
        ConvertProfile = new(this);
        Ads = new(this);
        FailBundles = new(this);
        Calendar = new(this);
    }

    public ITableTexts Texts { get; }

    public GGConfigManager GameGuides { get; }
    public WorldGuideConfigManager WorldGuides { get; }
    public SpinGuideConfigManager SpinGuides { get; }
    public GameConfigManager Common { get; }
    public WorldConfigManager Worlds { get; }
    public NPCConfigManager Npcs { get; }
    public MapConfigManager Maps { get; }
    public LocaleConfigManager Locales { get; }
    public DecorationConfigManager Decoration { get; }
    public SpinConfigManager Spin { get; }
    public WheelConfigManager Wheel { get; }
    public StoryConfigManager Stories { get; }
    public TaskConfigManager Tasks { get; }
    public ConvertProfileConfigManager ConvertProfile { get; }
    public AdConfigManager Ads { get; }
    public MoreguestBundleConfigManager FailBundles { get; }
    public CalendarConfigManager Calendar { get; }

    /// <summary>
    /// Loads everything at once, also what only the server needs. The game's launch loads its part in steps, to move its bar.
    /// </summary>
    public static GameTables Load(ITableTexts texts)
    {
        // Worlds must load before Maps, which goes through the worlds to learn which maps to read;
        // the other way round, no map would load. GameGuides, WorldGuides, SpinGuides and
        // FailBundles get no InitConfigs call here.
        var tables = new GameTables(texts);
        tables.Common.InitConfigs();
        tables.Worlds.InitConfigs();
        tables.Npcs.InitConfigs();
        tables.Maps.InitConfigs();
        tables.Locales.InitConfigs();
        tables.Decoration.InitConfigs();
        tables.Spin.InitConfigs();
        tables.Wheel.InitConfigs();
        tables.Stories.InitConfigs();
        tables.Tasks.InitConfigs();
        tables.ConvertProfile.InitConfigs();
        tables.Ads.InitConfigs();
        tables.Calendar.InitConfigs();
        return tables;
    }

    /// <summary>Reads a file that the developers may replace from afar. If their text is unreadable, the shipped one counts.</summary>
    internal void ReadReplaceable(string path, string key, Action<TableFile> read)
    {
        // The shipped text is needed even when a replacement exists: without it, read is not
        // called at all.
        var shipped = Texts.Read(path);
        if (string.IsNullOrEmpty(shipped))
        {
            TableLog.Error($"Load {key} config error!");
            return;
        }

        // A null, empty or identical replacement goes straight on to the shipped file.
        if (Texts.Replacement(key, shipped) is { Length: > 0 } replacement && replacement != shipped)
        {
            try
            {
                // If read itself throws InvalidDataException halfway, it runs again on the shipped
                // file. It should therefore set its tables anew and not add to them. Other
                // exceptions reach the caller.
                using var sent = TableFile.Parse($"The replacement of {path}", replacement);
                read(sent);
                return;
            }
            catch (InvalidDataException e)
            {
                TableLog.Error($"{e.Message} The shipped text is used.");
            }
        }

        using var file = TableFile.OfBundle(path, shipped);
        read(file);
    }
}
