namespace TorvikSDK;

public static partial class Utils
{
    /// <summary>Keeps a text on the player's disk, enciphered like the save. There is no empty text.</summary>
    public static void SaveToLocal(string key, string data) =>
        Stage.Store.Set(key, Convert.ToBase64String(RijndaelManager.Instance.EncryptStringToBytes(data)));

    /// <summary>Reads what <see cref="SaveToLocal"/> has kept. Throws when it was damaged.</summary>
    public static string ReadFromLocal(string key, string defaultData) =>
        Stage.Store.Has(key)
            ? RijndaelManager.Instance.DecryptStringFromBytes(Convert.FromBase64String(Stage.Store.GetString(key)))
            : defaultData;
}
