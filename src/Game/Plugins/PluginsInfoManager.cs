using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Nuvlet;

/// <summary>Which outside services this build has, and what they need to know.</summary>
public sealed class PluginsInfoManager
{
    const string PluginsConfig = "PluginsConfig";

    static readonly JsonSerializerOptions format = new() { IncludeFields = true };

    static readonly Dictionary<string, Type> records = new()
    {
        [Constants.Adjust] = typeof(AdjustConfigInfo),
        [Constants.FireBase] = typeof(FirebaseConfigInfo),
        [Constants.FaceBook] = typeof(FacebookConfigInfo),
        [Constants.OneSignal] = typeof(OneSignalConfigInfo),
    };

    static PluginsInfoManager? instance;

    readonly Dictionary<string, PluginsInfoBase> plugins = [];

    internal PluginsInfoManager()
    {
        if (BuiltInResources.Load<string>(PluginsConfig) is not { } text)
        {
            DebugUtil.LogWarning("Load Plugin Config Failed!!");
            return;
        }
        try
        {
            Read(EncryptDecrypt.Decrypt(text));
        }
        catch (Exception error) when (error is CryptographicException or FormatException or JsonException)
        {
            Log.Error("The configuration of the plug-ins is damaged: the game starts without them", error);
        }
    }

    public static PluginsInfoManager Instance => instance ??= new PluginsInfoManager();

    public bool UsePlugin(string pluginName) => plugins.ContainsKey(pluginName);

    /// <summary>What a plug-in needs to know; null when this build doesn't have it.</summary>
    public T? GetPluginConfig<T>(string pluginName) where T : PluginsInfoBase
    {
        if (plugins.TryGetValue(pluginName, out var info))
            return info as T;
        DebugUtil.LogError("Don't contain the plugin config : " + pluginName);
        return null;
    }

    /// <summary>Writes a configuration for the game to read at its next start. Makers call it.</summary>
    public static void SaveToResourceJson(IReadOnlyDictionary<string, PluginsInfoBase> info)
    {
        var records = info.ToDictionary(plugin => plugin.Key, plugin => (object)plugin.Value);
        File.WriteAllText($"{FilePathTools.BuiltInPath}/{PluginsConfig}.txt", EncryptDecrypt.Encrypt(JsonSerializer.Serialize(new { m_Map = records }, format)));
    }

    void Read(string? json)
    {
        if (json is null || JsonNode.Parse(json)?["m_Map"] is not JsonObject map)
            return;
        foreach (var (name, record) in records)
            if (map[name] is { } info)
                plugins[name] = (PluginsInfoBase)info.Deserialize(record, format)!;
    }
}

/// <summary>What a plug-in needs to know. Being there switches it on.</summary>
public abstract class PluginsInfoBase;

public sealed class FirebaseConfigInfo : PluginsInfoBase;

public sealed class FacebookConfigInfo : PluginsInfoBase
{
    public string? AppID;
}

public sealed class OneSignalConfigInfo : PluginsInfoBase
{
    public string? appID;
}

public sealed class AdjustConfigInfo : PluginsInfoBase
{
    public string? appToken;
    public KVPair[] events = [];
    public KVPair[] trackers = [];

    /// <summary>The token of an event; empty for one that isn't counted.</summary>
    public string GetValue(string key) => Find(events, key);

    public string GetTrackerToken(string name) => Find(trackers, name);

    static string Find(KVPair[] pairs, string key) => pairs.FirstOrDefault(pair => pair.key == key)?.value ?? "";
}

public sealed record KVPair(string key, string value);
