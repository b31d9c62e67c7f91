namespace Dwellory;

/// <summary>Names are other people's words: what looks like a mark for colours or links in them is only text.</summary>
public static class PlayerNames
{
    const int Longest = 16;

    public static void SetName(this Label label, string name) =>
        label.Text = string.Concat(name.Where(IsVisible)).Replace('<', '‹').Replace('>', '›');

    public static string Shorten(string name) => name.Length > Longest ? name[..Longest] + ".." : name;

    // Control characters break lines, and the marks of direction turn the text around them.
    static bool IsVisible(char letter) =>
        !char.IsControl(letter) && letter is not (>= '\u2028' and <= '\u202E' or >= '\u2066' and <= '\u2069');
}
