using System.Text;
using Google.Protobuf;

namespace TorvikSDK.Network.API;

/// <summary>Turns messages into bodies and back: protobuf, packed when large, always enciphered.</summary>
public sealed class BodyCodec
{
    /// <summary>A body travels packed only when it is longer than this and its route allows it.</summary>
    public const int PackAbove = 1024;

    /// <summary>The largest body that either end takes from the wire. The largest that is sent is a save.</summary>
    public const int MaxBody = 4 << 20;

    /// <summary>The largest message that a packed body may unpack to.</summary>
    public const int MaxMessage = 4 << 20;

    readonly byte[] key;

    public BodyCodec(string secret)
    {
        ArgumentException.ThrowIfNullOrEmpty(secret);
        key = Encoding.UTF8.GetBytes(secret);
    }

    public (byte[] Body, bool Packed) Encode(IMessage message, bool mayPack) => Encode(message.ToByteArray(), mayPack);

    public (byte[] Body, bool Packed) Encode(byte[] message, bool mayPack)
    {
        var packed = mayPack && message.Length > PackAbove;
        return (RC4.Encrypt(key, packed ? Gzip.Pack(message) : message), packed);
    }

    /// <summary>
    /// The bytes of the message, which may be <paramref name="limit"/> when it comes packed. An empty body is the empty message,
    /// whatever its mark says.
    /// </summary>
    public byte[] Decode(byte[] body, bool packed, int limit = MaxMessage)
    {
        if (body.Length == 0)
            return body;
        var plain = RC4.Decrypt(key, body);
        return packed ? Gzip.Unpack(plain, limit) : plain;
    }
}
