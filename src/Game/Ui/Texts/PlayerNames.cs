namespace Dwellory;

/// <summary>Names are other people's words: what looks like a mark for colours or links in them is only text.</summary>
public static class PlayerNames
{
    public static void SetName(this Label label, string name) => label.Text = name.Replace('<', '‹').Replace('>', '›');
}
