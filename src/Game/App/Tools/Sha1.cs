using System.Security.Cryptography;
using System.Text;

namespace TorvikSDK;

/// <summary>SHA-1 of a text in UTF-8: the form in which the login signs the device's id.</summary>
public static class Sha1
{
    /// <summary>In Base64.</summary>
    [NotUsed] public static string Hash(string text) => Convert.ToBase64String(Digest(text));

    /// <summary>In lower-case hexadecimal digits.</summary>
    public static string HashEx(string text) => Convert.ToHexStringLower(Digest(text));

    static byte[] Digest(string text) => SHA1.HashData(Encoding.UTF8.GetBytes(text));
}
