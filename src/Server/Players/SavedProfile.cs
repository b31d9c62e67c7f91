using System.Text.Json;
using System.Text.Json.Nodes;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>The file of a player's save.</summary>
static class SavedProfile
{
    /// <summary>The save, or null when there is none. A file whose text no game can read is a damaged one.</summary>
    public static Profile? Read(string file) => SafeFile.Read(file, static bytes =>
    {
        var profile = Profile.Parser.ParseFrom(bytes);
        JsonDocument.Parse(profile.Json).Dispose();
        return profile;
    });

    /// <summary>The device by which the owner of a save logs in: all that is ever read in one. Null when it doesn't tell.</summary>
    public static string? DeviceOf(string file)
    {
        if (Read(file) is not { } profile)
            return null;
        try
        {
            return JsonNode.Parse(profile.Json)?["StorageCommon"]?["deviceId"]?.GetValue<string>();
        }
        catch (InvalidOperationException)
        {
            return null;
        }
    }
}
