using System.Text;

namespace Dwellory;

/// <summary>Names are other people's words: what looks like a mark for colours or links in them is only text.</summary>
public static class PlayerNames
{
    const int Longest = 16;

    public static void SetName(this Label label, string name) =>
        label.Text = string.Concat(name.EnumerateRunes().Where(IsVisible)).Replace('<', '‹').Replace('>', '›');

    public static string Shorten(string name) => name.Length > Longest ? Letters.Start(name, Longest) + ".." : name;

    // Control characters break lines, the marks of direction turn the text around them, and the last one stands for half an emoji.
    static bool IsVisible(Rune letter) =>
        !Rune.IsControl(letter) && letter.Value is not (>= 0x2028 and <= 0x202E or >= 0x2066 and <= 0x2069 or 0xFFFD);
}
