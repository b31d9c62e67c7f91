using System.Text.Json;
using System.Text.Json.Serialization;

namespace TorvikSDK;

/// <summary>Settings that are installed with the program as JSON. Those that are missing are looked for again at the next use.</summary>
static class BuiltInSettings
{
    static readonly JsonSerializerOptions format = new() { Converters = { new JsonStringEnumConverter() } };

    public static T? Read<T>(string path) where T : class
    {
        if (BuiltInResources.Load<string>(path) is not { } text)
            return null;
        try
        {
            return JsonSerializer.Deserialize<T>(text, format);
        }
        catch (JsonException error)
        {
            Log.Error($"The settings '{path}' are no valid JSON. Build the content again", error);
            return null;
        }
    }
}
