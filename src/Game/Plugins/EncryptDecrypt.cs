using System.Security.Cryptography;
using System.Text;

namespace TorvikSDK;

/// <summary>The cipher of the plug-ins' configuration. Key and text must come from the same build.</summary>
public static class EncryptDecrypt
{
    public static string? Encrypt(string? input)
    {
        if (string.IsNullOrEmpty(input))
            return null;
        using var aes = WithKey();
        return Convert.ToBase64String(aes.EncryptEcb(Encoding.UTF8.GetBytes(input), PaddingMode.PKCS7));
    }

    /// <exception cref="CryptographicException">The text was made with another key.</exception>
    /// <exception cref="FormatException">The text is not enciphered.</exception>
    public static string? Decrypt(string? input)
    {
        if (string.IsNullOrEmpty(input))
            return null;
        using var aes = WithKey();
        return Encoding.UTF8.GetString(aes.DecryptEcb(Convert.FromBase64String(input), PaddingMode.PKCS7));
    }

    static Aes WithKey()
    {
        var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(ConfigurationController.Instance.PluginsConfigKey);
        return aes;
    }
}
