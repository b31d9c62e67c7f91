using System.Text.RegularExpressions;

namespace Nuvlet;

/// <summary>Texts that cross the border to an outside service.</summary>
[NotUsed]
public static partial class Util
{
    public static string[] DecodeNativeMessage(string? msg) => Split(msg, Constants.kNativeMessageDelimiter);
    public static string[] DecodeStructString(string? str) => Split(str, Constants.kStructDelimiter);
    public static string EncodeStructString(string[]? str) => string.Join(Constants.kStructDelimiter, str ?? []);

    /// <summary>A whole number between two others, both included: 0 is the smaller one, 1 the larger.</summary>
    public static int Float01MapToInteger(float value01, int a_include, int b_include)
    {
        var (low, high) = (Math.Min(a_include, b_include), Math.Max(a_include, b_include));
        return Math.Min(high, low + (int)MathF.Ceiling((high - low) * value01));
    }

    /// <summary>The text without emoji and other characters that take two code units.</summary>
    public static string? RemoveEmojiFromString(string? text) => text is null ? null : Surrogates().Replace(text, "");

    static string[] Split(string? text, char delimiter) => string.IsNullOrEmpty(text) ? [] : text.Split(delimiter);

    [GeneratedRegex(@"\p{Cs}")]
    private static partial Regex Surrogates();
}
