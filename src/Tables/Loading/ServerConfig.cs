namespace Dwellory.Tables;

/// <summary>
/// The rows that a server sends with an event or a sale. Each sending replaces the one before;
/// a text that can't be read is reported and leaves everything as it was.
/// </summary>
/// <param name="hasTexts">Whether texts come with the rows, for all of the game.</param>
public abstract class ServerConfig<T>(string error, string table = ConfigConst.C_ActivityTableName, bool hasTexts = true)
{
    protected List<T> Rows { get; private set; } = [];

    /// <summary>Forgets the rows, which were sent for another account.</summary>
    public virtual void Clear() => Rows = [];

    /// <returns>False for a text that can't be read.</returns>
    public bool InitConfigs(string? configJson)
    {
        if (string.IsNullOrEmpty(configJson))
        {
            TableLog.Debug(error);
            return true;
        }

        try
        {
            using var file = TableFile.Parse(GetType().Name, configJson);
            var rows = file.Rows<T>(table);
            var texts = hasTexts ? file.Rows<AddedI18nConfig>(ConfigConst.C_I18nTableName) : [];
            ReadMore(file);
            Rows = rows;
            ReplaceLocalConfigManager.Instance.AddedI18nConfigs(texts);
            return true;
        }
        catch (InvalidDataException e)
        {
            TableLog.Error($"{error} {e.Message}");
            return false;
        }
    }

    /// <summary>For configurations with further tables: read them all before any is replaced.</summary>
    protected virtual void ReadMore(TableFile file)
    {
    }
}
