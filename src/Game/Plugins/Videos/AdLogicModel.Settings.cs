/*
 * Chooses the ad settings in force and takes new ones from the server. SetAdConfig prefers the
 * locally stored text of a setting to the shipped table, then rebuilds the reward rows and the
 * player's group. A reply to GetRemotoConfig goes through TakeDocument, which hands each known
 * member to its handler; SetAdConfig then runs again to apply what was stored. The two weight
 * members skip the store and go straight to AdWeights.Instance.
 */
using System.Text.Json;
using AdLevels = Dwellory.Tables.AdConfig;
using AdWeights = Nuvlet.AdConfig;

namespace Quenlo;

/// <summary>The settings in force: those that the server has sent, or else the shipped tables.</summary>
public sealed partial class AdLogicModel
{
    public const string AD_CONFIG_KEY = "ad/config", AD_INTERSTITIAL_KEY = "ad/interstitial";
    public const string AD_USERGROUP_REWARD_KEY = "ad/reward_video_group";

    /// <summary>The members of the server's document, and what takes each. An unreadable one throws before anything is stored.</summary>
    static readonly (string Key, Action<string> Take)[] remoteMembers =
    [
        Stored(AD_CONFIG_KEY, ParseLevels),
        Stored(AD_INTERSTITIAL_KEY, ParseInterstitials),
        (AdWeights.AdGlobalKey, static text => AdWeights.Instance.UpdateAdConfig(AdWeights.ParseWeights(text))),
        (AdWeights.InterstitialKey, static text => AdWeights.Instance.UpdateInterstitialConfig(AdWeights.ParseWeights(text))),
        Stored(AD_USERGROUP_REWARD_KEY, ReplaceTables),
    ];

    public AdLevels? AdConfig { get; private set; }
    public Dictionary<int, AdSettingConfig> AdSettingConfigs { get; private set; } = [];

    public void SetAdConfig()
    {
        AdConfig = StoredAdSettings.Read(AD_CONFIG_KEY, ParseLevels) ?? Config.Common.AdConfig;
        AdSettingConfigs = StoredAdSettings.Read(AD_INTERSTITIAL_KEY, ParseInterstitials) ?? Config.Common.AdSettingConfigs;
        // ReplaceTables works by its side effect on Config.Ads, so the result only tells whether
        // the stored text was read. If not, the shipped tables are loaded again.
        if (Stage.Store.Has(AD_USERGROUP_REWARD_KEY) && StoredAdSettings.Read(AD_USERGROUP_REWARD_KEY, ReplaceTables) is null)
            Config.Ads.InitConfigs();
        // Must follow the tables: the rows are indexed from Config.Ads, and the group depends on
        // its protection rules.
        RegroupAdConfig();
        InitUserGroup();
    }

    /// <summary>Asks the server for its settings; they count at once.</summary>
    public void GetRemotoConfig() => APIManager.Instance.Send<CGetConfig, SGetConfig>(
        new CGetConfig(),
        reply =>
        {
            Take("document", reply.Config?.Json ?? "", TakeDocument);
            SetAdConfig();
        },
        static (error, message, _) => DebugUtil.LogError("CGetConfig Error " + error + "  " + message));

    static void TakeDocument(string json)
    {
        var members = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(json) ?? [];
        // A member may be an object or a string that holds JSON: {"a":1} and "{\"a\":1}" both
        // reach the handler as {"a":1}. Each has its own Take, so an unreadable one doesn't stop
        // the rest.
        foreach (var (key, take) in remoteMembers)
            if (members.TryGetValue(key, out var member))
                Take(key, member.ValueKind == JsonValueKind.String ? member.GetString()! : member.GetRawText(), take);
    }

    static void Take(string name, string text, Action<string> take)
    {
        try
        {
            take(text);
            DebugUtil.Log("Got remote {0}:{1}", name, text);
        }
        catch (Exception error) when (StoredAdSettings.IsUnreadable(error))
        {
            DebugUtil.LogError("The remote {0} is unreadable and was left out: {1}", name, error.Message);
        }
    }

    /// <summary>
    /// Parses before saving, so a text that throws or yields null leaves the stored copy as it was.
    /// </summary>
    static (string, Action<string>) Stored(string key, Func<string, object?> parse) => (key, text =>
    {
        if (parse(text) is not null)
            Utils.SaveToLocal(key, text);
    }
    );

    static AdLevels? ParseLevels(string json) => JsonSerializer.Deserialize<AdLevels>(json);
    static Dictionary<int, AdSettingConfig>? ParseInterstitials(string json) =>
        JsonSerializer.Deserialize<Dictionary<int, AdSettingConfig>>(json);

    /// <summary>
    /// Returns the tables, never null, because callers take null for a failure.
    /// </summary>
    static AdConfigManager ReplaceTables(string json)
    {
        Config.Ads.ParseJson(json);
        return Config.Ads;
    }
}
