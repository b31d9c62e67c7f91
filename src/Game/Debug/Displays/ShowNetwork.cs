/*
 * Writes a block of status lines into the "Text" label about twice a second. OnUpdate sets the
 * visibility in each frame and counts real time, and updateUI gathers the values from the managers
 * and replaces the whole text.
 */
namespace Dwellory;

/// <summary>Says how network, login, ads and the save stand.</summary>
public sealed class ShowNetwork : Component
{
    const float Refresh = 0.5f; // seconds

    Label mNetworkText = null!;
    float timer;

    protected override void OnCreated() => mNetworkText = this.Part<Label>("Text");

    protected override void OnStarted()
    {
        // Only X changes; the other coordinates keep their values from the layout.
        if (DeviceHelper.IsTablet)
            mNetworkText.Node.Position = mNetworkText.Node.Position with { X = 100 };
    }

    protected override void OnUpdate(float seconds)
    {
        // It would lie over the first commands.
        mNetworkText.Node.Active = UIRoot.Instance.ShowsDebugTexts && UIManager.Instance.GetOpenWindow<CommandWindow>() is null;
        // The text is also refreshed while it is hidden. With frames of 0.2 seconds the timer
        // reaches 0.2, 0.4 and 0.6, so the third frame refreshes, and the extra 0.1 is dropped by
        // the reset.
        timer += Time.RealDelta;
        if (timer <= Refresh)
            return;
        timer = 0;
        updateUI();
    }

    public void updateUI()
    {
        // Until the game is initialised and the account storage exists, the label keeps its old
        // text.
        if (!GameMain.InitFinished || StorageManager.Instance.GetStorage<StorageCommon>() is not { } account)
            return;
        var (api, save, ads) = (APIManager.Instance, StorageManager.Instance, SDK.GetInstance().m_AdsManager);
        // Without an ads manager the two ad status lines stay blank after their titles.
        mNetworkText.Text = $"""
            PLAYERID: {account.PlayerId}
            NETWORK: {api.HasNetwork}
            WEBSOCKET: {api.WebsocketConnted}
            LOGIN: {AccountManager.Instance.loginStatus}
            rewarded video: {ads?.RewardVideoStatus().Trim()}
            interstitial: {ads?.InterstitialStatus().Trim()}
            interstitial cool-down: {AdLogicManager.Instance.GetIntersititailCDCountDown()}
            timeline: {TimelineManager.Instance.getPlayerTiers()}
            versionName: {TorvikNativeBridge.AndroidVersionName}
            versionCode: {TorvikNativeBridge.AndroidVersionCode}
            profileVersion: {save.LocalVersion}|{save.RemoteVersionSYN}|{save.RemoteVersionACK}
            Date: {Time.UtcNow.ToLocalTime():M/d/yyyy h:mm:ss tt}
            """;
    }
}
