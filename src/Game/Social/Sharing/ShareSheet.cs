namespace Dwellory;

/// <summary>What is shared. The picture is a web address or empty; only one that the game has written itself is a file.</summary>
public sealed record Shared(string Title, string Text, string Link, string Picture, bool IsForNeighbours = false, bool IsFile = false);

/// <summary>
/// Stands in for the system's share sheet and the network's messenger: it shows what would be sent, and sends nothing.
/// </summary>
public sealed class ShareSheet : Sheet
{
    public const string Template = "UI/UICommon/ShareSheet";

    public Shared Content { get; private set; } = null!;

    public static void Show(Shared shared) => Open<ShareSheet>(Template)?.Fill(shared);

    void Fill(Shared shared)
    {
        Content = shared;
        this.Part<Label>("Sheet/Title").Key = shared.IsForNeighbours ? "&key.UI_sharesheet_neighbours" : "&key.UI_sharesheet_title";
        this.Part<Label>("Sheet/Post/Title").SetName(shared.Title);
        this.Part<Label>("Sheet/Post/Text").SetName(shared.Text);
        this.Part<Label>("Sheet/Link").SetName(shared.Link.Split('?')[0]);
        var image = this.Part<Image>("Sheet/Post/Frame/Picture");
        var isFile = shared.IsFile && File.Exists(shared.Picture);
        this.Part<Label>("Sheet/Place").SetName(
            isFile ? LocalizationManager.Instance.GetLocalizedStringWithFormat("&key.UI_sharesheet_place", shared.Picture) : "");
        if (isFile)
            image.Sprite = WebPicture.Decode(File.ReadAllBytes(shared.Picture)) ?? image.Sprite;
        else
            WebPicture.Fetch(shared.Picture, this, picture => image.Sprite = picture);
        this.Bind("Sheet/Buttons/CopyButton", () =>
        {
            Machine.Clipboard = shared.Link;
            this.Part<Label>("Sheet/Buttons/CopyButton/Text").Key = "&key.UI_sharesheet_copied";
        });
        Decline("Sheet/Buttons/CloseButton", () =>
        {
            if (shared.Link.StartsWith(ConfigurationController.Instance.PageOf("invite"), StringComparison.Ordinal))
                NeighboursNetwork.Instance.HandOverInvitation();
            // The game waits for its return from the other application, which a desktop never reports.
            Stage.TellPaused(false);
        });
    }
}
