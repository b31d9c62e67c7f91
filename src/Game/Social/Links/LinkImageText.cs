using System.Text.RegularExpressions;

namespace Dwellory;

/// <summary>A label for a text of the server's: its links can be tapped, and all other marks are only text.</summary>
public sealed partial class LinkImageText : Component
{
    const int Longest = 8000;
    const string LinkColor = "#2479CC";

    /// <summary>Shows anchors and bare addresses as links, in one pass, so that no address is taken for a part of another.</summary>
    public static string ToMarkup(string text) => Marks().Replace(text[..Math.Min(text.Length, Longest)], static mark =>
        mark.Groups["url"] is { Success: true, Value: var url }
            ? $"<a href={url}><color={LinkColor}>{(mark.Groups["text"].Success ? mark.Groups["text"].Value : url)}</color></a>"
            : mark.Value == "<" ? "‹" : "›");

    public void SetText(string text) => this.Part<Label>("").Text = ToMarkup(text);

    protected override void OnCreated()
    {
        var area = Node.GetOrAdd<TouchArea>();
        area.Filter = screen => LinkAt(screen) is not null;
        area.OnClick(this, () =>
        {
            if (LinkAt(Pointer.Position) is not { } link)
                return;
            AudioManager.PlaySound("sfx_button_s");
            LinkSource.Instance.Open(link);
        });
    }

    string? LinkAt(System.Numerics.Vector2 screen) => Node.Get<Label>()?.LinkAt(Node.ScreenToLocal(screen));

    [GeneratedRegex("""
        <a\ href="?(?<url>[^\s<>"]+)"?>(?<text>[^<>]*)</a>
        | (?<url>(https?|dwellory)://[\w-]+(\.[\w-]+)*(:\d+)?([/?]([\w./?%&=-]*[\w/%&=-])?)?)
        | [<>]
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Marks();
}
