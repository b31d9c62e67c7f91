using System.Security.Cryptography;
using System.Text;

namespace TorvikSDK;

/// <summary>
/// Enciphers with the key of the settings. The first block of the result is the initialisation vector, itself enciphered.
/// What can't be done gives null.
/// </summary>
[NotUsed]
public static class AESUtils
{
    const int BlockBits = 128;
    const int BlockSize = BlockBits / 8;

    public static byte[]? AESEncrypt(string text) => AESEncrypt(Encoding.UTF8.GetBytes(text));

    public static byte[]? AESEncrypt(byte[] data) => WithKey(aes =>
    {
        var vector = RandomNumberGenerator.GetBytes(BlockSize);
        byte[] whole = [.. vector, .. data];
        return aes.EncryptCfb(whole, vector, PaddingMode.PKCS7, BlockBits);
    });

    public static byte[]? AESDecryptBytes(byte[] block) => WithKey(aes =>
        aes.DecryptCfb(block.AsSpan(BlockSize), block.AsSpan(0, BlockSize), PaddingMode.PKCS7, BlockBits));

    public static string? AESDecrypt(byte[] block) => AESDecryptBytes(block) is { } data ? Encoding.UTF8.GetString(data) : null;

    static byte[]? WithKey(Func<Aes, byte[]> work)
    {
        try
        {
            using var aes = Aes.Create();
            aes.Key = Encoding.UTF8.GetBytes(ConfigurationController.Instance._AesKey);
            return work(aes);
        }
        catch (Exception error) when (error is CryptographicException or ArgumentException)
        {
            DebugUtil.LogError(error);
            return null;
        }
    }
}
