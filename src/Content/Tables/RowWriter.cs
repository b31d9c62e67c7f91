using System.Collections;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using Dwellory.Tables;

namespace Dwellory.Content.Tables;

/// <summary>Writes rows as the game reads them, without the members that are as the game assumes them anyway.</summary>
static class RowWriter
{
    public static JsonSerializerOptions Options { get; } = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { LeaveOutDefaults } },
    };

    static void LeaveOutDefaults(JsonTypeInfo type)
    {
        foreach (var member in type.Properties)
            member.ShouldSerialize = (_, value) => member.Set != null && value switch
            {
                null or 0 or 0u or 0f or false or "" or Situation.None => false,
                ICollection list => list.Count > 0,
                _ => true,
            };
    }
}
