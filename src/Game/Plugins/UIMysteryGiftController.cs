namespace Dwellory;

/// <summary>A gift for a video, offered in place of an interstitial. There is no such window yet.</summary>
public sealed class UIMysteryGiftController : UIWindow
{
    public enum GiftPhase { Waiting, WatchedAd, NotWatchAd }

    public GiftPhase CurPhase { get; private set; }

    public static bool CanOpen() => false;

    protected override void PrivateAwake() { }
}
