/*
 * Fetches a list of apps to promote, decides which may be shown and keeps count of what was shown.
 * RequestPromotionConfig sends for the list, and Apply replaces the apps and limits and starts
 * fetching pictures. CheckPromotion lets TryPopPromotion open a PromoController for an eligible
 * app, or asks for a fresh list when no poster was shown. Counts per app, the last app's name and
 * the time of the last poster live in the player's save, so the limits outlast a new list.
 */
using System.Text.Json;

namespace Quenlo;

/// <summary>Shows, now and then, a poster for something else that the server names.</summary>
public sealed class PromotionManager : Manager<PromotionManager>
{
    const int ThisPlatform = 3;

    /// <summary>
    /// Makes a missing part of Document, or a null where none is allowed, a JsonException, so that
    /// Apply keeps the old limits rather than taking zeros.
    /// </summary>
    static readonly JsonSerializerOptions format = new() { RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true };

    /// <summary>By ascending priority.</summary>
    public List<PromotionApp> PromotionApps { get; private set; } = [];

    public bool IsOpen { get; private set; }

    /// <summary>Milliseconds from one poster to the next.</summary>
    public float CoolDownTime { get; private set; }

    /// <summary>How often one app may show in all.</summary>
    public int MaxPopTimes { get; private set; }

    static StorageCook Save => UserDataMoudule.Instance.StorageCook;

    public void RequestPromotionConfig() => APIManager.Instance.Send<CGetConfig, SGetConfig>(
        new CGetConfig { Route = "crossPromo" },
        reply => Apply(reply.Config?.Json ?? ""),
        static (error, message, _) => DebugUtil.LogError("CGetConfig crossPromo Error " + error + "  " + message));

    /// <summary>The step of the popup chain: a poster if nothing else is going on; otherwise the list for the next time.</summary>
    public bool CheckPromotion()
    {
        var isQuiet = !GameMain.App.WorldGuideMgr.IsRunning && Sheet.Shown is null
            && UIManager.Instance.AllUIWindows.Values.All(static window =>
                window is UIWorldMainController || !window.Alive() || !window.IsWindowOpened);
        // The answer to the request below comes later, so this call returns false even if the new
        // list has something to show.
        if (isQuiet && TryPopPromotion(ignoreCD: false))
            return true;
        RequestPromotionConfig();
        return false;
    }

    /// <param name="ignoreCD">For developers: no limit holds, and the poster is not counted.</param>
    public bool TryPopPromotion(bool ignoreCD)
    {
        var eligible = PromotionApps.FindAll(app => IsPromotionEnabled(app, ignoreCD));
        // Takes the first by priority that isn't the app shown last, so that two eligible apps
        // alternate: after A comes B, then A again. A lone eligible app may repeat.
        if ((eligible.Find(static app => app.appName != Save.LastPromotionPopAppName) ?? eligible.FirstOrDefault()) is not { } chosen)
            return false;
        UIManager.Instance.OpenWindow<PromoController>()?.SetData(chosen);
        // Kept even when ignoreCD is set, so a developer's poster still affects the next choice.
        Save.LastPromotionPopAppName = chosen.appName;
        // Nobody waits for the answer or reads it; the request itself is the point. An address
        // that isn't http or https sends none.
        _ = GetAsync(chosen.imp_url);
        if (!ignoreCD)
            AddPromotionWatchCount(chosen.appName);
        return true;
    }

    [NotUsed] public bool IsHavePromotionCanPop(bool ignoreCD) => PromotionApps.Exists(app => IsPromotionEnabled(app, ignoreCD));

    /// <summary>
    /// ignoreCD lifts only the count and the waiting time; platform, installation, level and
    /// picture still matter. The picture comes last because finding it can mean fetching and
    /// decoding.
    /// </summary>
    public bool IsPromotionEnabled(PromotionApp? app, bool ignoreCD) =>
        app is not null && IsPlatformSupport(app) && !IsAppInstalled(app) && UserDataMoudule.Instance.IsLevelUnlocked(app.minLevel)
        && (ignoreCD || !HasHadItsTurn(app)) && app.FindPicture() is not null;

    public void AddPromotionWatchCount(string appName)
    {
        var record = Save.PromotionDataNew.Require(appName);
        record.WatchCount++;
        // The count belongs to one app, but this time is shared: showing A also restarts the wait
        // of B, if B has a record.
        Save.LastPromotionPopTime = new(Time.UtcMilliseconds, (long)CoolDownTime);
    }

    public bool TryPlayPormotionApp(PromotionApp? app)
    {
        // Checked again at the click, as the app may have been installed since the poster opened.
        if (app is null || IsAppInstalled(app))
            return false;
        Machine.OpenPage(app.url);
        return true;
    }

    public bool IsAppInstalled(PromotionApp app) => TorvikNativeBridge.IsAppInstalled(app.appId);
    /// <summary>
    /// An app without any platforms is supported nowhere, not everywhere.
    /// </summary>
    public bool IsPlatformSupport(PromotionApp app) => app.platforms.Contains(ThisPlatform);

    public void CheckDownloadImage()
    {
        foreach (var app in PromotionApps.Where(IsPlatformSupport))
            app.FetchPicture();
    }

    /// <summary>The text at a web address; null when there is none.</summary>
    public static Task<string?> GetAsync(string uri) =>
        IsWebAddress(uri) ? Task.Run(() => ResourceServer.ReadText(uri)) : Task.FromResult<string?>(null);

    void Apply(string json)
    {
        try
        {
            // Everything is parsed before anything is assigned, so a failure leaves the old state
            // whole. The JSON word null parses to null and is sent the same way as damaged text.
            // Minutes become milliseconds: 30 give 1,800,000.
            var sent = JsonSerializer.Deserialize<Document>(json, format) ?? throw new JsonException("There is nothing in it.");
            (IsOpen, CoolDownTime, MaxPopTimes) = (sent.popUpLevel == 1, sent.cooldownMinutes * 60_000f, sent.maxPopTimes);
            // The null check is needed because the strict options don't cover elements of a list.
            // Sorting is stable, so apps of equal priority keep the server's order.
            PromotionApps =
            [
                .. sent.apps.Where(static app => app is not null && IsWebAddress(app.iconURL) && IsWebAddress(app.url))
                    .OrderBy(static app => app.priority),
            ];
            CheckDownloadImage();
        }
        catch (JsonException error)
        {
            DebugUtil.LogError("The promotions are unreadable, and the last ones stay: {0}", error.Message);
        }
    }

    /// <summary>An app that was never shown waits for nothing.</summary>
    bool HasHadItsTurn(PromotionApp app) => Save.PromotionDataNew.TryGetValue(app.appName, out var record)
        && (record.WatchCount >= MaxPopTimes || Save.LastPromotionPopTime.Since(Time.UtcMilliseconds) < CoolDownTime);

    static bool IsWebAddress(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https";

    sealed record Document(int popUpLevel, int cooldownMinutes, int maxPopTimes, List<PromotionApp> apps);

    public sealed class PromotionApp
    {
        public int priority { get; init; }
        public string iconURL { get; init; } = "";
        public string appName { get; init; } = "";
        public string appId { get; init; } = "";
        public string url { get; init; } = "";
        [NotUsed] public string? des { get; init; }
        [NotUsed] public string? scheme { get; init; }
        public string imp_url { get; init; } = "";
        [NotUsed] public int rType { get; init; }
        [NotUsed] public int rValue { get; init; }
        public List<int> platforms { get; init; } = [];
        public int minLevel { get; init; }
        [NotUsed] public int maxLevel { get; init; }

        /// <summary>
        /// Keeps the first successful decoding; until then each FindPicture tries again.
        /// </summary>
        Sprite? picture;

        /// <summary>Null while it is being fetched, and for what is no picture or too large a one.</summary>
        public Sprite? FindPicture() => picture ??= WebPicture.Decode(FetchPicture());

        internal byte[]? FetchPicture() => NetworkFileIOManager.Instance.GetFileBytesWithUrl(iconURL, null);
    }
}
