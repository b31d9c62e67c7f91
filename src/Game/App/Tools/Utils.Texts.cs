using System.Collections.Specialized;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace TorvikSDK;

public static partial class Utils
{
    // Player ids are shown shifted, so that the first player isn't called "1".
    const ulong ShownIdOffset = 0x5A3C21;

    /// <summary>
    /// Fills a format such as "%hh:%mm:%ss" (two letters: two digits). A unit counts on past its limit when the next
    /// larger one isn't shown: 3725 seconds are "62:05" in "%mm:%ss".
    /// </summary>
    public static string GetTimeString(string format, int seconds)
    {
        var text = format;
        var (hours, minutes, rest, millis) = (seconds / 3600, seconds / 60, seconds, seconds * 1000L);
        if (Fill('d', hours / 24))
            hours %= 24;
        if (Fill('h', hours))
            minutes %= 60;
        if (Fill('m', minutes))
            rest %= 60;
        if (Fill('s', rest))
            millis %= 1000;
        return text.Replace("%ms", millis.ToString());

        bool Fill(char unit, int value)
        {
            var before = text;
            text = text.Contains($"%{unit}{unit}")
                ? text.Replace($"%{unit}{unit}", value.ToString("00"))
                : text.Replace($"%{unit}", value.ToString());
            return text != before;
        }
    }

    /// <summary>How every amount is written: "2,500".</summary>
    public static string FormatNumber(long num) => num.ToString("N0");
    [NotUsed] public static string FormatNumber(float num) => num.ToString("N0");
    [NotUsed] public static string FormatMoney(float num) => IAPUtils.DeviceCurrencySymbol + num.ToString("N2");

    [NotUsed]
    public static string FormatSize(float fBytes) => fBytes switch
    {
        <= 0 => "0K",
        < 102.4f => "0.1K",
        < 1024 * 1024 => $"{fBytes / 1024:F1}K",
        _ => $"{fBytes / (1024 * 1024):F1}M",
    };

    [NotUsed] public static string GetLevelDisplay(int levelId) => (levelId % 100).ToString();

    [NotUsed] public static string RemoveEmoji(string text, string pattern) => Regex.Replace(text, pattern, "");

    /// <summary>The text without control and other invisible characters.</summary>
    [NotUsed] public static string Validate(string text) => RemoveEmoji(text, @"\p{C}");

    /// <summary>The text without characters beyond the basic plane, emoji among them.</summary>
    [NotUsed] public static string ValidateEx(string text) => RemoveEmoji(text, @"\p{Cs}");

    /// <summary>The pairs of a query, or of a whole address with one. A part that isn't a plain pair keeps only its name.</summary>
    public static NameValueCollection ParseQueryString(string s)
    {
        var pairs = new NameValueCollection();
        foreach (var part in s[(s.IndexOf('?') + 1)..].Split('&'))
            if (part.Split('=') is [var name, var value])
                pairs.Add(name, value);
            else
                pairs.Add(part.Split('=')[0], "");
        return pairs;
    }

    /// <summary>A player's id as the player sees it.</summary>
    public static string PlayerIdToString(ulong playerId) => (playerId + ShownIdOffset).ToString("x");
    [NotUsed] public static ulong StringToPlayerId(string str) => ulong.Parse(str, NumberStyles.HexNumber) - ShownIdOffset;

    [NotUsed] public static string GetMD5Hash(string input) => Convert.ToHexString(MD5.HashData(Encoding.ASCII.GetBytes(input)));
}

public static class StringExtension
{
    /// <summary>True for a text that says nothing: null, empty or "none".</summary>
    public static bool IsEmptyString(this string? text) => text is null or "" or "none";
}

/// <summary>Texts of a number of seconds.</summary>
[NotUsed]
public static class TimeSpanExtensions
{
    public static string GetTimeStringByHourMinSec(this long sec)
    {
        var time = Span(sec);
        return $"{(long)time.TotalHours:D2}:{time.Minutes:D2}:{time.Seconds:D2}";
    }

    public static string GetTimeStringBy_DHMS(this long sec)
    {
        var time = Span(sec);
        return $"{time.Days}D:{time.Hours:D2}:{time.Minutes:D2}:{time.Seconds:D2}";
    }

    /// <summary>The UTC date and time of a moment given in seconds since 1970.</summary>
    public static string GetDateTimeString(this long sec)
    {
        var time = Utils.ParseTime(Math.Max(0, sec));
        return $"{time.Year}/{time.Month}/{time.Day} {time.Hour:D2}:{time.Minute:D2}:{time.Second:D2}";
    }

    static TimeSpan Span(long seconds) => TimeSpan.FromSeconds(Math.Max(0, seconds));
}
