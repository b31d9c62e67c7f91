namespace Dwellory.Tables;

/// <summary>
/// The rows that a server sends with an event or a sale. Each sending replaces the one before;
/// a text that can't be read is reported and leaves everything as it was.
/// </summary>
public abstract class ServerConfig<T>(string error, string table = ConfigConst.C_ActivityTableName, bool hasTexts = true)
{
    protected List<T> Rows { get; private set; } = [];

    public void InitConfigs(string? configJson)
    {
        if (string.IsNullOrEmpty(configJson))
        {
            TableLog.Debug(error);
            return;
        }

        try
        {
            using var file = TableFile.Parse(GetType().Name, configJson);
            var rows = file.Rows<T>(table);
            var texts = hasTexts ? file.Rows<AddedI18nConfig>(ConfigConst.C_I18nTableName) : [];
            ReadMore(file);
            Rows = rows;
            ReplaceLocalConfigManager.Instance.AddedI18nConfigs(texts);
        }
        catch (InvalidDataException e)
        {
            TableLog.Error($"{error} {e.Message}");
        }
    }

    /// <summary>For configurations with further tables: read them all before any is replaced.</summary>
    protected virtual void ReadMore(TableFile file)
    {
    }
}
