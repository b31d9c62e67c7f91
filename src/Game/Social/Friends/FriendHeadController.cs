namespace Dwellory;

/// <summary>A friend's picture that fetches itself. Until it is there, and without one, the template's head shows.</summary>
public sealed class FriendHeadController : Component
{
    public const string Template = "UI/UICommon/FriendHead";

    public string HeadUrl { get; set; } = "";

    protected override void OnStarted() => UpdateImage();

    public void UpdateImage() => WebPicture.Fetch(HeadUrl, this, Show);

    [NotUsed]
    public void SetTextureToHead(byte[]? bytes)
    {
        if (WebPicture.Decode(bytes) is { } picture)
            Show(picture);
    }

    void Show(Sprite picture) => this.Part<Image>("Image").Sprite = picture;
}
