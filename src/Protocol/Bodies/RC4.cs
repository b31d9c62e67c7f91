namespace TorvikSDK.Network.API;

/// <summary>The stream cipher of every body. It hides; it does not protect: the key stream starts anew with each message.</summary>
public static class RC4
{
    public static byte[] Encrypt(byte[] key, byte[] data)
    {
        var state = Schedule(key);
        var result = new byte[data.Length];
        byte i = 0, j = 0;
        for (var n = 0; n < data.Length; n++)
        {
            i++;
            j += state[i];
            (state[i], state[j]) = (state[j], state[i]);
            result[n] = (byte)(data[n] ^ state[(byte)(state[i] + state[j])]);
        }
        return result;
    }

    public static byte[] Decrypt(byte[] key, byte[] data) => Encrypt(key, data);

    static byte[] Schedule(byte[] key)
    {
        var state = new byte[256];
        for (var i = 0; i < 256; i++)
            state[i] = (byte)i;
        byte j = 0;
        for (var i = 0; i < 256; i++)
        {
            j += (byte)(state[i] + key[i % key.Length]);
            (state[i], state[j]) = (state[j], state[i]);
        }
        return state;
    }
}
