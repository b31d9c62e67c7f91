namespace Dwellory.Tables;

/// <summary>Which videos are offered, how often, and what they pay.</summary>
public sealed class AdConfigManager(GameTables tables)
{
    public const string Path = "Configs/AdConfig/ad";

    public List<AdRewardConfig> RewardConfig { get; private set; } = [];
    public List<AdBonusConfig> BonusConfig { get; private set; } = [];
    public List<AdCountryConfig> CountryConfig { get; private set; } = [];

    /// <summary>So many days after their registration players are left alone.</summary>
    public int RegistrationProtectDay { get; private set; }

    public void InitConfigs()
    {
        var text = tables.Texts.Read(Path);
        if (string.IsNullOrEmpty(text))
            TableLog.Error("Load game config error!");
        else
            ParseJson(text);
    }

    /// <summary>Replaces all tables by those of a text, the shipped one or one that the server has sent.</summary>
    /// <exception cref="InvalidDataException">The text is unreadable; the tables stay as they were.</exception>
    public void ParseJson(string s)
    {
        using var file = TableFile.OfBundle(Path, s);
        var rewards = file.Rows<AdRewardConfig>(ConfigConst.C_AdRewardTableName);
        var bonuses = file.Rows<AdBonusConfig>(ConfigConst.C_AdBonusTableName);
        var countries = file.Rows<AdCountryConfig>(ConfigConst.C_AdCountryTableName);
        var protection = file.Rows<AdRegistrationTimeConfig>(ConfigConst.C_AdRegTimeTableName).FindLast(r => r.id == 1);

        (RewardConfig, BonusConfig, CountryConfig) = (rewards, bonuses, countries);
        RegistrationProtectDay = protection?.registrationTime ?? 1;
    }
}
