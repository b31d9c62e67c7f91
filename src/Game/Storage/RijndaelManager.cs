using System.Security.Cryptography;
using System.Text;

namespace TorvikSDK;

/// <summary>
/// The cipher of what the game keeps on the player's disk: AES-256 in CBC mode. Key and vector come from the settings. Where
/// those have none, they are made at the first start and lie in a file that only the player's account can read.
/// </summary>
public sealed class RijndaelManager : Manager<RijndaelManager>
{
    const int KeyBytes = 32, VectorBytes = 16;

    readonly Aes aes = Aes.Create();

    public byte[] RijndaelKey { get; set; } = [];
    public byte[] RijndaelIV { get; set; } = [];

    public override void InitImmediately() => (RijndaelKey, RijndaelIV) = ReadKey();

    /// <summary>Reads the key and vector, or makes them. The game does this before it starts: a disk may have no room for them.</summary>
    /// <exception cref="IOException">The file can't be written. So says an <see cref="UnauthorizedAccessException"/>, too.</exception>
    public static (byte[] Key, byte[] Vector) ReadKey()
    {
        if (ConfigurationController.Instance is { RijndaelKey: not "" } settings)
            return (Convert.FromBase64String(settings.RijndaelKey), Convert.FromBase64String(settings.RijndaelIV));
        var secret = ReadOrMakeSecret(Path.Combine(Machine.DataFolder, "save.key"));
        return (secret[..KeyBytes], secret[KeyBytes..]);
    }

    public byte[] EncryptStringToBytes(string plainText) => Encrypt(Encoding.UTF8.GetBytes(plainText));
    public string DecryptStringFromBytes(byte[] cipherText) => Encoding.UTF8.GetString(Decrypt(cipherText));

    public byte[] Encrypt(ReadOnlySpan<byte> plainText)
    {
        Require(plainText.Length, nameof(plainText));
        return Ready().EncryptCbc(plainText, RijndaelIV);
    }

    public byte[] Decrypt(ReadOnlySpan<byte> cipherText)
    {
        Require(cipherText.Length, nameof(cipherText));
        return Ready().DecryptCbc(cipherText, RijndaelIV);
    }

    Aes Ready()
    {
        Require(RijndaelKey.Length, "Key");
        Require(RijndaelIV.Length, "IV");
        aes.Key = RijndaelKey;
        return aes;
    }

    static void Require(int length, string argument)
    {
        if (length == 0)
            throw new ArgumentException("Nothing to work with.", argument);
    }

    static byte[] ReadOrMakeSecret(string file)
    {
        if (File.Exists(file) && WholeFile.Read(file) is { Length: KeyBytes + VectorBytes } known)
            return known;
        if (File.Exists(file))
        {
            Log.Error($"The key of the save is damaged. It was kept as '{WholeFile.PutAside(file)}'; the save comes from the server at the next login.");
        }

        // Whole and on disk before the first save needs it: a save without its key is lost.
        var made = RandomNumberGenerator.GetBytes(KeyBytes + VectorBytes);
        WholeFile.Write(file, made);
        return made;
    }
}
