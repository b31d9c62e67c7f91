namespace Dwellory;

/// <summary>Pictures that come by their address: heads, and those of mails and announcements.</summary>
public static class WebPicture
{
    // A small file can claim a huge picture.
    const int MostPixels = 2048 * 2048;

    /// <summary>Shows the picture once it is there, if its owner still lives. Says nothing when there is none.</summary>
    public static void Fetch(string address, Component owner, Action<Sprite> show, Action? failed = null) =>
        NetworkFileIOManager.Instance.GetFileBytesWithUrl(address, (success, bytes, _) =>
        {
            if (!owner.Alive())
                return;
            if (success && Decode(bytes) is { } picture)
                show(picture);
            else
                failed?.Invoke();
        });

    /// <summary>Null when the bytes are no picture, or too large a one.</summary>
    public static Sprite? Decode(byte[]? bytes) => bytes is { Length: > 0 } ? Sprite.Decode(bytes, mostPixels: MostPixels) : null;
}
