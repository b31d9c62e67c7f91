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
        var file = Path.Combine(dataFolder, Name);
        var known = File.Exists(file) ? JsonSerializer.Deserialize<ServerFile>(File.ReadAllBytes(file))?.secret : null;
        return string.IsNullOrEmpty(known) ? Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16)) : known;
    }

    public void Write(string dataFolder) => SafeFile.Write(Path.Combine(dataFolder, Name), JsonSerializer.SerializeToUtf8Bytes(this));
}
