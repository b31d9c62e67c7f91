using System.Security.Cryptography;
using System.Text.Json;

namespace Nuvlet;

/// <summary>Ad settings that came from the server and lie enciphered in the key-value store.</summary>
static class StoredAdSettings
{
    /// <summary>Null when nothing is stored. What can't be read is deleted.</summary>
    public static T? Read<T>(string key, Func<string, T?> parse) where T : class
    {
        try
        {
            return Utils.ReadFromLocal(key, "") is { Length: > 0 } text ? parse(text) : null;
        }
        catch (Exception error) when (IsUnreadable(error))
        {
            DebugUtil.LogError("The stored '{0}' is unreadable and was deleted: {1}", key, error.Message);
            Stage.Store.Delete(key);
            return null;
        }
    }

    public static bool IsUnreadable(Exception error) =>
        error is JsonException or InvalidDataException or FormatException or CryptographicException or ArgumentException;
}
