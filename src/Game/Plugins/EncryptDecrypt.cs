using System.Security.Cryptography;
using System.Text;

namespace TorvikSDK;

/// <summary>The cipher of the plug-ins' configuration. Key and text must come from the same build.</summary>
public static class EncryptDecrypt
{
    public static string Key => ConfigurationController.Instance.PluginsConfigKey;

    [NotUsed]
    public static string? Encrypt(string? input) =>
        string.IsNullOrEmpty(input) ? null : Convert.ToBase64String(EncryptBytes(Encoding.UTF8.GetBytes(input))!);

    /// <exception cref="CryptographicException">The text was made with another key.</exception>
    /// <exception cref="FormatException">The text is not enciphered.</exception>
    public static string? Decrypt(string? input) =>
        string.IsNullOrEmpty(input) ? null : Encoding.UTF8.GetString(DecryptBytes(Convert.FromBase64String(input))!);

    [NotUsed]
    public static byte[]? EncryptBytes(byte[]? input)
    {
        using var aes = Init();
        return input is null ? null : aes.EncryptEcb(input, PaddingMode.PKCS7);
    }

    public static byte[]? DecryptBytes(byte[]? input)
    {
        using var aes = Init();
        return input is null ? null : aes.DecryptEcb(input, PaddingMode.PKCS7);
    }

    static Aes Init()
    {
        var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(Key);
        return aes;
    }
}
