using System.Buffers;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace TorvikSDK;

/// <summary>A part of the save that holds others: the roots, a record, a dictionary or a list.</summary>
interface ISaved
{
    /// <param name="withNulls">Writes missing texts as null. Otherwise they are left out.</param>
    void Write(Utf8JsonWriter json, bool withNulls);

    /// <summary>Adds what the text holds to what is there. This counts as no change of the save.</summary>
    void Read(ref Utf8JsonReader json);

    void Clear();

    /// <summary>Puts every stored time through a function. This counts as no change of the save.</summary>
    void ForEachTime(Func<Countdown, Countdown> change);
}

/// <summary>
/// The save as JSON text. It has its own small reader and writer, because a general serialiser would still be compiling its
/// code when the launch reads the save and the first seconds of play write it.
/// </summary>
static class SaveText
{
    static readonly JsonWriterOptions Compact = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, SkipValidation = true };
    static readonly ArrayBufferWriter<byte> buffer = new(1 << 16);

    /// <summary>The text as UTF-8. It stands in a buffer that the next call uses again.</summary>
    public static ReadOnlySpan<byte> Write(ISaved part, bool withNulls)
    {
        buffer.ResetWrittenCount();
        using var json = new Utf8JsonWriter(buffer, Compact);
        part.Write(json, withNulls);
        json.Flush();
        return buffer.WrittenSpan;
    }

    /// <summary>Fills a part from its text. Throws <see cref="InvalidDataException"/> when the text doesn't fit it.</summary>
    public static void Read(ReadOnlySpan<byte> text, ISaved part)
    {
        try
        {
            var json = new Utf8JsonReader(text);
            json.Read();
            part.Read(ref json);
            json.Read();
        }
        catch (Exception error) when (error is JsonException or FormatException or InvalidOperationException or OverflowException)
        {
            throw new InvalidDataException("The text is no readable save: " + error.Message, error);
        }
    }

    public static void WriteMember(Utf8JsonWriter json, string key, object? value, bool withNulls)
    {
        if (value == null && !withNulls)
            return;
        json.WritePropertyName(key);
        WriteValue(json, value, withNulls);
    }

    public static void WriteValue(Utf8JsonWriter json, object? value, bool withNulls)
    {
        switch (value)
        {
            case null: json.WriteNullValue(); break;
            case int number: json.WriteNumberValue(number); break;
            case string text: json.WriteStringValue(text); break;
            case bool flag: json.WriteBooleanValue(flag); break;
            case long number: json.WriteNumberValue(number); break;
            case ulong number: json.WriteNumberValue(number); break;
            case uint number: json.WriteNumberValue(number); break;
            case float number: json.WriteNumberValue(float.IsFinite(number) ? number : 0); break; // JSON knows no infinity
            case Countdown time: CountdownJson.Write(json, time); break;
            case ISaved part: part.Write(json, withNulls); break;
            default: throw new NotSupportedException($"The save holds no {value.GetType()}.");
        }
    }

    /// <summary>Puts a value through a function if it is a time, or the times that it holds. Anything else stays as it is.</summary>
    public static object? WithTimes(object? value, Func<Countdown, Countdown> change)
    {
        if (value is Countdown time)
            return change(time);
        (value as ISaved)?.ForEachTime(change);
        return value;
    }

    /// <summary>Steps into an object or a list.</summary>
    public static void Enter(ref Utf8JsonReader json, JsonTokenType start)
    {
        if (json.TokenType != start)
            throw new FormatException($"{start} expected, but {json.TokenType} found at byte {json.TokenStartIndex}.");
    }

    /// <summary>Goes on to the value of the object's next member that is not null; false at the object's end.</summary>
    public static bool NextMember(ref Utf8JsonReader json, out string key)
    {
        while (json.Read() && json.TokenType == JsonTokenType.PropertyName)
        {
            key = json.GetString()!;
            json.Read();
            if (json.TokenType != JsonTokenType.Null)
                return true;
        }
        key = "";
        return false;
    }

    public static object ReadValue(ref Utf8JsonReader json, Type type)
    {
        if (type == typeof(string))
            return json.GetString()!;
        if (type == typeof(Countdown))
            return CountdownJson.Read(ref json);
        if (json.TokenType == JsonTokenType.String)
            return Convert.ChangeType(json.GetString()!, type); // a number in quotes
        if (type == typeof(int))
            return json.GetInt32();
        if (type == typeof(bool))
            return json.GetBoolean();
        if (type == typeof(long))
            return json.GetInt64();
        if (type == typeof(ulong))
            return json.GetUInt64();
        if (type == typeof(uint))
            return json.GetUInt32();
        if (type == typeof(float))
            return json.GetSingle();
        var part = (ISaved)Activator.CreateInstance(type)!;
        part.Read(ref json);
        return part;
    }
}
