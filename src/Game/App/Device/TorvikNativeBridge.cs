namespace TorvikSDK;

/// <summary>What the system around the game can do for it. On a desktop most of it is a fixed answer.</summary>
public static class TorvikNativeBridge
{
    /// <summary>Counts the releases of the application. A save that was written by one before 4 isn't read any more.</summary>
    public const int AndroidVersionCode = 4;
    public const string AndroidVersionName = "1.0.0";
    public const string AndroidDeviceType = "Desktop";

    public const int LandscapeLeft = 3, LandscapeRight = 4;

    static readonly List<Sound> soundPool = [];
    static string soundFolder = "Audios/Sound";

    /// <summary>How the screen is held. A desktop's is never turned.</summary>
    public static int Orientation
    {
        get => Surroundings.Current.Orientation;
        set => Surroundings.Current.Orientation = value;
    }

    [NotUsed] public static string GetVersionName() => AndroidVersionName;
    public static int GetVersionCode() => AndroidVersionCode;
    [NotUsed] public static string getDeviceType() => AndroidDeviceType;
    [NotUsed] public static string getDeivceId() => Machine.Id;
    public static int GetScreenOrientation() => Orientation;
    [NotUsed] public static int GetAndroidSDKVersion() => DeviceHelper.s_mainOSVersion;
    [NotUsed] public static bool IsNotificationPermissionOpen() => true;
    [NotUsed] public static bool IsUserNotificationEnabled() => NotificationManager.Instance.Service is not null;
    [NotUsed] public static void RequestInAppUpdate() => Machine.OpenPage(ConfigurationController.Instance.UPDATE_URL);

    // What would tell this computer from others is nobody's business.
    [NotUsed] public static string getIMEI() => "";
    [NotUsed] public static string getAndroidID() => "";
    [NotUsed] public static string getMacAddress() => "";

    // No store, key chain or system settings are at hand.
    [NotUsed] public static string getPurchases() => "";
    [NotUsed] public static string GetDataFromKeyChain(string key) => "";
    [NotUsed] public static void SaveDataToKeyChain(string key, string data) { }
    [NotUsed] public static void OpenAppStoreRate(string rateUrl) { }
    [NotUsed] public static void OpenSettingIOS() { }

    [NotUsed]
    public static void ShowRateUsViewController(string url, string title, string message, string rateButtonText, string laterButtonText,
        string noButtonText, string receiver)
    {
    }

    // The game's own player makes all sounds heard.
    public static void InitSound(string path) => soundFolder = path.Replace("Export/", "");
    [NotUsed] public static void ReleaseSoundPool() => soundPool.Clear();
    [NotUsed] public static void TestSound() => PlaySound("sfx_button_s", loop: false);
    [NotUsed] public static int PlaySound(string soundName, bool loop) => AudioManager.PlaySound(soundName, loop);
    [NotUsed] public static void StopSound(int soundId) => AudioManager.StopSoundById(soundId);
    [NotUsed] public static void PauseAllSound() => Audio.AudioManager.Instance.PauseAllSounds();
    [NotUsed] public static void ResumeAllSound() => Audio.AudioManager.Instance.ResumeAllSounds();

    /// <summary>Keeps a sound at hand and gives its number, counted from 1; -1 when there is no such sound.</summary>
    [NotUsed]
    public static int LoadSound(string soundName)
    {
        if (ResourcesManager.Instance.LoadResource<Sound>($"{soundFolder}/{soundName}") is not { } sound)
            return -1;
        if (!soundPool.Contains(sound))
            soundPool.Add(sound);
        return soundPool.IndexOf(sound) + 1;
    }

    /// <summary>
    /// Asks about the privacy policy in the game's own confirm window; the link is shown, and the answer goes to the launch.
    /// </summary>
    [NotUsed]
    public static void ShowPrivacy(string title, string message, string linkTitle, string linkUrl, string agreeTitle,
        string cancelTitle, string receiver) =>
        Questions.Tell(new NoticeUIData
        {
            DescString = $"{title}\n{message}\n{linkTitle} {linkUrl}",
            OKButtonText = agreeTitle,
            OKCallback = static () => EventDispatcher.Instance.DispatchEvent(new PrivacyAcceptedEvent()),
            CancelButtonText = cancelTitle,
            CancelCallback = static () => EventDispatcher.Instance.DispatchEvent(new PrivacyRefusedEvent()),
            HasCancelButton = true,
            HasCloseButton = false,
        });

    // There are no such applications here: whoever asks goes to the web page instead.
    public static bool IsAppInstalled(string packageName) => false;
    public static bool IsFacebookInstalled() => NeighboursNetwork.Instance.IsInstalled;
    public static void OpenFacebookAndroid(string facebookUrl, string pageId) => Machine.OpenPage(facebookUrl);
    [NotUsed] public static void OpenTwitterAndroid(string name, string pageId) => Machine.OpenPage(PageOf(name));
    [NotUsed] public static void OpenInstagramAndroid(string name, string pageId) => Machine.OpenPage(PageOf(name));

    public static bool isFaceBookAccessTokenActive() => FacebookManager.Instance.Network is { IsTokenActive: true };
    public static bool isFacebookDataAccessExpired() => FacebookManager.Instance.Network is null or { IsDataAccessExpired: true };

    /// <summary>Calls back with 1 when the network's data can be read again, else with 0.</summary>
    public static void ReauthorizeFacebookDataAccess(Action<int>? callback)
    {
        if (FacebookManager.Instance.Network is { } network)
            network.RenewDataAccess(Answer);
        else
            Answer();

        void Answer() => callback?.Invoke(isFacebookDataAccessExpired() ? 0 : 1);
    }

    /// <summary>Tells whether the message was handed over.</summary>
    public static bool FBMessagerShare(string linkUrl, string imageUrl, string pageId, string title, string subTitle, string buttonText) =>
        FacebookManager.Instance.Network?.SendLink(linkUrl, imageUrl, pageId, title, subTitle, buttonText) ?? false;

    static string PageOf(string name) => ConfigurationController.Instance.PageOf(name);
}
