using System.Security.Cryptography;
using System.Text.Json;

namespace Dwellory.Server;

/// <summary>"server.json" of the data folder: all that a program of the same user needs to be a client.</summary>
sealed record ServerFile(string url, string secret)
{
    const string Name = "server.json";

    /// <summary>The secret of this data folder. It is made once, or players could not log in after a restart.</summary>
    public static string SecretOf(string dataFolder)
    {
        var known = SafeFile.Read(Path.Combine(dataFolder, Name), bytes => JsonSerializer.Deserialize<ServerFile>(bytes)!)?.secret;
        return string.IsNullOrEmpty(known) ? Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16)) : known;
    }

    public void Write(string dataFolder) => WholeFile.Write(Path.Combine(dataFolder, Name), JsonSerializer.SerializeToUtf8Bytes(this));
}
