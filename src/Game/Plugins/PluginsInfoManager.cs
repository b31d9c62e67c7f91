/*
 * Loads the settings of the outside services at start-up and answers questions about them by
 * plug-in name. InitImmediately has the text resource loaded and deciphered, and Read turns each
 * known entry into the record type that the table of records gives for its name. UsePlugin and
 * GetPluginConfig then look only at the resulting map, so before loading, or after it failed,
 * every plug-in counts as absent. SaveToResourceJson goes the opposite way and must keep the shape
 * that Read expects.
 */
using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Nuvlet;

/// <summary>Which outside services this build has, and what they need to know: content/settings/PluginsConfig.json.</summary>
public sealed class PluginsInfoManager : Manager<PluginsInfoManager>
{
    const string PluginsConfig = "PluginsConfig";

    /// <summary>
    /// The records keep settings such as appToken in public fields, which System.Text.Json skips
    /// unless told otherwise; without this they would silently keep their defaults.
    /// </summary>
    static readonly JsonSerializerOptions format = new() { IncludeFields = true };

    /// <summary>
    /// A new plug-in needs an entry here: Read goes through these names, and ignores others in the
    /// file.
    /// </summary>
    static readonly Dictionary<string, Type> records = new()
    {
        [Constants.Admob] = typeof(AdmobConfigInfo),
        [Constants.Adjust] = typeof(AdjustConfigInfo),
        [Constants.AdColony] = typeof(AdColonyConfigInfo),
        [Constants.Audience] = typeof(AudienceConfigInfo),
        [Constants.FireBase] = typeof(FirebaseConfigInfo),
        [Constants.FaceBook] = typeof(FacebookConfigInfo),
        [Constants.Chartboost] = typeof(ChartboostConfigInfo),
        [Constants.IronSource] = typeof(IronSourceConfigInfo),
        [Constants.EngineAds] = typeof(EngineAdsConfigInfo),
        [Constants.OneSignal] = typeof(OneSignalConfigInfo),
        [Constants.AppLovin] = typeof(AppLovinConfigInfo),
        [Constants.MAX] = typeof(MAXConfigInfo),
        [Constants.Apple] = typeof(AppleConfigInfo),
    };

    /// <summary>
    /// Starts empty instead of null, so that lookups work even if loading fails.
    /// </summary>
    public PluginConfigInfo m_ConfigInfo { get; private set; } = new();

    public override void InitImmediately()
    {
        if (LoadPluginConfig(autoDecrypt: true) is { } loaded)
            m_ConfigInfo = loaded;
        else
            DebugUtil.LogWarning("Load Plugin Config Failed!!");
    }

    public bool UsePlugin(string pluginName) => m_ConfigInfo.m_Map.ContainsKey(pluginName);

    /// <summary>What a plug-in needs to know; null when this build doesn't have it.</summary>
    public T? GetPluginConfig<T>(string pluginName) where T : PluginsInfoBase
    {
        // Asking with a T other than the type listed in records also gives null, but logs nothing.
        if (m_ConfigInfo.m_Map.TryGetValue(pluginName, out var info))
            return info as T;
        DebugUtil.LogError("Don't contain the plugin config : " + pluginName);
        return null;
    }

    /// <summary>Null when the resource is missing or damaged.</summary>
    public static PluginConfigInfo? LoadPluginConfig(bool autoDecrypt)
    {
        if (BuiltInResources.Load<string>(PluginsConfig) is not { } text)
        {
            DebugUtil.LogError("the PluginConfig.txt file is not exist!!");
            return null;
        }
        try
        {
            // Text that isn't Base64, a wrong key and malformed JSON each throw one of the types
            // caught below. One entry of the wrong shape is enough to lose the whole
            // configuration.
            return Read(autoDecrypt ? EncryptDecrypt.Decrypt(text) : text);
        }
        catch (Exception error) when (error is CryptographicException or FormatException or JsonException)
        {
            Log.Error("The configuration of the plug-ins is damaged: the game starts without them", error);
            return null;
        }
    }

    /// <summary>Writes a configuration for the game to read at its next start.</summary>
    [NotUsed]
    public static void SaveToResourceJson(PluginConfigInfo info)
    {
        // The serializer goes by the declared type; as PluginsInfoBase each value would be written
        // with its pluginName alone. Declared as object, it is written by its actual type.
        var m_Map = info.m_Map.ToDictionary(plugin => plugin.Key, plugin => (object)plugin.Value);
        var json = JsonSerializer.Serialize(new { m_Map }, format);
        File.WriteAllText($"{FilePathTools.BuiltInPath}/{PluginsConfig}.txt", EncryptDecrypt.Encrypt(json));
    }

    static PluginConfigInfo Read(string? json)
    {
        var config = new PluginConfigInfo();
        if (json is null || JsonNode.Parse(json) is not JsonObject root || root["m_Map"] is not JsonObject map)
            return config;
        // An empty entry switches a plug-in on, a null one doesn't: {"Adjust": {}, "MAX": null}
        // yields Adjust only.
        foreach (var (name, record) in records)
            if (map[name] is { } info)
                config.m_Map[name] = (PluginsInfoBase)info.Deserialize(record, format)!;
        DebugUtil.Log("Load PluginConfig.txt from Resources Complete!");
        return config;
    }
}

public sealed class PluginConfigInfo
{
    public Dictionary<string, PluginsInfoBase> m_Map { get; } = [];
}

/// <summary>What a plug-in needs to know. Being there switches it on.</summary>
public abstract class PluginsInfoBase(string name)
{
    [NotUsed] public string pluginName { get; } = name;
}

public sealed class FirebaseConfigInfo() : PluginsInfoBase(Constants.FireBase);

public sealed class AppleConfigInfo() : PluginsInfoBase(Constants.Apple);

public sealed class FacebookConfigInfo() : PluginsInfoBase(Constants.FaceBook)
{
    [NotUsed] public string? AppID;
}

public sealed class OneSignalConfigInfo() : PluginsInfoBase(Constants.OneSignal)
{
    [NotUsed] public string? appID;
}

public sealed class AdjustConfigInfo() : PluginsInfoBase(Constants.Adjust)
{
    public string? appToken;
    public KVPair[] events = [];
    public KVPair[] trackers = [];

    /// <summary>The token of an event; empty for one that isn't counted.</summary>
    public string GetValue(string key) => Find(events, key);

    public string GetTrackerToken(string name) => Find(trackers, name);

    /// <summary>
    /// The first of several equal keys wins, and case counts.
    /// </summary>
    static string Find(KVPair[] pairs, string key) => pairs.FirstOrDefault(pair => pair.key == key)?.value ?? "";
}

public sealed record KVPair(string key, string value);
