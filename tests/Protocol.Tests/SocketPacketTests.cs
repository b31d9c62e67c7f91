/*
 * Checks the text form of socket.io packets, read by Decode and written by Encode. Bodies travel
 * apart from the text, which holds only a numbered placeholder for each, so Decode also returns
 * how many attachments are to follow.
 */
using System.Text.Json.Nodes;
using TorvikSDK.Network.API;
using static TorvikSDK.Network.API.SocketPacketType;

namespace Dwellory.Protocol.Tests;

public class SocketPacketTests
{
    static readonly byte[] Body = [1, 2];

    /// <summary>Text messages as a stock socket.io server and client exchange them.</summary>
    public static TheoryData<string, SocketPacket> Wire => new()
    {
        { """0{"sid":"a","pingInterval":25000}""", new(Open, new JsonObject { ["sid"] = "a", ["pingInterval"] = 25000 }) },
        { "2", new(Ping) },
        { "3", new(Pong) },
        { "40", new(Connect) },
        { "40/admin,", new(Connect) { Namespace = "/admin" } },
        { "41", new(Disconnect) },
        { """44{"message":"no"}""", new(ConnectError, new JsonObject { ["message"] = "no" }) },
        { """451-7["CSpin",{"_placeholder":true,"num":0},false]""", SocketPacket.Request(7, "CSpin", Body, packed: false) },
        { """461-7[0,"",{"_placeholder":true,"num":0},true]""", SocketPacket.Reply(7, 0, "", Body, packed: true) },
        { """451-["/push","PSteal",{"_placeholder":true,"num":0}]""", SocketPacket.Push("PSteal", Body) },
        { """4312[16,"token expired",null,false]""", new(Ack, new JsonArray(16, "token expired", null, false), 12) },
    };

    [Theory, MemberData(nameof(Wire))]
    public void Packets_stand_on_the_wire_as_peers_know_them(string text, SocketPacket packet)
    {
        // The packet read from text has no bodies yet; they are put in from the expected packet
        // before it is written again. In "451-7[...]", 45 is a binary event, 1 the count of
        // attachments and 7 the packet's id.
        var (read, attachments) = SocketPacket.Decode(text);

        Assert.Equal(text, packet.Encode());
        Assert.Equal(text, (read with { Attachments = packet.Attachments }).Encode());
        Assert.Equal(packet.Attachments.Length, attachments);
    }

    [Fact]
    public void Arguments_are_read_by_their_place()
    {
        // The digits after 43 are the id, 250. A number is read as its text, null as empty text,
        // and a flag beyond the last argument as false.
        var (packet, _) = SocketPacket.Decode("""43250[16,"token expired",null,true]""");

        Assert.Equal(250, packet.Id);
        Assert.Equal("16", packet.Text(0));
        Assert.Equal("token expired", packet.Text(1));
        Assert.Equal("", packet.Text(2));
        Assert.True(packet.Flag(3));
        Assert.False(packet.Flag(4));
        Assert.Empty(packet.Body);
    }

    /// <summary>
    /// Covers empty text, an unknown type, a missing and an excessive attachment count, an unclosed
    /// array and an id of fourteen digits. Assert.Throws wants exactly FormatException, so errors
    /// from the JSON parser or from number overflow must not come through as they are.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("9")]
    [InlineData("45[\"CSpin\"]")]
    [InlineData("45999999-[\"CSpin\"]")]
    [InlineData("42[\"CSpin\"")]
    [InlineData("4299999999999999[\"CSpin\"]")]
    public void Garbled_messages_are_refused(string text) => Assert.Throws<FormatException>(() => SocketPacket.Decode(text));
}
