using System.Collections.Frozen;
using System.Reflection;
using Google.Protobuf;
using TorvikSDK.Network.API.Protocol;

namespace TorvikSDK.Network.API;

/// <summary>Finds message classes and their properties by name.</summary>
public static class MessageTypes
{
    static readonly FrozenDictionary<string, MessageParser> Parsers = typeof(CLogin).Assembly.GetExportedTypes()
        .Where(type => !type.IsNested && type.IsAssignableTo(typeof(IMessage)))
        .ToFrozenDictionary(type => type.Name, type => (MessageParser)type.GetProperty("Parser")!.GetValue(null)!);

    public static IEnumerable<string> Names => Parsers.Keys;

    /// <summary>The parser of a top-level message class, or null when no class bears the name.</summary>
    public static MessageParser? Find(string className) => Parsers.GetValueOrDefault(className);

    /// <summary>The class that answers a request: "CSpin" is answered by "SSpin".</summary>
    public static string ReplyOf(string requestClass) => "S" + requestClass[1..];

    /// <summary>The value of a property, or null when the message has none of that name.</summary>
    public static object? Get(IMessage message, string property) => message.GetType().GetProperty(property)?.GetValue(message);

    /// <summary>Writes a property as its own accessor does, so that writing a case of a oneof selects that case.</summary>
    public static void Set(IMessage message, string property, object? value)
    {
        var accessor = message.GetType().GetProperty(property, BindingFlags.Public | BindingFlags.Instance)
            ?? throw new ArgumentException($"{message.GetType().Name} has no property {property}.", nameof(property));
        accessor.SetValue(message, value);
    }
}
