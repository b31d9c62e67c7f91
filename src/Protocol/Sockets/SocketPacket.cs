using System.Text.Json;
using System.Text.Json.Nodes;

namespace TorvikSDK.Network.API;

/// <summary>One packet of the socket channel: its JSON, and the binary messages that follow it.</summary>
public sealed record SocketPacket(SocketPacketType Type, JsonNode? Data = null, int? Id = null, params byte[][] Attachments)
{
    /// <summary>More binary messages than this belong to no packet of ours.</summary>
    const int MaxAttachments = 1;

    const char BinaryEvent = '5', BinaryAck = '6';

    static readonly (string Prefix, SocketPacketType Type)[] Prefixes =
    [
        ("0", SocketPacketType.Open),
        ("1", SocketPacketType.Close),
        ("2", SocketPacketType.Ping),
        ("3", SocketPacketType.Pong),
        ("6", SocketPacketType.Noop),
        ("40", SocketPacketType.Connect),
        ("41", SocketPacketType.Disconnect),
        ("42", SocketPacketType.Event),
        ("43", SocketPacketType.Ack),
        ("44", SocketPacketType.ConnectError),
    ];

    /// <summary>The namespace it belongs to. The game uses the default one alone.</summary>
    public string Namespace { get; init; } = "/";

    /// <summary>A request: its class name is the event's name; the server answers under the same id.</summary>
    public static SocketPacket Request(int id, string className, byte[] body, bool packed) =>
        new(SocketPacketType.Event, new JsonArray(className, Placeholder(), packed), id, body);

    /// <summary>The answer to a request: error number, error text, body, whether the body is packed.</summary>
    public static SocketPacket Reply(int id, int errno, string errmsg, byte[] body, bool packed) =>
        new(SocketPacketType.Ack, new JsonArray(errno, errmsg, Placeholder(), packed), id, body);

    public static SocketPacket Push(string className, byte[] body) =>
        new(SocketPacketType.Event, new JsonArray("/push", className, Placeholder()), null, body);

    /// <summary>The first binary message, or an empty body when there is none.</summary>
    public byte[] Body => Attachments is [var first, ..] ? first : [];

    /// <summary>An event's or ack's argument as text; empty when it is missing or null.</summary>
    public string Text(int index) => Argument(index)?.ToString() ?? "";

    public bool Flag(int index) => Argument(index)?.GetValueKind() == JsonValueKind.True;

    JsonNode? Argument(int index) => Data is JsonArray arguments && index < arguments.Count ? arguments[index] : null;

    static JsonObject Placeholder() => new() { ["_placeholder"] = true, ["num"] = 0 };

    /// <summary>The packet's text message. Its attachments follow, one binary message each.</summary>
    public string Encode()
    {
        var prefix = Prefixes.Single(p => p.Type == Type).Prefix;
        if (Attachments.Length > 0)
            prefix = $"4{(Type == SocketPacketType.Event ? BinaryEvent : BinaryAck)}{Attachments.Length}-";
        return prefix + (Namespace is "/" ? "" : Namespace + ",") + Id + Data?.ToJsonString();
    }

    /// <summary>Reads a text message. The caller still owes the packet that many binary messages.</summary>
    public static (SocketPacket Packet, int Attachments) Decode(string text)
    {
        var rest = text.AsSpan();
        var (type, binary) = ReadType(ref rest);
        var attachments = binary ? ReadAttachmentCount(ref rest) : 0;
        var nameSpace = type >= SocketPacketType.Connect ? ReadNamespace(ref rest) : "/";
        var id = type is SocketPacketType.Event or SocketPacketType.Ack ? ReadId(ref rest) : null;
        var data = rest.IsEmpty || type is SocketPacketType.Ping or SocketPacketType.Pong ? null : ReadJson(rest);
        return (new SocketPacket(type, data, id) { Namespace = nameSpace }, attachments);
    }

    static (SocketPacketType, bool Binary) ReadType(ref ReadOnlySpan<char> rest)
    {
        if (rest is ['4', BinaryEvent or BinaryAck, ..])
        {
            var type = rest[1] == BinaryEvent ? SocketPacketType.Event : SocketPacketType.Ack;
            rest = rest[2..];
            return (type, true);
        }
        foreach (var (prefix, type) in Prefixes)
            if (rest.StartsWith(prefix))
            {
                rest = rest[prefix.Length..];
                return (type, false);
            }
        throw new FormatException("The message is no packet of the socket channel.");
    }

    static int ReadAttachmentCount(ref ReadOnlySpan<char> rest)
    {
        var dash = rest.IndexOf('-');
        if (dash < 0 || !int.TryParse(rest[..dash], out var count) || count is < 0 or > MaxAttachments)
            throw new FormatException("The packet does not say how many binary messages follow.");
        rest = rest[(dash + 1)..];
        return count;
    }

    static string ReadNamespace(ref ReadOnlySpan<char> rest)
    {
        if (rest is not ['/', ..])
            return "/";
        var comma = rest.IndexOf(',');
        var name = comma < 0 ? rest : rest[..comma];
        var result = name.ToString();
        rest = comma < 0 ? default : rest[(comma + 1)..];
        return result;
    }

    static int? ReadId(ref ReadOnlySpan<char> rest)
    {
        var digits = rest.IndexOfAnyExceptInRange('0', '9');
        if (digits <= 0)
            return null;
        if (!int.TryParse(rest[..digits], out var id))
            throw new FormatException("The packet's id is too large.");
        rest = rest[digits..];
        return id;
    }

    static JsonNode? ReadJson(ReadOnlySpan<char> json)
    {
        try
        {
            return JsonNode.Parse(json.ToString());
        }
        catch (JsonException error)
        {
            throw new FormatException("The packet's data is no JSON.", error);
        }
    }
}
