/*
 * Pins how message bodies are enciphered with RC4, packed with gzip and refused when damaged.
 * BodyCodec is tried in both directions, while RC4 and Gzip are also called on their own to test
 * the cipher's output and the size limit.
 */
using System.Text;
using TorvikSDK.Network.API;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Protocol.Tests;

public class BodyTests
{
    /// <summary>
    /// xUnit makes a new instance for each case, so no case sees a codec that another has used.
    /// </summary>
    readonly BodyCodec codec = new("Key");

    [Theory]
    [InlineData("Key", "Plaintext", "BBF316E8D940AF0AD3")]
    [InlineData("Wiki", "pedia", "1021BF0420")]
    [InlineData("Secret", "Attack at dawn", "459448701A190F4FA514250A38D4")]
    public void The_cipher_gives_the_published_vectors(string key, string plain, string cipher)
    {
        var keyBytes = Encoding.UTF8.GetBytes(key);
        var enciphered = RC4.Encrypt(keyBytes, Encoding.UTF8.GetBytes(plain));

        Assert.Equal(cipher, Convert.ToHexString(enciphered));
        Assert.Equal(plain, Encoding.UTF8.GetString(RC4.Decrypt(keyBytes, enciphered)));
    }

    [Fact]
    public void A_small_body_is_only_enciphered()
    {
        var (body, packed) = codec.Encode(new CSpin { MultipleCount = 1 }, mayPack: true);

        // Two bytes in all: the cipher keeps the length, and a gzip header alone would be longer.
        Assert.Equal("E39E", Convert.ToHexString(body));
        Assert.False(packed);
    }

    /// <summary>
    /// The limit itself is not packed: 1024 stays plain and 1025 is packed, unless the route
    /// forbids it.
    /// </summary>
    [Theory]
    [InlineData(1024, true, false)]
    [InlineData(1025, true, true)]
    [InlineData(1025, false, false)]
    public void A_body_above_1024_bytes_is_packed_where_the_route_allows_it(int length, bool mayPack, bool expected)
    {
        var message = new byte[length];

        var (body, packed) = codec.Encode(message, mayPack);

        Assert.Equal(expected, packed);
        Assert.Equal(message, codec.Decode(body, packed));
    }

    [Fact]
    public void An_empty_body_is_the_empty_message_whatever_its_mark_says() => Assert.Empty(codec.Decode([], packed: true));

    [Fact]
    public void Damaged_and_overlong_bodies_are_refused()
    {
        var packed = Gzip.Pack(new byte[100_000]);

        Assert.Throws<InvalidDataException>(() => Gzip.Unpack(packed, 99_999));
        // A gzip trailer takes eight bytes, so cutting nine also damages the data before it.
        Assert.Throws<InvalidDataException>(() => Gzip.Unpack(packed[..^9], 100_000));
        Assert.Throws<InvalidDataException>(() => codec.Decode([1, 2, 3], packed: true));
    }
}
