using System.Text.Json;
using System.Text.Json.Nodes;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>The file of a player's save.</summary>
static class SavedProfile
{
    /// <summary>The save, or null when there is none. An empty file is a damaged one.</summary>
    public static Profile? Read(string file) => SafeFile.Read(file, static bytes =>
        Profile.Parser.ParseFrom(bytes) is { Json: not "" } profile ? profile : throw new JsonException("It holds no save."));

    /// <summary>The device by which the owner of a save logs in: all that is ever read in one. Null when it doesn't tell.</summary>
    public static string? DeviceOf(string file)
    {
        if (Read(file) is not { } profile)
            return null;
        try
        {
            return JsonNode.Parse(profile.Json)?["StorageCommon"]?["deviceId"]?.GetValue<string>();
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            return null;
        }
    }
}
